using Newtonsoft.Json;
using QVX.Render;
using QVX.Sound;
using Vantra;

namespace QVX;

/// <summary>
/// The player's settings, stored as a whole. Drawing and sound see their own part of them; whoever changes a
/// member saves right after.
/// </summary>
public sealed class SettingsData : ISoundSettings, IQualitySettings
{
    public const string SettingPrefs = "QVXPrefs";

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
    float ISoundSettings.SfxVolume => SfxVolume;
    float ISoundSettings.MusicVolume => MusicVolume;
    bool IQualitySettings.FramerateIsLimited => FramerateIsLimited;
    QualityLevel IQualitySettings.QualityLevel { get => QualityLevel; set => QualityLevel = value; }
    int IQualitySettings.QualityLevelIndex => QualityLevelIndex;
    bool IQualitySettings.IsQualityLevelSetByPlayer { get => IsQualityLevelSetByPlayer; set => IsQualityLevelSetByPlayer = value; }

    /// <summary>What was stored, or the defaults on this device.</summary>
    public static SettingsData Load()
    {
        var stored = AppData.Preferences.GetText(SettingPrefs);
        try
        {
            if (stored.Length > 0 && PlainJson.Read<SettingsData>(stored) is { } settings) return settings;
        }
        catch (JsonException e)
        {
            EngineLog.Error($"The stored settings cannot be read and begin anew: {e.Message}");
        }
        // The slider is made for thumbs; a key and a mouse press the pedal.
        return new() { IsMetric = Device.IsMetric, IsThrottleSwitchSlide = false };
    }

    public void Save()
    {
        AppData.Preferences.Set(SettingPrefs, PlainJson.Write(this));
        AppData.Preferences.Flush();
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
