using QVX.Race;
using QVX.Render;
using QVX.Tests.Ui;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

[Collection("alone")] // the memory of other tests would count as left behind
public sealed class WalkTests
{
    /// <summary>What an evening does again and again must cost nothing that stays.</summary>
    [Fact]
    public void HomeGarageRaceAndHomeTwentyTimesLeaveNothingBehind()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.Ways.CleanAndGoToGarage());
        Walk(game.Stage);
        Walk(game.Stage); // by now everything was used once
        var (left, memory) = (CountLeftovers(), GC.GetTotalMemory(forceFullCollection: true));

        // What the game still loads behind its back grows once, a leak with every walk: the smaller half tells.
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

    /// <summary>Without what another thread has just posted: it runs in the next frame.</summary>
    private static string CountLeftovers() => string.Join('\n', LeftoverTests.Count().Split('\n').Where(static line => !line.StartsWith("GameThreadContext._posted", StringComparison.Ordinal)));

    private static void Walk(GameStage game)
    {
        game.Finish(GarageScreen.Open());
        game.Finish(SceneLoader.Load(SceneLoader.WorkshopSceneName, unloadScreens: false, autoCloseLoadingScreen: true));
        RaceNeighbours.Current.NextRace = RaceStage.Settings();
        game.Finish(SceneLoader.LoadRace("RaceDragStripV2Night"));
        game.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        game.Run(.5);
        game.Finish(Services.Ways.ReturnFromRace(wrongConnection: false));
        game.Until(() => Screens.CurrentScreen is MainScreen { IsActive: true } && !Preloader.Exist() && AdditiveScene.ActiveScene == SceneLoader.HomeSceneName);
        game.Until(() => Scenes.Loaded.Sum(scene => scene.Objects.Count(item => item.Get<CarPresence>() is not null)) == 2); // his own, and a neighbour
        game.Run(1);
    }
}
