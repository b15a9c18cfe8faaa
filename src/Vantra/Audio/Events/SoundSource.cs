namespace Vantra.Audio;

/// <summary>A sound that events can start.</summary>
/// <param name="name">By which events stop the sound, and by which <see cref="OncePer"/> finds that it plays already.</param>
/// <param name="make">Creates a signal for the group of objects in which it plays; null for silence.</param>
public sealed class SoundSource(string name, Func<SoundGroup, Signal?> make)
{
    public string Name => name;

    /// <summary>Name of the bus; null for the effects.</summary>
    public string? Bus { get; init; }
    public float Decibels { get; init; }
    public float FadeInSeconds { get; init; }

    /// <summary>Where the sound must not play twice: if it plays there already, it is not started again. Null for sounds that may overlap.</summary>
    public SoundReach? OncePer { get; init; }

    /// <summary>Distance in metres at which it is half as loud as close by. 0: the same everywhere.</summary>
    public float Reach { get; init; }

    /// <summary>Frequency of the low-pass filter in hertz; 0 for no filter.</summary>
    public float Cutoff { get; init; }

    /// <summary>Prepares what the first use would have to wait for. Called on another thread once the bank is loaded.</summary>
    public Action? Prepare { get; init; }

    internal Signal? Make(SoundGroup group) => make(group);
}
