using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>All cars of the player, one of them large. He sits down in it by a press.</summary>
public sealed class CarsGarageScreen : ScreenPresenter<CarsGarageScreen, CarsGarageScreenModel, CarsGarageScreenView, CarsGarageScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCar?.State;

    /// <param name="additiveScene">The place behind it: the player's garage, or that of his club.</param>
    public static Task OpenWithScene(string additiveScene)
    {
        Screen.Options.AdditiveScene = additiveScene;
        return Open();
    }

    protected override void OnWake() => View!.Init(Presenter);

    protected override async Task AsyncActivate()
    {
        Presenter.LoadCars();
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        GameLoop.Current.Part<Interface>().Select(View!.Select);
    }
}
