using QVX.Render;
using QVX.Sound;
using Vantra;

namespace QVX;

/// <summary>Applies changes of the player's settings at once. Rendering and the race read their own settings when they need them.</summary>
internal static class SettingsApplier
{
    public static void Follow(SettingsData settings)
    {
        settings.Apply();
        settings.Changed += () => ApplyAll(settings);
        ApplyAll(settings);
    }

    private static void ApplyAll(SettingsData settings)
    {
        var sound = SoundManager.Current;
        sound.SetMusicVolume(settings.IsMusicEnabled ? settings.MusicVolume : 0);
        sound.SetSfxVolume(settings.IsSoundEnabled ? settings.SfxVolume : 0);
        Window.FrameRateLimit = settings.FramerateIsLimited ? 30 : 60;
    }
}
