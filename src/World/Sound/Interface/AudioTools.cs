using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Plain clips: at the player's effects volume, from wherever the scene is heard.</summary>
public static class AudioTools
{
    private const float Inaudible = .01f;

    public static Randomer Randomizer { get; } = new();

    /// <summary>Of the effects, 0 to 1. The mix applies it to all that sounds.</summary>
    public static float SoundVolume => SoundSettings.Current.SfxVolume;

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
        (target.DopplerLevel, target.MaxDistance, target.MinDistance, target.Clip) = (source.DopplerLevel, source.MaxDistance, source.MinDistance, source.Clip);
        (target.PanStereo, target.SpatialBlend, target.Pitch, target.Volume) = (source.PanStereo, source.SpatialBlend, source.Pitch, source.Volume);
        (target.PlayOnAwake, target.Spread, target.Loop, target.RolloffMode) = (source.PlayOnAwake, source.Spread, source.Loop, source.RolloffMode);
        (target.BypassEffects, target.BypassListenerEffects, target.BypassReverbZones) =
            (source.BypassEffects, source.BypassListenerEffects, source.BypassReverbZones);
        (target.IgnoreListenerPause, target.IgnoreListenerVolume, target.Mute) = (source.IgnoreListenerPause, source.IgnoreListenerVolume, source.Mute);
        (target.Priority, target.TimeSamples, target.VelocityUpdateMode) = (source.Priority, source.TimeSamples, source.VelocityUpdateMode);
        target.Bus = source.Bus;
    }
}
