namespace Vantra.Audio;

/// <summary>The gentlest filter: 6 dB an octave.</summary>
public struct OnePole
{
    /// <summary>Keeps a filter that rings out from reaching numbers so small that they slow the processor down.</summary>
    internal const float Floor = 1e-18f;

    private float _value, _share;

    public OnePole(float hertz) => Tune(hertz);

    /// <summary>How much of the way to its input the filter goes in one sample.</summary>
    public static float ShareOf(float hertz) => 1 - MathF.Exp(-MathF.Tau * hertz / Mixer.SampleRate);

    public void Tune(float hertz) => _share = ShareOf(hertz);
    public void TuneShare(float share) => _share = share;

    /// <summary>What lies below the frequency.</summary>
    public float Low(float x) => _value += _share * (x - _value) + Floor;

    /// <summary>What lies above it.</summary>
    public float High(float x) => x - Low(x);
}
