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
    public void ALinkReachesAllRunningGamesAndNoneThatHaveEnded()
    {
        var heard = new ConcurrentQueue<string>();
        Assert.False(LinkForwarder.Forward(Link, _home));
        using (new LinkForwarder(new DataFolder(Path.Combine(_home, "quarter-to-midnight")), link => heard.Enqueue("own " + link)))
        using (new LinkForwarder(new DataFolder(Path.Combine(_home, "quarter-to-midnight-mika")), link => heard.Enqueue("mika " + link)))
        {
            Assert.True(LinkForwarder.Forward(Link, _home));
            Assert.True(LinkForwarder.Forward(Link, _home)); // it keeps listening
            Assert.False(LinkForwarder.Forward("https://elsewhere.example", _home));
        }
        Assert.Equal(["mika " + Link, "mika " + Link, "own " + Link, "own " + Link], heard.Order());
        Assert.False(LinkForwarder.Forward(Link, _home));
    }

    /// <summary>A game that crashes leaves such a pipe behind.</summary>
    [Fact]
    public void APipeLeftBehindCausesNoProblem()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "On Windows, a pipe is removed when its program exits.");
        var folder = new DataFolder(Path.Combine(_home, "quarter-to-midnight"));
        File.WriteAllText(folder.PathOf("links"), "");
        Assert.False(LinkForwarder.Forward(Link, _home));

        using var post = new LinkForwarder(folder, static _ => { });
        Assert.True(LinkForwarder.Forward(Link, _home));
    }

    /// <summary>A second program does this when it has waited long enough.</summary>
    [Fact]
    public void ASenderThatDisconnectsBeforeTheResponseCausesNoProblem()
    {
        var folder = new DataFolder(Path.Combine(_home, "quarter-to-midnight"));
        using var gone = new ManualResetEventSlim();
        using var post = new LinkForwarder(folder, _ => gone.Wait());
        using (var pipe = new NamedPipeClientStream(".", LinkForwarder.GetName(folder.Path), PipeDirection.InOut, PipeOptions.CurrentUserOnly))
        {
            pipe.Connect();
            pipe.Write(Encoding.UTF8.GetBytes(Link + '\n'));
        }
        gone.Set();
        Assert.True(LinkForwarder.Forward(Link, _home));
    }

    /// <summary>Desktops have their own rules for parsing these entries; a shell would not notice a mistake.</summary>
    [Theory]
    [InlineData("/opt/game/quarter-to-midnight", null, "Exec=env /opt/game/quarter-to-midnight %u")]
    [InlineData("/home/jo/50% $ale/Game", null, """Exec=env "/home/jo/50%% \\$ale/Game" %u""")]
    [InlineData("/game", "/usr/lib/dotnet", "Exec=env DOTNET_ROOT=/usr/lib/dotnet /game %u")]
    public void TheDesktopEntryStartsTheProgram(string program, string? runtime, string expected) =>
        Assert.Contains(expected, LinkScheme.GetEntry(program, runtime).Split('\n'));
}
