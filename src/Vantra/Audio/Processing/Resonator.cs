namespace Vantra.Audio;

/// <summary>A filter of 12 dB per octave that can resonate, and stays stable while it is being tuned.</summary>
public struct Resonator
{
    private float _a, _b, _tan, _damping, _scale;

    /// <param name="quality">Above .7 it resonates.</param>
    public Resonator(float hertz, float quality) => Tune(hertz, quality);

    public void Tune(float hertz, float quality)
    {
        _tan = MathF.Tan(MathF.PI * Math.Min(hertz, .45f * Mixer.SampleRate) / Mixer.SampleRate);
        _damping = 1 / quality;
        _scale = 1 / (1 + _tan * (_tan + _damping));
    }

    public float Low(float x)
    {
        Step(x, out var low, out _);
        return low;
    }

    /// <summary>Returns what lies around the frequency, where it has full strength.</summary>
    public float Band(float x)
    {
        Step(x, out _, out var band);
        return _damping * band;
    }

    public float High(float x) => Step(x, out _, out _);

    private float Step(float x, out float low, out float band)
    {
        var high = (x + OnePole.Floor - (_tan + _damping) * _a - _b) * _scale;
        band = _tan * high + _a;
        _a = _tan * high + band;
        low = _tan * band + _b;
        _b = _tan * band + low;
        return high;
    }
}
