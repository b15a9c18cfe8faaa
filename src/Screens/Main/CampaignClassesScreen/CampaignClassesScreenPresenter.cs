using Vantra;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

public sealed class CampaignClassesScreenPresenter : Presenter<CampaignClassesScreenModel>
{
    public override Task UpdateModel()
    {
        if (Services.User.GameContext is null) return Task.CompletedTask;
        var road = CampaignRoad.OfPlayer;
        Model.CurrentCar = Services.User.CurrentCar;
        Model.Classes = road.GetClasses();
        Model.WantedCarClass = road.NextRace?.CampaignChapter.CampaignClass.AllowedCarClass is { } next && !IsDriven(next) ? next : null;
        return Task.CompletedTask;
    }

    /// <summary>Whether the player sits in a car of that class.</summary>
    public static bool IsDriven(CarClassBalance carClass) => Services.User.CurrentCarBalance?.CarClass == carClass;

    /// <summary>Straight to a car that the next race takes: his own, or one at the dealer.</summary>
    public void OnChangeCar()
    {
        if (Model.WantedCarClass is { } wanted && CarsGarageScreenPresenter.FindCar(wanted) is null) CarDealerScreen.OpenCarDealer(reloadCars: true, wanted).Forget();
        else CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName, Model.WantedCarClass).Forget();
    }

    public void OnSelect(CampaignClassTileModel tile)
    {
        var carClass = tile.Balance.AllowedCarClass;
        if (tile.NotAvailable) InfoPopup.Open("lbl_coming_soon");
        else if (tile.Locked) InfoPopup.Open("lbl_completelevelfirst");
        else if (IsDriven(carClass)) CampaignChaptersScreen.Open(tile.Balance).Forget();
        else InfoPopup.Open(Services.User.Cars.Any(car => car.State.Balance.CarClass == carClass) ? "lbl_choosecartoplay" : "lbl_getcarfromshop", carClass.TitleId);
    }
}
