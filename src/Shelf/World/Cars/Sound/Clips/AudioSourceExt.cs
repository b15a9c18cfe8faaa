using Vantra.Audio;

namespace QVX.Sound;

/// <summary>An audio source with several variants of its clip. Remembers its initial volume and pitch.</summary>
public sealed class AudioSourceExt(AudioSource source, List<Clip> clips)
{
    public AudioSource Source => source;
    public float BaseVolume { get; set; } = source.Volume;
    public float BasePitch { get; } = source.Pitch;
    public bool IsPlaying => source.IsPlaying;
    public float Pitch { set => source.Pitch = value; }

    public void PlayRandom()
    {
        if (clips.Count > 0) Play(AudioTools.Randomizer.GetNextIdx(clips));
    }

    public void Play(int index)
    {
        if (clips.Count == 0) return;
        source.Clip = clips[index];
        source.Play();
    }

    public void Stop() => source.Stop();
}
