using QVX.UI;
using Vantra;

namespace Q2Z.Animations;

/// <summary>A sound at a moment of an animation.</summary>
[Authored]
public sealed class AnimSound
{
    public float Volume { get; set; } = 1;

    /// <summary>Seconds from the start of the movement.</summary>
    public float Time { get; set; }

    /// <summary>Address of a sound clip.</summary>
    public string? Audio { get; set; }

    /// <summary>Where it sounds from; none is everywhere.</summary>
    public SceneObject? Source { get; set; }
}

/// <summary>Lets every cue of an animation sound once a pass.</summary>
public static class SoundUtils
{
    /// <summary>Begins a pass: without a time all cues are still to come, with one those before it are over.</summary>
    public static void CacheExpired(List<AnimSound>? sounds, ref List<AnimSound>? expiredCache, float? time = null)
    {
        expiredCache?.Clear();
        if (sounds is null) return;
        expiredCache ??= [];
        foreach (var sound in sounds)
            if (sound.Time < time) expiredCache.Add(sound);
    }

    /// <summary>Plays what is due and has not sounded in this pass.</summary>
    public static void Play(List<AnimSound>? sounds, List<AnimSound>? expiredCache, float time)
    {
        if (sounds is null || expiredCache is null || UISfxMixer.Player is not { } player) return;
        foreach (var sound in sounds)
        {
            if (time < sound.Time || string.IsNullOrEmpty(sound.Audio) || expiredCache.Contains(sound)) continue;
            player.PlayClip(sound.Audio, sound.Volume, sound.Source);
            expiredCache.Add(sound);
        }
    }
}
