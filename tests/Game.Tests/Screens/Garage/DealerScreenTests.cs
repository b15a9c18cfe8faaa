using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public sealed class DealerScreenTests
{
    private static CarDealerScreenModel Model => CarDealerScreen.Screen.Presenter.Model;
    private static string Looked => Model.CurrentCar!.DealerCar.Car.AssetName;

    [Fact]
    public void KeysSelectACarAndTheBackKeyClosesTheDetailsFirst()
    {
        using var visit = AtDealer();
        var cars = Model.Cars.Select(offer => offer.Car.AssetName).ToArray();
        Assert.Equal(Model.Cars.OrderBy(offer => offer.Car.CarClass.Order).Select(offer => offer.Car.AssetName), cars);

        visit.Press(Key.Left); // from the button to the car on display
        Assert.Equal(cars[0], Looked);
        visit.Press(Key.Right, Key.Right);
        Assert.Equal(cars[2], Looked);
        visit.Press(Key.Left);
        Assert.Equal(cars[1], Looked);

        CarDealerScreen.Screen.Presenter.OnInfoCarButton();
        visit.Press(Key.Escape);
        Assert.False(Model.VisibleCarDescription);
        visit.Wait<CarDealerScreen>();

        visit.Click(.5f, .5f);
        visit.Stage.Until(() => !CarDealerScreen.Screen.IsActive);
        Assert.Equal(cars[1], Q2X.Dealer.CarPlatform.GetCurrentCar()!.Balance.AssetName);
        visit.Press(Key.Escape);
        visit.Wait<CarDealerScreen>();
        Assert.Equal(cars[1], Looked);

        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
        Assert.Empty(visit.Stage.Errors);
    }

    /// <summary>Otherwise, the next arrow key would go to the back button.</summary>
    [Fact]
    public void TheDetailsReturnTheFocusToTheirButton()
    {
        using var visit = AtDealer();
        visit.Press(Key.Left, Key.Up);
        var details = UserInterface.Current.Selected;
        visit.Press(Key.Return);
        Assert.True(Model.VisibleCarDescription);
        visit.Press(Key.Escape);
        Assert.Same(details, UserInterface.Current.Selected);
    }

    /// <summary>A click on the car hides the page. This one is the second of a double click on the popup.</summary>
    [Fact]
    public void AClickOnAClosingPopupIsNoClickOnTheCarBehindIt()
    {
        using var visit = AtDealer();
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Escape);
        visit.Click(.5f, .5f);
        visit.Stage.Run(1);
        Assert.False(Scenes.Find<Q2X.Dealer.PlatformRotator>()!.CanTurn);
    }

    [Fact]
    public void TwoQuickPressesDoNotSpendMostOfTheMoney()
    {
        using var visit = AtDealer();
        var cost = Model.CurrentCar!.DealerCar.Cost;
        var rest = cost.Amount * 1.5m - Services.User.Inventory!.GetAmount(cost.Item!);
        visit.Stage.Finish(Services.User.Execute(new AdminAdjustCurrencyCommand(new(cost.Item, rest), "")));

        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Return);
        visit.Wait<CarDealerScreen>();
        Assert.False(Model.IsPurchaseInProgress);

        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Down, Key.Return);
        Assert.True(Model.IsPurchaseInProgress);
    }

    [Fact]
    public void APlaceAppearsTogetherWithItsCars()
    {
        using var visit = new GarageVisit(cars: "kettra_boxen");
        Arrive<MainScreen>(cars: 2); // with another driver's
        CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
        Arrive<CarDealerScreen>(cars: 1);

        void Arrive<T>(int cars)
        {
            visit.Stage.Until(static () => Screens.Stack.Any(static screen => screen is T) && !Preloader.Exist());
            Assert.Equal(cars, Scenes.FindAll<QVX.Customizer.CarGeometry>().Count());
        }
    }

    /// <summary>For example, they have sold their first car at the marketplace.</summary>
    [Fact]
    public void APlayerWithoutTheFirstCarCanLeaveByTheBackButton()
    {
        using var visit = new GarageVisit(cars: "mizara_kado");
        visit.Wait<MainScreen>();
        CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
        visit.Wait<CarDealerScreen>();
        Assert.True(CarDealerScreen.Screen.Object.GetBelow<TopWidgetView>()!.BackButton!.Object.ActiveInHierarchy);
    }

    /// <summary>Only a new car is presented by a camera that moves round it.</summary>
    [Theory]
    [InlineData(typeof(StartRaceScreen), 0, .01f)]
    [InlineData(typeof(CarUnlockScreen), 2, 9)]
    public void APlaceAppearsInTheViewOfItsPage(Type page, float least, float most)
    {
        using var visit = new GarageVisit(cars: "kettra_boxen");
        visit.Wait<MainScreen>();
        CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
        visit.Wait<CarDealerScreen>();
        if (page == typeof(CarUnlockScreen)) CarUnlockScreen.Open().Forget();
        else StartRaceScreen.Open().Forget(); // the last view of its place was that of the home screen
        visit.Stage.Until(() => Screens.CurrentScreen is { IsActive: true } current && current.GetType() == page);
        visit.Stage.Step();
        var place = Camera();
        visit.Stage.Run(1);
        Assert.InRange(System.Numerics.Vector3.Distance(place, Camera()), least, most);

        static System.Numerics.Vector3 Camera() => Scenes.Find<QVX.Render.GarageCameraMover>()!.MainCamera.Transform.Position;
    }

    [Fact]
    public void NoPlaceChangesItsCarWhileThePlayerLeaves()
    {
        using var visit = new GarageVisit(cars: "kettra_boxen");
        visit.Wait<MainScreen>();
        Go(static () => CarDealerScreen.OpenCarDealer(reloadCars: true).Forget(), static () => Screens.CurrentScreen is CarDealerScreen { IsActive: true });
        Go(Screens.PopScreen, static () => Screens.CurrentScreen is MainScreen { IsActive: true });

        void Go(Action leave, Func<bool> isThere)
        {
            visit.Stage.Until(static () => Look().Car is not null);
            var before = Look();
            leave();
            visit.Stage.Until(() =>
            {
                if (Look() is var now && now.Platform == before.Platform) Assert.Equal(before, now);
                return isThere();
            });
        }

        // A place that is hidden has no platform.
        static (object? Platform, object? Car, bool IsLit) Look() =>
            Scenes.Find<Q2X.Dealer.CarPlatform>() is { } platform ? (platform, platform.CarData, Scenes.Find<LightSweep>() is not null) : default;
    }

    [Fact]
    public void TheBoughtCarStaysOnThePageUntilItHasGone()
    {
        using var visit = AtDealer();
        var (car, page) = (Looked, CarDealerScreen.Screen);
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Return);

        visit.Stage.Until(() =>
        {
            if (page.Exists() && page.IsActive) Assert.Equal(car, page.Presenter.Model.CurrentCar!.DealerCar.Car.AssetName);
            return Screens.CurrentScreen is CarUnlockScreen;
        });
    }

    [Fact]
    public void IfNoCarIsAffordableTheListOfCarsIsSelected()
    {
        using var visit = AtDealer(money: 0);
        var second = Model.Cars[1].Car.AssetName;

        visit.Press(Key.Right);

        Assert.Equal(second, Looked);
    }

    [Fact]
    public void ACarOfALaterClassIsShownWithTheRaceThatUnlocksIt()
    {
        using var visit = AtDealer();
        var view = CarDealerScreen.Screen.View!;
        Assert.False(view.OpensAfter.Object.ActiveSelf);

        CarDealerScreen.Screen.Presenter.OnSelectCar("selvane_aurel"); // the player could afford it
        Assert.False(view.Buy.IsInteractable);
        Assert.True(view.OpensAfter.Object.ActiveSelf);
        var last = Services.Balance.CampaignRaces.Last(race => race.CampaignChapter.CampaignClass.Name == "campaign_d");
        Assert.Contains(last.CampaignChapter.TitleId.Localize(), view.OpensAfter.Text, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFailedPurchaseLeavesTheScreenUsable(bool throws)
    {
        using var visit = AtDealer();
        var car = Looked;
        var player = Services.User;
        var refused = new RefusedUser(player, throws ? new InvalidOperationException("The order is gone.") : null);
        Services.Set<UserData>(refused);

        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>(); // a single press must not spend a fortune
        Assert.False(Model.IsPurchaseInProgress);
        visit.Press(Key.Return);
        Assert.True(Model.IsPurchaseInProgress);
        visit.Wait<CarDealerScreen>();
        visit.Press(Key.Escape);
        Assert.Same(CarDealerScreen.Screen, Screens.CurrentScreen);

        refused.Answer();
        visit.Wait<MsgPopup>();
        visit.Press(Key.Escape);
        visit.Wait<CarDealerScreen>();
        Assert.Equal((car, false, true), (Looked, Model.IsPurchaseInProgress, CarDealerScreen.Screen.View!.Buy.IsInteractable));
        Services.Set(player);
    }

    [Fact]
    public void ThePageStaysVisibleDuringAPurchase()
    {
        using var visit = AtDealer();
        var player = Services.User;
        Services.Set<UserData>(new RefusedUser(player));
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Return);
        visit.Wait<CarDealerScreen>();
        visit.Click(.5f, .5f);
        visit.Stage.Run(1);
        Assert.True(CarDealerScreen.Screen.IsActive);
        Services.Set(player);
    }

    /// <summary>Closing a popup shows the pages below it, also the one that was hidden to turn the car.</summary>
    [Fact]
    public void AfterAPopupOverTheTurnedCarTheBackKeyLeadsHome()
    {
        using var visit = AtDealer();
        visit.Click(.5f, .5f);
        visit.Stage.Until(() => !CarDealerScreen.Screen.IsActive);
        MsgPopup.Open("lbl_dealer_refused_title", "lbl_dealer_refused").Forget();
        visit.Wait<MsgPopup>();
        visit.Press(Key.Escape);
        visit.Wait<CarDealerScreen>();
        visit.Press(Key.Escape);
        visit.Wait<MainScreen>();
    }

    /// <summary>The car may have been paid for, and only the response was lost.</summary>
    [Fact]
    public void AfterALostConnectionThePlayerIsNotToldThatNothingWasBought()
    {
        using var visit = AtDealer();
        var player = Services.User;
        var refused = new RefusedUser(player, new TimeoutException());
        Services.Set<UserData>(refused);
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Return);

        refused.Answer();
        visit.Stage.Run(1);
        Assert.Equal((CarDealerScreen.Screen, false), (Screens.CurrentScreen, Model.IsPurchaseInProgress));
        Services.Set(player);
    }

    /// <summary>After a connection error, the player can restart the game while the purchase is still being repeated.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APurchaseThatEndsAfterARestartOpensNoPage(bool isBought)
    {
        using var visit = AtDealer();
        var player = Services.User;
        var late = new RefusedUser(player);
        Services.Set<UserData>(late);
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Press(Key.Return);
        Services.Set(player);
        visit.Stage.Finish(Services.Navigator.CleanAndGoToMain());
        visit.Wait<MainScreen>();

        late.Answer(isBought);
        visit.Stage.Run(1);
        Assert.IsType<MainScreen>(Screens.CurrentScreen);
    }

    /// <summary>The response to a first order may have been lost, so that the car arrives while the player is asked again.</summary>
    [Fact]
    public void OnlyTheConfirmedCarIsBought()
    {
        using var visit = AtDealer();
        var wanted = Model.CurrentCar!.DealerCar.Car;
        visit.Press(Key.Return);
        visit.Wait<ShopConfirmPopup>();
        visit.Stage.Finish(Services.User.Execute(new AdminGrantOrvaneItemCommand(wanted.Id, "")));
        visit.Stage.Finish(Services.User.ReloadUser());
        visit.Stage.Until(() => Looked != wanted.AssetName);

        visit.Press(Key.Return);

        visit.Wait<CarDealerScreen>();
        Assert.False(Model.IsPurchaseInProgress);
        Assert.Equal(2, Services.User.Cars.Count);
    }

    private static GarageVisit AtDealer(decimal money = 20_000)
    {
        var visit = new GarageVisit(money, "kettra_boxen");
        visit.Wait<MainScreen>();
        visit.Press(Key.Down, Key.Down, Key.Return);
        visit.Wait<CarDealerScreen>();
        return visit;
    }

    /// <summary>The same player, but an order waits, and then fails.</summary>
    private sealed class RefusedUser(UserData player, Exception? error = null) : UserData(TimeProvider.System)
    {
        private readonly TaskCompletionSource<bool> _answer = new();

        public override GameAggregate? Aggregate => player.Aggregate;
        public override Task<bool> PurchaseCar(CarBalance car, Func<Task<bool>> order) => _answer.Task;

        public void Answer(bool isBought = false)
        {
            if (error is not null) _answer.SetException(error);
            else _answer.SetResult(isBought);
        }
    }
}
