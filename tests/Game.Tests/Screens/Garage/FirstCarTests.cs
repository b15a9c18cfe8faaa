using System.Numerics;
using System.Text;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.Serialization;
using QVX.Tests.Session;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class FirstCarTests
{
    /// <summary>
    /// Uses only keys, as a new player might: buys a car, looks at it, and goes home, to the garage, and back. Then comes a click on
    /// the shop, and the next race.
    /// </summary>
    [Fact]
    public void ANewPlayerBuysTheFirstCarAndIsInTheGarageWithIt()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        var dealer = CarDealerScreen.Screen;
        Assert.Equal(("kettra_boxen", false), (dealer.ShownCar!.Balance.AssetName, dealer.Presenter.Model.IsBackButtonVisible));

        visit.Press(Key.Return, Key.Return); // pressing twice only buys one car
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
        visit.Press(Key.Return); // without a selection, the key applies to the main button, not to the one that was clicked
        visit.Wait<StartRaceScreen>();
        Assert.Empty(visit.Stage.Errors);
    }

    /// <summary>The second press comes when the dialogue about the car has closed, and its screen is still there.</summary>
    [Fact]
    public void PressingTwiceLeadsHomeFromANewCarOnce()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        visit.Press(Key.Return);
        visit.Wait<CarUnlockScreen>();
        visit.Stage.Until(() => CarUnlockScreen.Screen.View!.Continue.Object.ActiveInHierarchy);
        var arrivals = 0;
        Screens.Opened += screen => arrivals += screen is MainScreen ? 1 : 0;
        visit.Press(Key.Escape);
        visit.Stage.Until(static () => Screens.CurrentScreen is CarUnlockScreen && Screens.IsInputEnabled);
        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        visit.Stage.Run(1);
        Assert.Equal(1, arrivals);
    }

    /// <summary>Changes while the player reads about coins must not show the home button, either.</summary>
    [Fact]
    public void WithoutACarThePlayerCannotLeaveTheDealer()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        CurrencyWikiScreen.Show("coin_soft");
        visit.Wait<CurrencyWikiScreen>();
        Screens.ReportChange();
        visit.Stage.Run(.2);

        Assert.False(CarDealerScreen.Screen.Object.GetBelow<TopWidgetView>(includeInactive: true)!.HomeButton!.Object.ActiveSelf);
    }

    /// <summary>For example, after the player has copied their id in the settings and gone back.</summary>
    [Fact]
    public void TheBackKeyDoesNotCloseTheOnlyPageBelowAMessage()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        InfoPopup.Open("lbl_copied");
        visit.Stage.Run(.2);
        visit.Press(Key.Escape);
        visit.Stage.Run(4);
        Assert.IsType<CarDealerScreen>(Screens.CurrentScreen);
    }

    /// <summary>The response to the order was lost.</summary>
    [Fact]
    public void APlayerWhoOwnsACarAfterAllCanLeaveTheDealer()
    {
        using var visit = new GarageVisit();
        visit.Wait<CarDealerScreen>();
        visit.Stage.Finish(Services.User.Execute(new AdminGrantOrvaneItemCommand(DealerData.FirstCarId, "")));
        visit.Stage.Finish(Services.User.ReloadUser());
        visit.Stage.Run(.2);
        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
    }

    /// <summary>Without a selected car, the player could neither race nor choose the car.</summary>
    [Fact]
    public void TheFirstCarIsSelectedEvenIfTheGameIsKilledRightAfterTheOrder()
    {
        using var game = new NewPlayerGame();
        var offer = Services.Dealer.GetAllCarsForSale(Services.User).Single();
        Assert.NotNull(game.Session.Run(Services.ShopService.BuyForVirtualCurrency(DealerData.ShopName, offer.ShopId, ShopItemType.Item)));
        game.Restart();
        Assert.Equal(offer.Car, Services.User.CurrentCarBalance);
    }

    /// <summary>Otherwise the dealer would say that nothing was bought.</summary>
    [Fact]
    public void IfThePlayerCannotBeLoadedAfterAPurchaseItDoesNotCountAsRefused()
    {
        using var game = new NewPlayerGame();
        var offer = Services.Dealer.GetAllCarsForSale(Services.User).Single();
        var purchase = Services.User.PurchaseCar(offer.Car, async () =>
        {
            var issued = await Services.ShopService.BuyForVirtualCurrency(DealerData.ShopName, offer.ShopId, ShopItemType.Item);
            game.Session.Link.OnCall = static _ => Fault.Lost;
            return issued is not null;
        });
        Assert.True(Record.Exception(() => game.Session.Run(purchase)).IsReported());
    }

    /// <summary>An older server has no car selected if the game was killed right after the first purchase, or the selected car was sold.</summary>
    [Fact]
    public void ACarIsSelectedEvenIfTheBackEndSelectsNone()
    {
        using var game = TestSession.With(cars: ["kettra_boxen", "mizara_kado"]);
        var (first, selected) = (Services.User.Cars[0].Id, Services.User.Cars[1].Id);
        game.Run(Services.User.Execute(new PlayerSelectCarCommand(selected)));
        var query = Encoding.UTF8.GetBytes(Serializer.SerializeToJson(new AggregateLoadQuery<GameAggregate> { AggregateAddress = Services.User.Aggregate!.Address }));
        var stored = Encoding.UTF8.GetString(game.Core.Call(BackEndFunction.Aggregate, new CallContext { Client = game.Core.Owner }, query).Payload);
        game.Link.Answers["AggregateLoadQuery"] = stored.Replace($"\"SelectedCarId\":\"{selected}\"", "\"SelectedCarId\":\"\"");
        game.Run(Services.User.ReloadUser());
        Assert.Equal(first, Services.User.CurrentCar?.Id);

        game.Link.Answers.Clear();
        game.Run(Services.User.ReloadUser());
        Assert.Equal(first, Services.User.CurrentCar?.Id);
    }

    [Fact]
    public void ALightSweepsOverANewCarOnce()
    {
        using var stage = new GameStage();
        var show = Q2X.Unlock.CarUnlockScene.Build();
        Scenes.Active.Add(show);
        var (crossings, wasLit) = (0, false);
        for (var i = 0; i < 300; i++)
        {
            stage.Step();
            var isLit = show.Find("sweep")!.ActiveSelf;
            if (isLit && !wasLit) crossings++;
            wasLit = isLit;
        }
        Assert.Equal((1, false), (crossings, wasLit));
    }

    [Fact]
    public void APlayerWhoClosedTheGameAtTheNewCarLearnsAboutNitroAtTheNextStart()
    {
        using var visit = new GarageVisit(cars: "kettra_boxen");
        visit.Wait<MainScreen>();
        visit.Stage.Finish(Services.Navigator.CleanAndGoToLogin(switchAccount: false));
        visit.Wait<LoginScreen>();
        visit.Press(Key.Return);
        visit.Stage.Until(() => Screens.CurrentScreen is DialogPopup);
    }

    /// <summary>Players could spend the money for their first car there, and cannot earn anything without a car.</summary>
    [Theory]
    [InlineData(typeof(CarDealerScreen))]
    [InlineData(typeof(MainScreen))]
    [InlineData(typeof(MissionsScreen))]
    public void BeforeTheFirstCarNothingLeadsToTheShop(Type screen)
    {
        using var visit = new GarageVisit();
        visit.Stage.Finish(Services.User.Execute(new PlayerFinishTutorialCommand(MainScreenPresenter.OfferKey)));
        var count = 1;
        for (var i = 0; i < count; i++)
        {
            Screens.CloseAll();
            visit.Stage.Finish(screen == typeof(MainScreen) ? MainScreen.Open() : screen == typeof(MissionsScreen) ? MissionsScreen.Open() : CarDealerScreen.OpenCarDealer(reloadCars: true));
            visit.Stage.Until(IsReady);

            var targets = Screens.CurrentScreen!.Object.GetAllBelow<IPointerPress>().Where(static target => target != CarDealerScreen.Screen.View!.Buy).ToArray();
            count = targets.Length;
            targets[i].OnPointerDown(new());
            targets[i].OnPointerUp(new());
            (targets[i] as IPointerClick)?.OnPointerClick(new());
            visit.Stage.Run(.2);
            visit.Stage.Until(IsReady);
            Assert.False(Screens.IsInStack<ShopScreen>(), ((Component)targets[i]).Object.Parent!.Name);
        }
        Assert.True(count > 5);

        static bool IsReady() => Screens.IsInputEnabled && !Preloader.Exist();
    }
}
