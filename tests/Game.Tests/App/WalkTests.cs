using QVX.Race;
using QVX.Render;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

[Collection("alone")] // memory used by other tests would count as a leak
public sealed class WalkTests
{
    /// <summary>Repeating a session's usual steps must not leak anything.</summary>
    [Fact]
    public void HomeGarageAndRaceLeakNothingInTwentyRounds()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.Navigator.CleanAndGoToGarage());
        Walk(game.Stage);
        Walk(game.Stage); // by now everything was used once
        var (left, memory) = (CountLeftovers(), GC.GetTotalMemory(forceFullCollection: true));

        // What the game still loads in the background grows once, a leak grows in every round. So the smaller of two halves counts.
        var grown = long.MaxValue;
        for (var half = 0; half < 2; half++)
        {
            for (var i = 0; i < 10; i++) Walk(game.Stage);
            var now = GC.GetTotalMemory(forceFullCollection: true);
            (grown, memory) = (Math.Min(grown, now - memory), now);
        }

        Assert.Equal(left, CountLeftovers());
        Assert.InRange(grown, long.MinValue, 4 << 20);
        Assert.Empty(game.Stage.Errors);
    }

    /// <summary>Leaves out work that another thread has just posted: it runs in the next frame.</summary>
    private static string CountLeftovers() => string.Join('\n', LeftoverTests.Count().Split('\n').Where(static line => !line.StartsWith("GameThreadContext._posted", StringComparison.Ordinal)));

    private static void Walk(GameStage game)
    {
        game.Finish(GarageScreen.Open());
        game.Finish(SceneLoader.Load(SceneLoader.WorkshopSceneName, unloadScreens: false, autoCloseLoadingScreen: true));
        RaceDependencies.Current.NextRace = RaceStage.Settings();
        game.Finish(SceneLoader.LoadRace("RaceDragStripV2Night"));
        game.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        game.Run(.5);
        game.Finish(Services.Navigator.ReturnFromRace(wrongConnection: false));
        game.Until(() => Screens.CurrentScreen is MainScreen { IsActive: true } && !Preloader.Exist() && AdditiveScene.ActiveScene == SceneLoader.HomeSceneName);
        game.Until(() => Scenes.Loaded.Sum(scene => scene.Objects.Count(item => item.Get<CarShaderData>() is not null)) == 2); // the player's own, and another one beside it
        game.Run(1);
    }
}
