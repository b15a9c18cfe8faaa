using QVX.Render;

namespace QVX.UI;

public sealed class SettingsScreenModel
{
    /// <summary>What came of the last wish to link an e-mail address.</summary>
    public enum ResponseStatus
    {
        None = 0,
        WrongEmail = 1,
        ConfirmEmail = 2,
        Error = 3,
    }

    public string ApplicationVersion { get; set; } = "";
    public bool IsVisibleGooglePGSignInButton { get; set; }

    /// <summary>0 to 1, and 0 while they are off; the stored value stays.</summary>
    public float SfxVolume { get; set; }

    /// <inheritdoc cref="SfxVolume"/>
    public float MusicVolume { get; set; }
    public bool IsSfxEnabled { get; set; }
    public bool IsMusicEnabled { get; set; }
    public ResponseStatus Status { get; set; }

    /// <summary>The publisher's own words.</summary>
    public string OrvaneLoginResponseError { get; set; } = "";
    public string? OrvaneName { get; set; }
    public bool IsLoggedIn { get; set; }
    public QualityLevel CurrentGraphicQualityLevel { get; set; }

    /// <summary>Nobody has chosen another tier than the one that suits the machine.</summary>
    public bool IsQualityOfMachine { get; set; }
    public SettingsControlModel Control { get; } = new();
}
