using Q2X;
using QVX.Cloud.Shared.Data;
using QVX.Presentation;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Changes a car's look. Each choice is previewed at once; the player pays at the end, in the basket.</summary>
public sealed class CarCustomizeScreen : ScreenPresenter<CarCustomizeScreen, CarCustomizeScreenModel, CarCustomizeScreenView, CarCustomizeScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCar;

    public static async Task<CarCustomizeScreen?> OpenCar(CarStateObject car, IWorkshopService workshop)
    {
        await CarSource.Prepare(car.State.Balance.AssetName);
        WorkshopBackground.Set(Screen, workshop);
        GetPresenter().Setup(car, workshop);
        return await Open();
    }

    public override Task<bool> CanHide() => Presenter.CanHide();

    protected override void GoBack() => Presenter.OnBackButton();

    protected override void OnLeftStack() => Presenter.Forget();

    protected override void OnWake() => View!.Timer.Time.Finished += StartRepaintAsync;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.MainControl);
    }

    [Address("Screens/CarCustomizeScreen")]
    private static SceneObject Template() => new CarCustomizeScreen().Build(new CarCustomizeScreenView());
}
