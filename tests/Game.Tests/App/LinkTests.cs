using System.Collections.Concurrent;
using System.IO.Pipes;
using System.Text;
using QVX.Files;

namespace QVX.Tests;

public sealed class LinkTests : IDisposable
{
    private const string Link = "quartertomidnight://oauth2/callback?userState=Authenticated&code=abc";

    private readonly string _home = Directory.CreateTempSubdirectory("links").FullName;

    public void Dispose() => Directory.Delete(_home, recursive: true);

    [Fact]
    public void ALinkReachesEveryGameThatRunsAndNoneThatHasEnded()
    {
        var heard = new ConcurrentQueue<string>();
        Assert.False(LinkPost.Deliver(Link, _home));
        using (new LinkPost(new DataFolder(Path.Combine(_home, "quarter-to-midnight")), link => heard.Enqueue("own " + link)))
        using (new LinkPost(new DataFolder(Path.Combine(_home, "quarter-to-midnight-mika")), link => heard.Enqueue("mika " + link)))
        {
            Assert.True(LinkPost.Deliver(Link, _home));
            Assert.True(LinkPost.Deliver(Link, _home)); // it goes on listening
            Assert.False(LinkPost.Deliver("https://elsewhere.example", _home));
        }
        Assert.Equal(["mika " + Link, "mika " + Link, "own " + Link, "own " + Link], heard.Order());
        Assert.False(LinkPost.Deliver(Link, _home));
    }

    /// <summary>As a killed game leaves it.</summary>
    [Fact]
    public void AnOldPipeIsInNobodysWay()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Its pipes end with their programs.");
        var folder = new DataFolder(Path.Combine(_home, "quarter-to-midnight"));
        File.WriteAllText(folder.PathOf("links"), "");
        Assert.False(LinkPost.Deliver(Link, _home));

        using var post = new LinkPost(folder, static _ => { });
        Assert.True(LinkPost.Deliver(Link, _home));
    }

    /// <summary>As a second program does that has waited long enough.</summary>
    [Fact]
    public void WhoeverGoesBeforeTheAnswerIsInNobodysWay()
    {
        var folder = new DataFolder(Path.Combine(_home, "quarter-to-midnight"));
        using var gone = new ManualResetEventSlim();
        using var post = new LinkPost(folder, _ => gone.Wait());
        using (var pipe = new NamedPipeClientStream(".", LinkPost.GetName(folder.Path), PipeDirection.InOut, PipeOptions.CurrentUserOnly))
        {
            pipe.Connect();
            pipe.Write(Encoding.UTF8.GetBytes(Link + '\n'));
        }
        gone.Set();
        Assert.True(LinkPost.Deliver(Link, _home));
    }

    /// <summary>Desktops take entries apart by rules of their own: a shell would not notice a mistake.</summary>
    [Theory]
    [InlineData("/opt/game/quarter-to-midnight", null, "Exec=env /opt/game/quarter-to-midnight %u")]
    [InlineData("/home/jo/50% $ale/Game", null, """Exec=env "/home/jo/50%% \\$ale/Game" %u""")]
    [InlineData("/game", "/usr/lib/dotnet", "Exec=env DOTNET_ROOT=/usr/lib/dotnet /game %u")]
    public void TheDesktopFindsTheProgram(string program, string? runtime, string expected) =>
        Assert.Contains(expected, LinkScheme.GetEntry(program, runtime).Split('\n'));
}
