using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>All settings. Changes apply at once, except for another language, which has to be applied with a button.</summary>
public sealed class SettingsScreen : ScreenPresenter<SettingsScreen, SettingsScreenModel, SettingsScreenView, SettingsScreenPresenter>
{
    private bool _isLoginTab;

    public static Task Show() => Open();

    public static Task OpenLoginTab()
    {
        Screen._isLoginTab = true; // before the opening that shows it
        return Show();
    }

    /// <summary>The back key first closes the question about signing out, then the screen.</summary>
    public override Task<bool> CanHide() => Task.FromResult(!View!.CloseLogout());

    protected override void OnWake() => Presenter.Setup(this);

    protected override void OnEnable()
    {
        base.OnEnable();
        Locales.Changed += StartRepaintAsync;
        Window.FullScreenChanged += StartRepaintAsync;
        if (_isLoginTab) View!.ActivateLoginTab();
        _isLoginTab = false;
    }

    /// <summary>Saves the volumes however the screen was closed.</summary>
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
        if (View.Haptics.Object.Parent!.ActiveSelf != Input.PadNames.Count > 0) StartRepaintAsync(); // a gamepad was connected or removed
    }

    [Address("Screens/SettingsScreen")]
    private static SceneObject Template() => new SettingsScreen().Build(new SettingsScreenView());
}

public sealed class SettingsScreenModel
{
    /// <summary>The result of the last attempt to link an e-mail address.</summary>
    public enum ResponseStatus
    {
        None = 0,
        WrongEmail = 1,
        ConfirmEmail = 2,
        Error = 3,
    }

    public string ApplicationVersion { get; set; } = "";
    public bool IsVisibleGooglePGSignInButton { get; set; }

    /// <summary>0 to 1; 0 while the sound is off, though the stored value is kept.</summary>
    public float SfxVolume { get; set; }

    /// <inheritdoc cref="SfxVolume"/>
    public float MusicVolume { get; set; }
    public bool IsSfxEnabled { get; set; }
    public bool IsMusicEnabled { get; set; }
    public ResponseStatus Status { get; set; }

    /// <summary>The publisher's error message.</summary>
    public string OrvaneLoginResponseError { get; set; } = "";
    public string? OrvaneName { get; set; }

    /// <summary>The id of the player's account at the publisher.</summary>
    public string? AccountId { get; set; }
    public bool IsLoggedIn { get; set; }
    public QualityLevel CurrentGraphicQualityLevel { get; set; }

    /// <summary>Whether the game has detected the level that suits the machine, instead of the player choosing one.</summary>
    public bool IsQualityDetected { get; set; }
    public SettingsControlModel Control { get; } = new();
}

/// <summary>How the throttle is held before the start.</summary>
public sealed class SettingsControlModel
{
    public bool IsThrottleSwitchSlide => Services.Settings.IsThrottleSwitchSlide;

    public void HandleThrottleSwitchToggle(bool value)
    {
        Services.Settings.IsThrottleSwitchSlide = value;
        Services.Settings.Save();
    }
}

/// <summary>
/// Moves the camera so that the car stays visible beside the settings and shows their effect at once. Without a scene behind the
/// settings there would be the strip of the last race, which is darkened instead.
/// </summary>
public sealed class SettingsCamera : Component
{
    private FreeLookAxisPresetSetter? _camera;

    protected override void OnEnable()
    {
        _camera = Scenes.FindAll<FreeLookAxisPresetSetter>().FirstOrDefault(static camera => camera.Object.Name == AdditiveScene.ActiveScene);
        _camera?.SetValue("Settings");
        Object.Get<DarkBackground>()!.Enabled = AdditiveScene.ActiveScene.Length == 0;
    }

    protected override void OnDisable()
    {
        if (_camera.Exists()) _camera.SetValue(_camera.Object.Name == SceneLoader.HomeSceneName ? "Main" : "None");
        _camera = null;
    }
}
