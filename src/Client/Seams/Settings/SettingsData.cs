using System.Globalization;
using QVX.Render;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>
/// The player's settings, stored as a whole. Drawing and sound see their own part of them; whoever changes a
/// member saves right after.
/// </summary>
public sealed class SettingsData : ISoundSettings, IQualitySettings
{
    public const string SettingPrefs = "QVXPrefs";

    /// <summary>By their codes; the first one stands in for any other.</summary>
    public static readonly IReadOnlyList<string> AvailableLanguages = ["en", "es", "zh", "ko", "ja", "de", "pt-BR", "it", "fr"];

    // The stored form: names and order stay.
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

    /// <summary>Something is different, and holds at once.</summary>
    public event Action? Changed;

    /// <summary>What was stored, or the defaults on this device.</summary>
    public static SettingsData Load() => StorageData.LoadPrefs<SettingsData>(SettingPrefs) ?? Create();

    private static SettingsData Create()
    {
        var culture = CultureInfo.CurrentUICulture;
        Log.Debug($"Current culture: {culture.Name}, calendar: {culture.Calendar}, support gregorian: {IsSupportCalendar(culture.Calendar)}");
        // The slider is made for thumbs; a key and a mouse press the pedal. Only who holds a gamepad feels it shake.
        return new() { IsMetric = Device.IsMetric, IsThrottleSwitchSlide = false, IsHapticsEnabled = true };
    }

    public static bool IsSupportCalendar(Calendar calendar) => calendar.GetType().Name.Contains("Gregorian");

    public static bool IsValidLanguage(string code) => AvailableLanguages.Contains(code);

    public void Save()
    {
        StorageData.SavePrefs(SettingPrefs, this);
        ReportChange();
    }

    /// <summary>For a change that is not stored yet: a slider that is still held.</summary>
    public void ReportChange() => Changed?.Invoke();

    /// <summary>Speaks a language from now on; whoever chose it stores it.</summary>
    /// <param name="currentLanguage">Its place among all; below 0 the stored one. Without a choice the desktop's holds.</param>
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

    /// <summary>Puts them into effect.</summary>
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
