using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Plays plain clips at the player's effects volume, without a position in the scene.</summary>
public static class AudioTools
{
    private const float Inaudible = .01f;

    public static Randomer Randomizer { get; } = new();

    /// <summary>Volume of sound effects, from 0 to 1. The mixer applies it to all of them.</summary>
    public static float SoundVolume
    {
        get => SoundSettings.Current.SfxVolume;
        set
        {
            if (value != SoundVolume) SoundSettings.Current.SfxVolume = value;
        }
    }

    public static void PlaySound(Clip? clip, float volume = 1, float pitch = 1)
    {
        if (clip is not null && SoundSettings.Current.IsSoundEnabled && SoundVolume * volume >= Inaudible) Playback.PlayOnce(clip, volume, pitch);
    }

    public static void PlayRandomSound(IReadOnlyList<Clip?> clips, float volume = 1, float pitch = 1)
    {
        if (clips.Count > 0) PlaySound(clips[Randomizer.GetNextIdx(clips)], volume, pitch);
    }

    public static void CopyTo(this AudioSource source, AudioSource target)
    {
        target.DopplerLevel = source.DopplerLevel;
        target.MaxDistance = source.MaxDistance;
        target.MinDistance = source.MinDistance;
        target.Clip = source.Clip;
        target.PanStereo = source.PanStereo;
        target.SpatialBlend = source.SpatialBlend;
        target.Pitch = source.Pitch;
        target.Volume = source.Volume;
        target.PlayOnAwake = source.PlayOnAwake;
        target.Spread = source.Spread;
        target.Loop = source.Loop;
        target.RolloffMode = source.RolloffMode;
        target.BypassEffects = source.BypassEffects;
        target.BypassListenerEffects = source.BypassListenerEffects;
        target.BypassReverbZones = source.BypassReverbZones;
        target.IgnoreListenerPause = source.IgnoreListenerPause;
        target.IgnoreListenerVolume = source.IgnoreListenerVolume;
        target.Mute = source.Mute;
        target.Priority = source.Priority;
        target.TimeSamples = source.TimeSamples;
        target.VelocityUpdateMode = source.VelocityUpdateMode;
        target.Bus = source.Bus;
    }
}
