using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Home. It asks one thing, a race; all else leads to a better car.</summary>
public sealed class MainScreen : ScreenPresenter<MainScreen, MainScreenModel, MainScreenView, MainScreenPresenter>
{
    protected override void OnWake()
    {
        Services.User.ServerEvent += Presenter.OnUserDivisionsSeasonEndReward;
    }

    protected override void OnDestroy() => Services.User.ServerEvent -= Presenter.OnUserDivisionsSeasonEndReward;

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.MainButton);
        LoadOffer().Forget();
    }

    private async Task LoadOffer()
    {
        if (await Presenter.LoadOffer()) StartRepaintAsync();
    }

    protected override void FixedUpdate()
    {
        if (Presenter.UpdateNotifications()) StartRepaintAsync();
    }

    [Address("Screens/MainScreen")]
    private static SceneObject Template() => new MainScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName, DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } }.Build(new MainScreenView());
}
