using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Looks for a rival who puts in as much, and bets with him until both go to the line.</summary>
public sealed class PvpDuelsMatchingScreen
    : ScreenPresenter<PvpDuelsMatchingScreen, PvpDuelsMatchingScreenModel, PvpDuelsMatchingScreenView, PvpDuelsMatchingScreenPresenter>
{
    /// <summary>The search begins when it can be seen: an answer may come at once.</summary>
    public static async Task OpenMatching()
    {
        GetPresenter().ResetMatching();
        if (await Open() is { } screen) screen.Presenter.StartMatching().Forget();
    }

    public override Task<bool> CanHide() => Presenter.OnGoBack();

    protected override void OnLeftStack() => Presenter.Forget();

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.Stage.CancelButton);
    }

    protected override void Update() => Presenter.Follow();

    [Address("Screens/PvpDuelsMatchingScreen")]
    private static SceneObject Template() => new PvpDuelsMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }.Build(new PvpDuelsMatchingScreenView());
}
