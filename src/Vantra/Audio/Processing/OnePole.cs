namespace Vantra.Audio;

/// <summary>The gentlest filter: 6 dB per octave.</summary>
public struct OnePole
{
    /// <summary>Keeps a decaying filter from reaching denormal numbers, which slow the processor down.</summary>
    internal const float Floor = 1e-18f;

    private float _value, _share;

    public OnePole(float hertz) => Tune(hertz);

    /// <summary>Returns by which share of the difference the filter approaches its input in one sample.</summary>
    public static float ShareOf(float hertz) => 1 - MathF.Exp(-MathF.Tau * hertz / Mixer.SampleRate);

    public void Tune(float hertz) => _share = ShareOf(hertz);
    public void TuneShare(float share) => _share = share;

    /// <summary>Returns what lies below the frequency.</summary>
    public float Low(float x) => _value += _share * (x - _value) + Floor;

    /// <summary>Returns what lies above the frequency.</summary>
    public float High(float x) => x - Low(x);
}
