using Vantra;

namespace QVX.Sound;

/// <summary>The player's settings for sound and haptics.</summary>
public interface ISoundSettings
{
    bool IsSoundEnabled { get; }
    bool IsMusicEnabled { get; }
    bool IsHapticsEnabled { get; }

    /// <summary>0 to 1. Changes are stored.</summary>
    float SfxVolume { get; set; }
    float MusicVolume { get; }
}

/// <summary>The settings in effect. The owner of the player's settings assigns them.</summary>
public static class SoundSettings
{
    public static ISoundSettings Current
    {
        get => GameLoop.Current.Part<Holder>().Settings;
        set => GameLoop.Current.Part<Holder>().Settings = value;
    }

    private sealed class Holder
    {
        public ISoundSettings Settings { get; set; } = new EverythingOn();
    }

    private sealed class EverythingOn : ISoundSettings
    {
        public bool IsSoundEnabled => true;
        public bool IsMusicEnabled => true;
        public bool IsHapticsEnabled => true;
        public float SfxVolume { get; set; } = 1;
        public float MusicVolume => 1;
    }
}
