using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

/// <summary>A car that the player has just got, and nothing else. He goes on when he has seen it.</summary>
public sealed class CarUnlockScreen : ScreenPresenter<CarUnlockScreen, CarUnlockScreenModel, CarUnlockScreenView, CarUnlockScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    protected override void OnWake()
    {
        View!.Continue.Object.SetActive(false);
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnDisable()
    {
        Presenter.OnDisableScreen();
        View!.Continue.Object.SetActive(false);
        base.OnDisable();
    }

    [Address("Screens/CarUnlockScreen")]
    private static SceneObject Template() => new CarUnlockScreen { Options = { AdditiveScene = SceneLoader.UnlockSceneName, DontBlockInputOnShowAnimation = true, DontProceedBackButton = true } }.Build(new CarUnlockScreenView());
}
