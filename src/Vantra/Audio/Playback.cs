namespace Vantra.Audio;

/// <summary>The sound of this game. Until it has a mixer, and without a device, every call of this namespace does nothing.</summary>
public static class Playback
{
    /// <summary>None: silence.</summary>
    public static Mixer? Mixer => World.Mixer;

    /// <summary>Samples are heard as they are made.</summary>
    public static bool IsLive => World.Device is not null;

    /// <summary>Plays on the machine's device from now on. A machine without one stays silent, and the log says so.</summary>
    public static void Open(Mixdown mixdown)
    {
        var mixer = new Mixer(mixdown);
        try
        {
            World.Device = new(mixer);
            World.Mixer = mixer;
        }
        catch (Exception e) when (e is InvalidOperationException or DllNotFoundException)
        {
            Log.Warning($"Without sound: {e.Message}");
        }
    }

    /// <summary>For tests and tools, which render the samples themselves.</summary>
    public static void Use(Mixer mixer) => World.Mixer = mixer;

    /// <summary>Plays a clip once and flat.</summary>
    public static void PlayOnce(Clip clip, float volume = 1, float pitch = 1) => PlayOnce(clip, null, volume, pitch);

    internal static void PlayOnce(Clip clip, AudioSource? source, float volume, float pitch)
    {
        if (Mixer is not { } mixer) return;
        var voice = new Voice(new ClipSignal(clip) { IsBackwards = pitch < 0 }, mixer.Mixdown.Effects) { Gain = volume, Pitch = Math.Abs(pitch) };
        source?.Place(voice, volume);
        mixer.Play(voice);
    }

    internal static SoundWorld World => GameLoop.Current.Part<SoundWorld>();
}
