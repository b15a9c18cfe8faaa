using System.Numerics;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class FirstCarTests
{
    /// <summary>By keys alone, as a new player does it: buy, look at the car, home, garage, and back.</summary>
    [Fact]
    public void ANewPlayerBuysHisFirstCarAndStandsInTheGarageWithIt()
    {
        using var game = StartedGame.AtTitlePage();
        var stage = game.Stage;
        stage.Finish(GarageDeepLink.CleanAndGoToGarage());
        Wait<CarDealerScreen>();
        var dealer = CarDealerScreen.Screen;
        Assert.Equal(("kettra_boxen", false), (dealer.ShownCar!.Balance.AssetName, dealer.Presenter.Model.IsBackButtonVisible));

        Press(Key.Return);
        Press(Key.Return); // pressed twice, it is bought once
        Wait<CarUnlockScreen>();
        stage.Until(() => CarUnlockScreen.Screen.View!.Continue.Object.ActiveInHierarchy);
        Assert.Equal("kettra_boxen", Services.Player.CurrentCar!.State.Balance.AssetName);
        Assert.Single(Services.Player.Cars);

        Press(Key.Escape);
        Wait<MainScreen>();
        Press(Key.Down);
        Press(Key.Return);
        Wait<GarageScreen>();
        Assert.Equal(SceneLoader.WorkshopSceneName, AdditiveScene.ActiveScene);
        stage.Until(() => Scenes.Find<Q2X.Dealer.CarPlatform>()?.CarData?.AssetName == "kettra_boxen");

        Press(Key.Escape);
        Wait<MainScreen>();
        Assert.Empty(stage.Errors);

        void Press(Key key)
        {
            Input.Feed(InputEvent.Press(key));
            stage.Step();
            Input.Feed(InputEvent.Release(key));
            stage.Step();
        }

        void Wait<T>() where T : BaseScreen =>
            stage.Until(() => Screens.CurrentScreen is T { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled && !Preloader.Exist());
    }
}
