using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Two bars of music, ready to play. Harmony and drums are separate, because the drums depend on the location.</summary>
public sealed class Bars(int length)
{
    public int Length => length;
    public float[] HarmonyLeft { get; } = new float[length];
    public float[] HarmonyRight { get; } = new float[length];
    public float[] DrumsLeft { get; } = new float[length];
    public float[] DrumsRight { get; } = new float[length];
}

/// <summary>Composes endless music, two bars at a time.</summary>
public abstract class Composer
{
    /// <summary>Sixteenths in two bars.</summary>
    protected const int Steps = 32;

    private readonly int _length;

    protected Composer(float beatsPerMinute, float feedback, uint seed)
    {
        _length = (int)(8 * 60 * Mixer.SampleRate / beatsPerMinute);
        Seconds = (float)_length / Mixer.SampleRate;
        Random = new(seed, 0);
        var dottedEighth = 3 * _length / Steps;
        (Harmony, Drums) = (new(_length, dottedEighth, feedback), new(_length, dottedEighth, feedback));
    }

    /// <summary>Intensity of the music, 0 to 1. Set by the game, it takes effect with the next two bars.</summary>
    public float Intensity { get; set; }

    protected float Seconds { get; }
    private protected Stem Harmony { get; }
    private protected Stem Drums { get; }
    protected VariantRandom Random { get; }

    /// <summary>Two-bar blocks written so far.</summary>
    protected int Block { get; private set; }

    public Bars CreateBars() => new(_length);

    public void Write(Bars bars)
    {
        Compose();
        Block++;
        Harmony.ReadBars(bars.HarmonyLeft, bars.HarmonyRight);
        Drums.ReadBars(bars.DrumsLeft, bars.DrumsRight);
    }

    protected abstract void Compose();

    /// <summary>Returns where a sixteenth of the two bars starts, in samples.</summary>
    protected int At(float step) => (int)(step * _length / Steps);
    protected bool Chance(float share) => Random.Noise.Share() < share;
    protected T OneOf<T>(params ReadOnlySpan<T> choices) => choices[Random.Noise.Below(choices.Length)];
}
