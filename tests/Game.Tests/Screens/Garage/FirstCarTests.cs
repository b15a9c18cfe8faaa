using System.Numerics;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class FirstCarTests
{
    /// <summary>By keys alone, as a new player does it: buy, look at the car, home, garage, and back. Then a click on the shop, and the next race.</summary>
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
        var bag = Window.Size * new Vector2(.911f, .948f);
        foreach (var part in (InputEvent[])[InputEvent.Move(bag), InputEvent.Down(bag), InputEvent.Up(bag)])
        {
            Input.Feed(part);
            visit.Stage.Step();
        }
        visit.Wait<ShopScreen>();
        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        visit.Press(Key.Return); // nothing is marked: it is meant for the large button, not for what was clicked
        visit.Wait<StartRaceScreen>();
        Assert.Empty(visit.Stage.Errors);
    }
}
