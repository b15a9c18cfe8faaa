using QVX.Render;
using UI.ScreensSystem.SettingsScreen;
using Vantra;
using Vantra.Ui;
using static QVX.UI.SettingsScreenModel;

namespace QVX.UI;

public sealed class SettingsScreenView : ScreenView<SettingsScreenModel>
{
    private SettingsScreenPresenter _presenter = null!;

    [Authored] public required Button CloseButton { get; init; }
    [Authored] public required UITabs Tabs { get; init; }
    [Authored] public required Button QuitButton { get; init; }
    [Authored] public required SceneObject AccountTab { get; init; }

    // Sound and picture
    [Authored] public required VolumeRow Sfx { get; init; }
    [Authored] public required VolumeRow Music { get; init; }
    [Authored] public required QualityRow Low { get; init; }
    [Authored] public required QualityRow Medium { get; init; }
    [Authored] public required QualityRow High { get; init; }
    [Authored] public required Toggle FullScreen { get; init; }

    // Driving
    [Authored] public required SelectUnitSystemItem Metric { get; init; }
    [Authored] public required SelectUnitSystemItem Imperial { get; init; }
    [Authored] public required SettingsControlView Control { get; init; }

    /// <summary>For players with a gamepad.</summary>
    [Authored] public required Toggle Haptics { get; init; }

    // Account
    [Authored] public required SceneObject Authorization { get; init; }
    [Authored] public required SceneObject ProfileDeletion { get; init; }
    [Authored] public required Button OrvaneLoginButton { get; init; }
    [Authored] public required Button GooglePGSignInButton { get; init; }
    [Authored] public required Button DeleteProfileButton { get; init; }
    [Authored] public required InputField Email { get; init; }
    [Authored] public required Label Response { get; init; }
    [Authored] public required Image ResponseIcon { get; init; }
    [Authored] public required SceneObject LoadingIndicator { get; init; }
    [Authored] public required OrvanePlayerWidget Player { get; init; }
    [Authored] public required LogoutWidget Logout { get; init; }

    // About
    [Authored] public required Button UserIdButton { get; init; }
    [Authored] public required Label UserId { get; init; }
    [Authored] public required Button SupportButton { get; init; }
    [Authored] public required Button PrivatePolicyButton { get; init; }
    [Authored] public required Button TermsButton { get; init; }
    [Authored] public required Button DiscordButton { get; init; }
    [Authored] public required Button TwitterButton { get; init; }
    [Authored] public required Button InstagramButton { get; init; }
    [Authored] public required Label Version { get; init; }

    public bool IsVolumeHeld => Sfx.Slider.IsPressed || Music.Slider.IsPressed;
    public Toggle ChosenTab => Tabs.Tabs.Find(static tab => tab.Button.IsOn)!.Button;

    public void Init(SettingsScreenPresenter presenter)
    {
        _presenter = presenter;
        CloseButton.AddClick(presenter.OnClose);
        Sfx.Init(presenter.OnMuteSfx, presenter.OnChangeSfxVolume);
        Music.Init(presenter.OnMuteMusic, presenter.OnChangeMusicVolume);
        Low.Toggle.AddClick(presenter.OnSelectLowQuality);
        Medium.Toggle.AddClick(presenter.OnSelectMediumQuality);
        High.Toggle.AddClick(presenter.OnSelectHighQuality);
        SetupMetricSelection();
        Control.Init(presenter);
        Player.Init(presenter.OnApplyLogout);
        OrvaneLoginButton.AddClick(presenter.OnOrvaneLogin);
        GooglePGSignInButton.AddClick(presenter.OnGooglePGSignIn);
        DeleteProfileButton.AddClick(presenter.OnDeleteOrvaneProfile);
        Email.Ended += OnEmailEnded;
        UserIdButton.AddClick(presenter.OnCopyUserId);
        SupportButton.AddClick(presenter.OnSupport);
        PrivatePolicyButton.AddClick(presenter.OnPrivatePolicy);
        TermsButton.AddClick(presenter.OnTerms);
        QuitButton.AddClick(presenter.OnQuit);
        FullScreen.AddClick(presenter.OnFullScreen);
        Haptics.AddClick(presenter.OnHaptics);
        DiscordButton.AddClick(presenter.OnGoDiscord);
        TwitterButton.AddClick(presenter.OnGoTwitter);
        InstagramButton.AddClick(presenter.OnGoInstagram);
        DiscordButton.SetActiveSafety(SettingsScreenPresenter.DiscordLink.Length > 0);
        TwitterButton.SetActiveSafety(SettingsScreenPresenter.TwitterLink.Length > 0);
        InstagramButton.SetActiveSafety(SettingsScreenPresenter.InstagramLink.Length > 0);
    }

    public void ActivateLoginTab() => Tabs.SwitchToLoginTab();
    public void EnableLoading(bool enable) => LoadingIndicator.SetActive(enable);

    public override void Repaint(SettingsScreenModel model)
    {
        AccountTab.SetActive(PublisherAccounts.AreOffered);
        Sfx.Repaint(model.IsSfxEnabled, model.SfxVolume);
        Music.Repaint(model.IsMusicEnabled, model.MusicVolume);
        UpdateGraphicToggles(model);
        FullScreen.SetSilently(Window.IsFullScreen);
        Haptics.SetSilently(Services.Settings.IsHapticsEnabled);
        Haptics.Object.Parent!.SetActive(Input.PadNames.Count > 0);
        Metric.Select(Services.Settings.IsMetric);
        Imperial.Select(!Services.Settings.IsMetric);

        Authorization.SetActive(!model.IsLoggedIn);
        ProfileDeletion.SetActive(model.IsLoggedIn);
        GooglePGSignInButton.SetActiveSafety(model.IsVisibleGooglePGSignInButton);
        Player.Repaint(model.OrvaneName ?? "", isLogged: true);
        UpdateStatus(model);

        UserId.Text = Services.Player.Id ?? "";
        UserIdButton.SetActiveSafety(Services.Player.Id is not null);
        Version.Text = $"{GameTitle.Text} {model.ApplicationVersion}";
    }

    public void UpdateGraphicToggles(SettingsScreenModel model)
    {
        foreach (var row in (QualityRow[])[Low, Medium, High]) row.Repaint(row.Level == model.CurrentGraphicQualityLevel, model.IsQualityOfMachine);
    }

    public void UpdateStatus(SettingsScreenModel model)
    {
        ResponseIcon.Object.SetActive(model.Status != ResponseStatus.None);
        ResponseIcon.Sprite = model.Status == ResponseStatus.ConfirmEmail ? Icon.Check : Icon.Info;
        Response.OwnColor = ResponseIcon.OwnColor = model.Status == ResponseStatus.ConfirmEmail ? Style.Good : Style.BadText;
        Response.Localize(model.Status switch
        {
            ResponseStatus.None => "",
            ResponseStatus.WrongEmail => "lbl_settings_mail_wrong",
            ResponseStatus.ConfirmEmail => "lbl_settings_mail_sent",
            _ => model.OrvaneLoginResponseError,
        });
    }

    protected override void OnEnable() => EnableLoading(false);

    private void SetupMetricSelection()
    {
        Metric.SetAction(() => _presenter.OnSelectUnits(isMetric: true));
        Imperial.SetAction(() => _presenter.OnSelectUnits(isMetric: false));
    }

    /// <summary>An address that is left half typed with the whole screen was not meant to be sent.</summary>
    private void OnEmailEnded(string email)
    {
        if (Email.IsActiveAndEnabled && email.Length > 0) _presenter.OnOrvaneLoginByEmail(email);
    }
}
