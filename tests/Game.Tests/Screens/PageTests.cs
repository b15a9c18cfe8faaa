using QVX.Tests.Ui;
using QVX.Tools;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

/// <summary>Reloads, closes and opens every page of the gallery while calls are late, and watches what the player sees.</summary>
public sealed class PageTests
{
    private const int FramesPerCall = 20, SettlingFrames = 120, LongestOpening = 300;

    private static readonly string[] Excluded =
    [
        "Gallery/Development/", "Gallery/Film/", "Gallery/Kit/", "Gallery/Lessons/", "Gallery/Garage/Smoke", // no screens
        "Gallery/Screens/", // covers while the game loads
        "Gallery/Career/Divisions", // adds the player to a leaderboard that does not know them
    ];

    static PageTests() => GameApp.Register();

    public static TheoryData<string> AllPages =>
    [
        .. Catalogue.Entries.Where(static entry => entry.IsScene).Select(static entry => entry.Address)
            .Where(static address => address.StartsWith("Gallery/", StringComparison.Ordinal) && address is not [.., '/', _, _] && !Array.Exists(Excluded, page => page == address || page.EndsWith('/') && address.StartsWith(page, StringComparison.Ordinal))),
    ];

    [Theory, MemberData(nameof(AllPages))]
    public void PagesShowNothingWrongWhileTheyLoadAndClose(string page)
    {
        using var game = new GameStage(page);
        if (Scenes.FindAll<ScreenOpener>().FirstOrDefault() is not { } opener) return; // it only shows parts of pages
        game.Until(static () => Screens.CurrentScreen is { IsActive: true } && !Preloader.Exist());
        for (var frame = 0; frame < LongestOpening && opener.Opening is not { IsCompleted: true }; frame++) Step(game);
        Assert.Null(opener.Opening!.Exception);
        game.Until(static () => !Preloader.Exist());
        Settle(game);
        if (Services.User is not DemoPlayer player || Screens.CurrentScreen is not { } screen) return;
        Screens.InsertBelowTop<ScreenA>();
        BaseScreen[] below = [.. Screens.Stack.SkipLast(1)];
        using var recorder = new PageRecorder();
        DemoPlayer.FramesPerCall = FramesPerCall;

        recorder.ExpectChange();
        player.SetAmount("soft", 1234);
        player.ReloadUser().Forget();
        Settle(game);

        Leave(game);
        if (player.Game.Cars is [_, var other, ..]) player.Game.PlayerState.SelectedCarId = other.Id;
        player.SetAmount("soft", 4321);
        Screens.ReportChange();
        Settle(game);
        if (!Screens.Stack.SequenceEqual(below)) return; // it asks before it closes, or cannot be left

        recorder.ExpectChange();
        ScreenStage.Open(screen.GetType()).Forget();
        Settle(game);
        Leave(game);
        Settle(game);

        // Left as early as possible, before its calls are answered.
        ScreenStage.Open(screen.GetType()).Forget();
        for (var frame = 0; frame < LongestOpening && !Screens.Stack.Contains(screen); frame++) Step(game);
        for (var frame = 0; frame < LongestOpening && Screens.Stack.Contains(screen); frame++) Leave(game);
        game.Until(static () => !Preloader.Exist());
        Settle(game);
        Assert.Equal(below, Screens.Stack);
        Assert.Empty(recorder.Faults);
    }

    private static void Leave(GameStage game)
    {
        Input.Feed(InputEvent.Press(Key.Escape));
        Input.Feed(InputEvent.Release(Key.Escape));
        Step(game);
    }

    private static void Settle(GameStage game)
    {
        for (var frame = 0; frame < SettlingFrames; frame++) Step(game);
    }

    /// <summary>Lets other threads work, which load content.</summary>
    private static void Step(GameStage game)
    {
        game.Step();
        Thread.Yield();
    }
}
