using QVX.Render;
using QVX.Sound;
using Vantra;

namespace QVX;

/// <summary>Has each change of the player's settings heard and seen at once. Drawing and race read their own ones when they need them.</summary>
internal static class SettingsInEffect
{
    public static void Follow(SettingsData settings)
    {
        settings.Apply();
        settings.Changed += () => Take(settings);
        Take(settings);
    }

    private static void Take(SettingsData settings)
    {
        var sound = SoundManager.Current;
        sound.SetMusicVolume(settings.IsMusicEnabled ? settings.MusicVolume : 0);
        sound.SetSfxVolume(settings.IsSoundEnabled ? settings.SfxVolume : 0);
        Window.FrameRateLimit = settings.FramerateIsLimited ? 30 : 60;
    }
}
