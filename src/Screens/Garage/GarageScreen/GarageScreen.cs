using QVX.Cloud.Shared.Data;
using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The car that the player drives, and all work that can be done on it.</summary>
public sealed class GarageScreen : ScreenPresenter<GarageScreen, GarageScreenModel, GarageScreenView, GarageScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.Player.CurrentCar?.State;

    protected override void OnWake() => View!.Init(Presenter);

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.MainButton);
    }
}
