using System.Diagnostics;
using System.Drawing;
using System.Text.RegularExpressions;

namespace QVX.Tests.Start;

/// <summary>Starts the published program in its own window, as ./play does.</summary>
public sealed partial class GameStartTests : IDisposable
{
    /// <summary>Much longer than needed, for busy machines.</summary>
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(5);

    private readonly string _home = Directory.CreateTempSubdirectory("start-").FullName;

    private string Data => Path.Combine(_home, "quarter-to-midnight");
    private string LogPath => Path.Combine(Data, "log.txt");

    public void Dispose() => Directory.Delete(_home, recursive: true);

    [Fact]
    public void ANewPlayerIsAskedForTheirAgeAndKeepsTheirProfileAndWindowPositionAfterARestart()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only Linux has virtual screens.");
        using var screen = new VirtualScreen();
        var place = new Rectangle(70, 90, 960, 500);
        var first = StartAndClose(screen, () => screen.WindowPlace = place);
        var second = StartAndClose(screen, () => Assert.Equal(place, screen.WindowPlace));
        Assert.Equal(first, second);
    }

    /// <returns>The player's id.</returns>
    private string StartAndClose(VirtualScreen screen, Action beforeClosing)
    {
        var start = new ProcessStartInfo(FindGame()) { RedirectStandardError = true, RedirectStandardOutput = true };
        (string, string)[] variables = [("DISPLAY", screen.Name), ("SDL_VIDEODRIVER", "x11"), ("SDL_AUDIODRIVER", "dummy"), ("XDG_DATA_HOME", _home), ("XDG_CONFIG_HOME", _home)];
        foreach (var (name, value) in variables) start.Environment[name] = value;
        using var game = Process.Start(start)!;
        try
        {
            // Both must be read continuously, or the game would block on its output.
            var (output, errors) = (game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync());
            Until(() => game.HasExited || ReadLog().Contains("AgeGateScreen") && screen.CountColors() > 50, "The age gate does not open");
            OpenLink(start);
            Assert.False(game.HasExited, $"The game exited by itself. {(game.HasExited ? errors.Result : "")}\n{ReadLog()}");
            beforeClosing();
            screen.CloseWindows();
            Until(() => game.HasExited, "The game does not exit when its window is closed");
            game.WaitForExit();
            Assert.True(game.ExitCode == 0, $"The game exited with {game.ExitCode}. {output.Result}{errors.Result}");
        }
        finally
        {
            if (!game.HasExited) game.Kill();
        }
        Assert.DoesNotMatch(Trouble(), ReadLog());
        return PlayerId().Match(ReadLog()).Groups[1].Value is { Length: > 0 } id ? id : throw new InvalidDataException($"No player was signed in.\n{ReadLog()}");
    }

    /// <summary>Opens a link in the way that the desktop does for a browser. Its code signs in to the player's account.</summary>
    private void OpenLink(ProcessStartInfo start)
    {
        start.ArgumentList.Add("quartertomidnight://oauth2/callback?userState=Authenticated&code=very-secret");
        using var second = Process.Start(start)!;
        var told = second.StandardOutput.ReadToEndAsync().Result + second.StandardError.ReadToEndAsync().Result;
        second.WaitForExit();
        Assert.Equal(("", 0), (told, second.ExitCode));
        Until(() => ReadLog().Contains("Activate deep link: [quartertomidnight://oauth2/callback]"), "The running game does not receive the link");
        foreach (var file in Directory.EnumerateFiles(_home, "*", SearchOption.AllDirectories).Where(file => Path.GetFileName(file) is not ("links" or "lock")))
            Assert.DoesNotContain("very-secret", File.ReadAllText(file));
    }

    private void Until(Func<bool> condition, string otherwise)
    {
        for (var begun = Stopwatch.StartNew(); !condition(); Thread.Sleep(100)) Assert.True(begun.Elapsed < Longest, $"{otherwise}.\n{ReadLog()}");
    }

    private string ReadLog()
    {
        if (!File.Exists(LogPath)) return "";
        using var reader = new StreamReader(new FileStream(LogPath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }

    private static string FindGame()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "artifacts", "publish", "Game", "release", "Game") is var game && File.Exists(game)) return game;
        throw new FileNotFoundException("The game was not published. Run ./test Start.");
    }

    [GeneratedRegex(@"^\S+ (\S+ (Error|Exception|Assert): |The game has crashed).*", RegexOptions.Multiline)] private static partial Regex Trouble();
    [GeneratedRegex(@"\] Player (\S+)")] private static partial Regex PlayerId();
}
