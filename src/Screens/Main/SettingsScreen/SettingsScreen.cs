using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Everything that can be adjusted. All of it holds at once; only another language waits for a word.</summary>
public sealed class SettingsScreen : ScreenPresenter<SettingsScreen, SettingsScreenModel, SettingsScreenView, SettingsScreenPresenter>
{
    private bool _isLoginTab;

    public static Task Show() => Open();

    public static Task OpenLoginTab()
    {
        Screen._isLoginTab = true; // before the opening that shows it
        return Show();
    }

    /// <summary>The back key leaves the question first, then the screen.</summary>
    public override Task<bool> CanHide()
    {
        var isAsking = View!.Logout.Object.ActiveSelf;
        if (isAsking) View.Logout.OnCloseLogout();
        return Task.FromResult(!isAsking);
    }

    protected override void OnWake()
    {
        Presenter.Setup(this);
        View!.Init(Presenter);
    }

    protected override Task AsyncActivate() => RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Locales.Changed += StartRepaintAsync;
        Window.FullScreenChanged += StartRepaintAsync;
        if (_isLoginTab) View!.ActivateLoginTab();
        _isLoginTab = false;
        GameLoop.Current.Part<Interface>().Select(View!.ChosenTab);
    }

    /// <summary>However it was left.</summary>
    protected override void OnDisable()
    {
        Locales.Changed -= StartRepaintAsync;
        Window.FullScreenChanged -= StartRepaintAsync;
        Presenter.SaveVolumes();
        base.OnDisable();
    }

    protected override void Update()
    {
        if (!View!.IsVolumeHeld) Presenter.SaveVolumes();
    }
}
