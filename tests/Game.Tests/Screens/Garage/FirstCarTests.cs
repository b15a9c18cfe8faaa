using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class FirstCarTests
{
    /// <summary>By keys alone, as a new player does it: buy, look at the car, home, garage, and back.</summary>
    [Fact]
    public void ANewPlayerBuysHisFirstCarAndStandsInTheGarageWithIt()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        var dealer = CarDealerScreen.Screen;
        Assert.Equal(("kettra_boxen", false), (dealer.ShownCar!.Balance.AssetName, dealer.Presenter.Model.IsBackButtonVisible));

        visit.Press(Key.Return, Key.Return); // twice, and it is bought once
        visit.Wait<CarUnlockScreen>();
        visit.Stage.Until(() => CarUnlockScreen.Screen.View!.Continue.Object.ActiveInHierarchy);
        Assert.Equal("kettra_boxen", Services.User.CurrentCar!.State.Balance.AssetName);
        Assert.Single(Services.User.Cars);

        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        visit.Press(Key.Down, Key.Return);
        visit.Wait<GarageScreen>();
        Assert.Equal(SceneLoader.WorkshopSceneName, AdditiveScene.ActiveScene);
        visit.Stage.Until(() => Scenes.Find<Q2X.Dealer.CarPlatform>()?.CarData?.AssetName == "kettra_boxen");

        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        Assert.Empty(visit.Stage.Errors);
    }
}
