using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

public sealed class CarDealerScreenPresenter : Presenter<CarDealerScreenModel>
{
    private readonly CarComparer _comparer = new CarComparer().AddModes(CompareMode.ClassAscend, CompareMode.RatingAscend);
    private bool _resetScroll;
    private CarClassBalance? _wanted;

    /// <summary>Shows the first car on sale, of the wanted class if there is one.</summary>
    public void LoadCars(CarClassBalance? wanted)
    {
        (_resetScroll, _wanted) = (true, wanted);
        Model.CurrentCar = null;
        UpdateCars();
    }

    public override Task UpdateModel()
    {
        UpdateCars();
        Model.IsBackButtonVisible = Services.User.Cars.Count > 0;
        (Model.ResetScroll, _resetScroll) = (_resetScroll, false);
        return Task.CompletedTask;
    }

    public void OnSelectCar(string dealerCarName)
    {
        if (Model.IsPurchaseInProgress) return;
        if (Model.Cars.Find(offer => offer.Car.Name == dealerCarName) is not { } offer)
        {
            Log.Error($"Unable to select dealerCar {dealerCarName}");
            return;
        }
        Show(offer);
        CarDealerScreen.Screen.RepaintNow();
    }

    public void OnInfoCarButton() => ShowDescription(true);
    public void OnInfoCarBackButton() => ShowDescription(false);

    /// <summary>Buys the player's first car at once. Asks for confirmation of any other, as in the shop, because cars cannot be returned.</summary>
    public void OnBuyCarButton()
    {
        if (Model.IsPurchaseInProgress || Model.CurrentCar is not { CanBuy: true, DealerCar: var offer }) return;
        if (Services.User.Cars.Count == 0) BuyCar(offer.Car).Forget();
        else ShopConfirmPopup.Show(Describe(offer), async _ =>
        {
            await BuyCar(offer.Car);
            return null; // the car is presented here
        });
    }

    /// <summary>Buys the car. On failure, unlocks the screen and tells the player.</summary>
    /// <param name="wanted">The screen may show another car by now: the player may have received this one while they were asked.</param>
    private async Task BuyCar(CarBalance wanted)
    {
        if (Model.IsPurchaseInProgress || Model.CurrentCar is not { CanBuy: true } car || car.DealerCar.Car != wanted) return;
        var (isBought, isReported, page) = (false, false, CarDealerScreen.Screen);
        SetPurchase(true);
        try
        {
            isBought = await Services.Dealer.PurchaseCar(car.DealerCar);
        }
        catch (Exception e)
        {
            Log.Error(e);
            isReported = e.IsReported();
        }
        if (!page.Exists()) return; // the player has restarted the game after an error, and may be anywhere by now
        if (!isBought)
        {
            SetPurchase(false);
            // After a connection error, the purchase may have succeeded all the same.
            if (!isReported) await MsgPopup.Open("lbl_dealer_refused_title", "lbl_dealer_refused");
            return;
        }
        Model.IsBought = true;
        try
        {
            await Services.Navigator.CleanAsync();
        }
        finally
        {
            (Model.IsBought, Model.IsPurchaseInProgress) = (false, false);
        }
        await CarUnlockScreen.Open();
    }

    private static ShopItemModel Describe(DealerData.DealerCar offer) => new()
    {
        Title = $"{offer.Car.Brand.BrandName} {offer.Car.CarName}",
        Description = offer.Car.CarName,
        ImageUrl = offer.Car.CarIcon.Path,
        Price = offer.Cost,
        IsCostly = offer.Cost.Amount > Services.User.Inventory!.GetAmount(offer.Cost.Item!) / 2,
        CustomData = new FeaturedShopItemCustomData { ContentDescription = IsOfNewClass(offer.Car) ? "lbl_dealer_new_class" : null },
    };

    private static bool IsOfNewClass(CarBalance car) => Services.User.Cars.All(own => own.State.Balance.CarClass.Order < car.CarClass.Order);

    private void SetPurchase(bool isRunning)
    {
        Model.IsPurchaseInProgress = isRunning;
        CarDealerScreen.Screen.RepaintNow();
    }

    private void ShowDescription(bool isShown)
    {
        Model.VisibleCarDescription = isShown;
        CarDealerScreen.Screen.RepaintNow();
    }

    private void UpdateCars()
    {
        if (Model.IsPurchaseInProgress) return; // the car may already belong to the player, but must stay visible
        Model.Cars = [.. Services.Dealer.GetAllCarsForSale(Services.User).OrderBy(static offer => offer.Car, _comparer)];
        Show(Model.Cars.Find(offer => offer.Car == Model.CurrentCar?.DealerCar.Car) ?? Model.Cars.Find(offer => offer.Car.CarClass == _wanted) ?? Model.Cars.FirstOrDefault());
    }

    private void Show(DealerData.DealerCar? offer)
    {
        if (offer is null)
        {
            Model.CurrentCar = null;
            return;
        }
        var state = Model.CurrentCar?.DealerCar.Car == offer.Car ? Model.CurrentCar.CarState : CreateCarState(offer);
        var player = Services.User.Game;
        Model.CurrentCar = new(offer, state, offer.CanBuyCar(player), offer.GetRequiredRace(player));
    }

    private static CarState CreateCarState(DealerData.DealerCar offer)
    {
        var state = new CarState(offer.Car.Id, isTokenized: false, "");
        state.Initialize("", Services.ContextInitializer);
        return state;
    }
}
