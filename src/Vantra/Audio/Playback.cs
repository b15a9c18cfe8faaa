namespace Vantra.Audio;

/// <summary>The sound of this game. Without a mixer or a device, every call of this namespace does nothing.</summary>
public static class Playback
{
    /// <summary>Null while the game is silent.</summary>
    public static Mixer? Mixer => World.Mixer;

    /// <summary>Whether samples are played while they are rendered.</summary>
    public static bool IsLive => World.Device is not null;

    /// <summary>Starts to play on the machine's sound device. Without one the game stays silent, with a warning in the log.</summary>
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
            Log.Warning($"No sound device could be opened; the game stays silent: {e.Message}");
        }
    }

    /// <summary>Sets the mixer for tests and tools, which render the samples themselves.</summary>
    public static void Use(Mixer mixer) => World.Mixer = mixer;

    /// <summary>Plays a clip once, without a position in the scene.</summary>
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
