using Q2X;
using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Makes a car faster, one part at a time.</summary>
public sealed class CarUpgradeScreen : ScreenPresenter<CarUpgradeScreen, CarUpgradeScreenModel, CarUpgradeScreenView, CarUpgradeScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCarStateObject?.State;

    /// <param name="carId">Of the car itself, not of its model.</param>
    public static Task<CarUpgradeScreen?> Open(string carId, IWorkshopService workshop)
    {
        WorkshopRoom.Set(Screen, workshop);
        GetPresenter().Setup(carId, workshop);
        return Open();
    }

    /// <summary>Not while the workshop has been asked and has not answered.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!Presenter.Model.IsWaitingForUpgradeStart);

    protected override void OnWake() => View!.Upgrade.RemainingTime.Finished += StartRepaintAsync;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.MainControl);
    }

    [Address("Screens/CarUpgradeScreen")]
    private static SceneObject Template() => new CarUpgradeScreen().Build(new CarUpgradeScreenView());
}
