using System.Text.RegularExpressions;
using QVX.Render;
using Vantra;
using YK.Auth;
using YK.Auth.Core;
using static QVX.UI.SettingsScreenModel;

namespace QVX.UI;

public sealed partial class SettingsScreenPresenter : Presenter<SettingsScreenModel>
{
    // A link without an address is not offered.
    public const string OrvaneSupportLink = "https://support.orvane.example/requests/new";
    public const string DiscordLink = "", TwitterLink = "", InstagramLink = "";

    private SettingsScreen? _screen;
    private bool _isVolumeUnsaved;

    /// <summary>The address for which an e-mail is being requested.</summary>
    private string? _pendingEmail;

    private static SettingsData Settings => Services.Settings;

    public void Setup(SettingsScreen screen)
    {
        _screen = screen;
        Model.ApplicationVersion = AppConfig.ApplicationVersion;
    }

    public override Task UpdateModel()
    {
        UpdateSoundSettings();
        Model.IsVisibleGooglePGSignInButton = PublisherAccounts.AreOffered && Services.Server.AuthUser.CanSignInGooglePlayGames;
        Model.CurrentGraphicQualityLevel = Settings.QualityLevel;
        Model.IsQualityDetected = !Settings.IsQualityLevelSetByPlayer;
        Model.OrvaneName = Services.User.OrvaneName;
        Model.IsLoggedIn = PublisherAccounts.IsSignedIn;
        Model.AccountId = Services.User.GameContext?.OrvaneAccount.OrvaneId;
        return Task.CompletedTask;
    }

    public void UpdateSoundSettings()
    {
        Model.SfxVolume = Settings.IsSoundEnabled ? Settings.SfxVolume : 0;
        Model.MusicVolume = Settings.IsMusicEnabled ? Settings.MusicVolume : 0;
        (Model.IsSfxEnabled, Model.IsMusicEnabled) = (Settings.IsSoundEnabled, Settings.IsMusicEnabled);
    }

    public void OnMuteSfx(bool enabled)
    {
        Settings.IsSoundEnabled = enabled;
        SaveAndRepaint();
    }

    public void OnMuteMusic(bool enabled)
    {
        Settings.IsMusicEnabled = enabled;
        SaveAndRepaint();
    }

    /// <param name="volume">0 to 1. Ignored while the sound is off.</param>
    public void OnChangeSfxVolume(float volume)
    {
        if (!Settings.IsSoundEnabled) return;
        Settings.SfxVolume = volume;
        ApplyVolume();
    }

    /// <inheritdoc cref="OnChangeSfxVolume"/>
    public void OnChangeMusicVolume(float volume)
    {
        if (!Settings.IsMusicEnabled) return;
        Settings.MusicVolume = volume;
        ApplyVolume();
    }

    /// <summary>Saves changed volumes: once after a drag, not with every step of it.</summary>
    public void SaveVolumes()
    {
        if (_isVolumeUnsaved) Settings.Save();
        _isVolumeUnsaved = false;
    }

    public void OnSelectLowQuality(bool selected) => Select(QualityLevel.Low, selected);
    public void OnSelectMediumQuality(bool selected) => Select(QualityLevel.Medium, selected);
    public void OnSelectHighQuality(bool selected) => Select(QualityLevel.High, selected);

    public void ApplyGraphicSettings(QualityLevel quality)
    {
        GraphicsController.ActiveInstance?.ApplyQuality(quality, overrideAuto: true);
        _screen?.StartRepaintAsync(); // without a scene everything stays as it was
    }

    public void OnSelectUnits(bool isMetric)
    {
        Settings.IsMetric = isMetric;
        Settings.Save();
    }

    public void OnOrvaneLogin() => Services.Navigator.CleanAndGoToLogin(switchAccount: true).Forget();
    public void OnOrvaneLoginByEmail(string email) => LinkEmail(email).Forget();
    public void OnGooglePGSignIn() => SignInWithPlatform().Forget();

    public void OnApplyLogout() => PublisherAccounts.SignOut().Forget();
    public void OnDeleteOrvaneProfile() => Desktop.Open(OrvaneSupportLink);
    public void OnClose() => SettingsScreen.Close().Forget();

    /// <summary>Copies the player's id, which support asks for.</summary>
    public void OnCopyUserId() => Copy(Services.User.Id);

    /// <summary>Copies the account's id, by which the publisher's shop knows the player.</summary>
    public void OnCopyAccountId() => Copy(Model.AccountId);

    public void OnSupport() => HelpPages.OpenHelp();
    public void OnPrivatePolicy() => HelpPages.OpenPrivacy();
    public void OnTerms() => LinkToTermsOfService.Open();
    public void OnQuit() => ConfirmPopup.Open(AppData.IsTemporary ? "lbl_notice_temporary" : "lbl_quit_game", "lbl_quit_btn", Window.Quit);
    public void OnFullScreen(bool isFull) => Window.IsFullScreen = isFull;

    public void OnHaptics(bool isEnabled)
    {
        Settings.IsHapticsEnabled = isEnabled;
        Settings.Save();
    }
    public void OnGoDiscord() => Desktop.Open(DiscordLink);
    public void OnGoTwitter() => Desktop.Open(TwitterLink);
    public void OnGoInstagram() => Desktop.Open(InstagramLink);

    private static void Copy(string? text)
    {
        Desktop.Clipboard = text ?? "";
        InfoPopup.Open("lbl_copied");
    }

    private void Select(QualityLevel quality, bool selected)
    {
        if (selected) ApplyGraphicSettings(quality);
    }

    private void ApplyVolume()
    {
        _isVolumeUnsaved = true;
        Settings.ReportChange();
        UpdateSoundSettings();
    }

    private void SaveAndRepaint()
    {
        Settings.Save();
        UpdateSoundSettings();
        _screen?.StartRepaintAsync();
    }

    private async Task LinkEmail(string email)
    {
        if (!Email().IsMatch(email))
        {
            Show(ResponseStatus.WrongEmail);
            return;
        }
        if (email == _pendingEmail) return; // Return was pressed twice
        _pendingEmail = email;
        Show(ResponseStatus.None); // the previous response was about another address
        _screen!.View!.EnableLoading(true);
        try
        {
            var result = await Services.Server.AuthUser.VerifyOrvaneAccount(email);
            Model.OrvaneLoginResponseError = result.ErrorMessage ?? "";
            Show(Model.OrvaneLoginResponseError.Length == 0 ? ResponseStatus.ConfirmEmail : ResponseStatus.Error);
        }
        finally
        {
            _pendingEmail = null;
            if (_screen.Exists()) _screen.View!.EnableLoading(false);
        }
    }

    private async Task SignInWithPlatform()
    {
        await Services.Server.AuthUser.AddLogin(AuthProviderType.GooglePlayGames);
        if (_screen.Exists()) _screen.StartRepaintAsync();
    }

    private void Show(ResponseStatus status)
    {
        Model.Status = status;
        if (_screen.Exists()) _screen.StartRepaintAsync();
    }

    /// <summary>Finds typing errors only: the publisher decides which addresses exist.</summary>
    [GeneratedRegex(@"^[^@\s]+@([^@\s.]+\.)+[^@\s.]{2,}$")]
    private static partial Regex Email();
}
