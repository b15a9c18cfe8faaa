namespace Vantra.Audio;

/// <summary>Where voices of one kind come together. The game's thread sets the targets; the audio thread glides to them.</summary>
/// <param name="parent">Its volume counts here too.</param>
public sealed class MixBus(string name, MixBus? parent = null)
{
    private Glide _gain = new(1, .05f), _rate = new(1, .6f);

    public string Name => name;

    /// <summary>0 to 1, as a player sets it. At 0 the voices go on without being computed.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>How fast all of its voices run: pitch and time together.</summary>
    public float Rate { get; set; } = 1;

    public float[] Left { get; } = new float[Mixer.BlockLength];
    public float[] Right { get; } = new float[Mixer.BlockLength];

    /// <summary>Volume in effect, as a factor.</summary>
    internal float Gain => _gain.Value;
    internal float GlidingRate => _rate.Value;
    internal bool IsSilent => _gain.Value == 0;

    internal void Begin()
    {
        var volume = Volume * (parent?.Volume ?? 1);
        _gain.Next(volume * volume); // the ear hears steps of the slider as equal
        _rate.Next(Rate);
        Array.Clear(Left);
        Array.Clear(Right);
    }
}
