using System.Globalization;
using QVX.Render;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>
/// The player's settings, stored as a whole. Drawing and sound read them through their own interfaces. After changing a
/// member, call <see cref="Save"/>.
/// </summary>
public sealed class SettingsData : ISoundSettings, IQualitySettings
{
    public const string SettingPrefs = "QVXPrefs";

    /// <summary>Language codes; the first is the fallback.</summary>
    public static readonly IReadOnlyList<string> AvailableLanguages = ["en", "es", "zh", "ko", "ja", "de", "pt-BR", "it", "fr"];

    // The stored form: names and order must not change.
    public float SfxVolume = .5f;
    public float MusicVolume = .5f;
    public bool IsThrottleSwitchSlide = true;
    public int CurrentLanguage = -1;
    public bool IsMetric;
    public bool IsSoundEnabled = true;
    public bool IsMusicEnabled = true;
    public bool IsHapticsEnabled;
    public bool FramerateIsLimited;
    public QualityLevel QualityLevel;
    public int QualityLevelIndex;
    public bool IsQualityLevelSetByPlayer;
    public bool IsGyroscopeEnabled;
    public int TimeChatMessage;
    public bool AccountIsSelected;
    public bool AgeIsVerified;

    bool ISoundSettings.IsSoundEnabled => IsSoundEnabled;
    bool ISoundSettings.IsMusicEnabled => IsMusicEnabled;
    bool ISoundSettings.IsHapticsEnabled => IsHapticsEnabled;
    float ISoundSettings.MusicVolume => MusicVolume;
    bool IQualitySettings.FramerateIsLimited => FramerateIsLimited;
    QualityLevel IQualitySettings.QualityLevel { get => QualityLevel; set => QualityLevel = value; }
    int IQualitySettings.QualityLevelIndex => QualityLevelIndex;
    bool IQualitySettings.IsQualityLevelSetByPlayer { get => IsQualityLevelSetByPlayer; set => IsQualityLevelSetByPlayer = value; }

    float ISoundSettings.SfxVolume
    {
        get => SfxVolume;
        set
        {
            SfxVolume = value;
            Save();
        }
    }

    /// <summary>Raised when a setting has changed; it takes effect at once.</summary>
    public event Action? Changed;

    /// <summary>Returns the stored settings, or the defaults for this device.</summary>
    public static SettingsData Load() => StorageData.LoadPrefs<SettingsData>(SettingPrefs) ?? Create();

    private static SettingsData Create()
    {
        var culture = CultureInfo.CurrentUICulture;
        Log.Debug($"Current culture: {culture.Name}, calendar: {culture.Calendar}, support gregorian: {IsSupportCalendar(culture.Calendar)}");
        // The throttle slider is made for touch screens; with keyboard and mouse the pedal is better. Haptics only affect gamepads.
        return new() { IsMetric = Device.IsMetric, IsThrottleSwitchSlide = false, IsHapticsEnabled = true };
    }

    public static bool IsSupportCalendar(Calendar calendar) => calendar.GetType().Name.Contains("Gregorian");

    public static bool IsValidLanguage(string code) => AvailableLanguages.Contains(code);

    public void Save()
    {
        StorageData.SavePrefs(SettingPrefs, this);
        ReportChange();
    }

    /// <summary>Raises <see cref="Changed"/> for a value that is not stored yet, such as a slider that is being dragged.</summary>
    public void ReportChange() => Changed?.Invoke();

    /// <summary>Selects a language without storing the choice.</summary>
    /// <param name="currentLanguage">Index into all locales; a negative one selects the stored language, or without one the desktop's.</param>
    public void LoadLanguage(int currentLanguage)
    {
        if (currentLanguage < 0) currentLanguage = CurrentLanguage;
        if (currentLanguage >= 0 && currentLanguage < Locales.All.Count) Locales.Selected = Locales.All[currentLanguage];
        ValidateLanguage();
    }

    public void ValidateLanguage()
    {
        if (IsValidLanguage(Locales.Selected.Code)) return;
        CurrentLanguage = Locales.All.TakeWhile(static locale => locale.Code != AvailableLanguages[0]).Count();
        Locales.Selected = Locales.All[CurrentLanguage];
    }

    /// <summary>Makes these the settings that the game uses.</summary>
    public void Apply()
    {
        (SoundSettings.Current, Quality.Settings) = (this, this);
        Services.Set(this);
    }
}

public static partial class Services
{
    public static SettingsData Settings
    {
        get
        {
            if (Find<SettingsData>() is { } present) return present;
            SettingsData.Load().Apply();
            return Get<SettingsData>();
        }
    }
}
