using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Looks for a rival, shows him, and goes to the line.</summary>
public sealed class PvpMatchingScreen : ScreenPresenter<PvpMatchingScreen, PvpMatchingScreenModel, PvpMatchingScreenView, PvpMatchingScreenPresenter>
{
    /// <summary>The search begins when it can be seen: an answer may come at once.</summary>
    public static async Task OpenMatching()
    {
        GetPresenter().ResetMatching();
        if (await Open() is { } screen) screen.Presenter.StartMatching().Forget();
    }

    /// <summary>As long as nobody was found.</summary>
    public override Task<bool> CanHide() => Presenter.TryCancelMatching();

    protected override void OnLeftStack() => Presenter.TryCancelMatching().Forget();

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.Stage.CancelButton);
    }

    protected override void Update() => Presenter.Follow();

    [Address("Screens/PvpMatchingScreen")]
    private static SceneObject Template() => new PvpMatchingScreen { Options = { AdditiveScene = SceneLoader.DuelSceneName } }.Build(new PvpMatchingScreenView());
}
