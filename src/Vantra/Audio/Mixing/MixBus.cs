namespace Vantra.Audio;

/// <summary>Adds up the voices of one kind. The game's thread sets the targets, which the audio thread approaches in small steps.</summary>
/// <param name="parent">A bus whose volume applies to this one as well.</param>
public sealed class MixBus(string name, MixBus? parent = null)
{
    private SmoothedValue _gain = new(1, .05f), _rate = new(1, .6f);

    public string Name => name;

    /// <summary>0 to 1, as in the settings. At 0, the voices advance without being rendered.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Speed of all its voices, which changes pitch and duration together.</summary>
    public float Rate { get; set; } = 1;

    public float[] Left { get; } = new float[Mixer.BlockLength];
    public float[] Right { get; } = new float[Mixer.BlockLength];

    /// <summary>The current volume, as a factor.</summary>
    internal float Gain => _gain.Value;
    internal float GlidingRate => _rate.Value;
    internal bool IsSilent => _gain.Value == 0;

    internal void Begin()
    {
        var volume = Volume * (parent?.Volume ?? 1);
        _gain.Next(volume * volume); // so that equal steps of the slider sound equal
        _rate.Next(Rate);
        Array.Clear(Left);
        Array.Clear(Right);
    }
}
