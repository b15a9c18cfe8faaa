using Q2X;
using Vantra;

namespace QVX.UI;

public sealed class ClubWorkshopScreenPresenter : Presenter<ClubWorkshopScreenModel>
{
    private static IWorkshopService Workshop => Services.Club.ClubWorkshopService;
    private static string CarId => Services.User.CurrentCar!.Id;

    public override Task UpdateModel()
    {
        (Model.CurrentCar, Model.Club) = (Services.User.CurrentCar, Services.Club.CurrentClubDetails);
        return Task.CompletedTask;
    }

    /// <summary>Other members take bays and leave them, and no event tells of it.</summary>
    public static async Task LoadWorkshop()
    {
        if (!Services.Club.Exist) return;
        try { await Services.Club.UpdateCurrentClubWorkshop(); }
        finally { Screens.ReportChange(); }
    }

    public void OnGoToService() => DurabilityScreen.OpenForCar(CarId, Workshop, Screens.ReportChange).Forget();
    public void OnGoToUpgrades() => CarUpgradeScreen.Open(CarId, Workshop).Forget();
    public void OnGoToCustomization() => CarCustomizeScreen.OpenCar(Services.User.CurrentCar!, Workshop).Forget();
    public void OnGoToMyCars() => CarsGarageScreen.OpenWithScene(Workshop.AdditiveSceneName).Forget();
    public void OnStartRace() => GarageDeepLink.TryStartRace();
}
