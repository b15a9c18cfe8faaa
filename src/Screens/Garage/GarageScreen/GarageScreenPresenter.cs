using Vantra;

namespace QVX.UI;

public sealed class GarageScreenPresenter : Presenter<GarageScreenModel>
{
    public override Task UpdateModel()
    {
        Model.CurrentCar = Services.User.CurrentCar;
        Model.HasAnyAvailableUpgradesForPurchase = Services.User.HasAnyAvailableUpgradesForPurchase;
        return Task.CompletedTask;
    }

    public void OnCarsButton() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnUpgradeCarButton() => CarUpgradeScreen.Open(Model.CurrentCar!.Id, Services.UserWorkshop).Forget();
    public void OnCustomizeCarButton() => CarCustomizeScreen.OpenCar(Model.CurrentCar!, Services.UserWorkshop).Forget();
    public void OnTuningCarButton() => TuningScreen.OpenForCar(Model.CurrentCar!.Id).Forget();
    public void OnServiceButton() => DurabilityScreen.OpenForCar(Model.CurrentCar!.Id, Services.UserWorkshop).Forget();
    public void OnStartRace() => GarageDeepLink.TryStartRace();
    public void OnDealerButton() => CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
}
