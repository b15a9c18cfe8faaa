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
        game.Stage.Finish(GarageDeepLink.CleanAndGoToGarage());
        Walk(game.Stage);
        Walk(game.Stage); // by now everything was used once
        var (left, memory) = (LeftoverTests.Count(), GC.GetTotalMemory(forceFullCollection: true));

        for (var i = 0; i < 20; i++) Walk(game.Stage);

        Assert.Equal(left, LeftoverTests.Count());
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - memory, long.MinValue, 8 << 20);
        Assert.Empty(game.Stage.Errors);
    }

    private static void Walk(GameStage game)
    {
        game.Finish(GarageScreen.Open());
        game.Finish(SceneLoader.Load(SceneLoader.WorkshopSceneName, unloadScreens: false, autoCloseLoadingScreen: true));
        RaceNeighbours.Current.NextRace = RaceStage.Settings();
        game.Finish(SceneLoader.LoadRace("RaceDragStripV2Night"));
        game.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        game.Run(.5);
        game.Finish(GarageDeepLink.ReturnFromRace(wrongConnection: false));
        game.Until(() => Screens.CurrentScreen is MainScreen { IsActive: true } && !Preloader.Exist() && AdditiveScene.ActiveScene == SceneLoader.HomeSceneName);
        game.Until(() => Scenes.Loaded.Sum(scene => scene.Objects.Count(item => item.Get<CarPresence>() is not null)) == 2); // his own, and a neighbour
        game.Run(1);
    }
}
