namespace Vantra.Audio;

/// <summary>A sound that events can start.</summary>
/// <param name="name">By which events stop it, and by which a held one knows that it plays already.</param>
/// <param name="make">A new signal for the group of objects that it will sound in; null when there is nothing to hear.</param>
public sealed class SoundSource(string name, Func<SoundGroup, Signal?> make)
{
    public string Name => name;

    /// <summary>Of the mixdown; none is its effects.</summary>
    public string? Bus { get; init; }
    public float Decibels { get; init; }
    public float FadeInSeconds { get; init; }

    /// <summary>Starting it again where it plays already changes nothing. How far that looks; none for what overlaps.</summary>
    public SoundReach? Held { get; init; }

    /// <summary>Metres at which it is half as loud as close by. 0: flat, the same everywhere.</summary>
    public float Reach { get; init; }

    /// <summary>Keeps what lies below so many hertz; 0 keeps all.</summary>
    public float Cutoff { get; init; }

    /// <summary>Makes what the first use would have to wait for. Called on another thread once the bank is loaded.</summary>
    public Action? Prepare { get; init; }

    internal Signal? Make(SoundGroup group) => make(group);
}
