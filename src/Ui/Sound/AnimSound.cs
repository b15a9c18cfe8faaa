using QVX.UI;
using Vantra;

namespace Q2Z.Animations;

/// <summary>A sound at a certain time of an animation.</summary>
[Authored]
public sealed class AnimSound
{
    public float Volume { get; set; } = 1;

    /// <summary>Seconds from the start of the animation.</summary>
    public float Time { get; set; }

    /// <summary>Address of a sound clip.</summary>
    public string? Audio { get; set; }

    /// <summary>The object that the sound comes from; null for a sound without a position.</summary>
    public SceneObject? Source { get; set; }
}

/// <summary>Plays the sounds of an animation, each once per iteration.</summary>
public static class SoundUtils
{
    /// <summary>Starts an iteration. Sounds before the given time count as played; without a time, none do.</summary>
    public static void CacheExpired(List<AnimSound>? sounds, ref List<AnimSound>? expiredCache, float? time = null)
    {
        expiredCache?.Clear();
        if (sounds is null) return;
        expiredCache ??= [];
        foreach (var sound in sounds)
            if (sound.Time < time) expiredCache.Add(sound);
    }

    /// <summary>Plays the sounds that are due and have not been played in this iteration.</summary>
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
