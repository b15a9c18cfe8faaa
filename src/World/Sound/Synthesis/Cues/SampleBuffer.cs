using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>A buffer in which a sound is mixed from its parts; it grows as needed.</summary>
public sealed class SampleBuffer
{
    private const int Rate = Mixer.SampleRate;

    private float[] _samples;

    public SampleBuffer(float seconds = 0) => _samples = new float[(int)(seconds * Rate)];

    /// <summary>Computes each sample from the seconds since the start.</summary>
    public SampleBuffer(float seconds, Func<float, float> at) : this(seconds)
    {
        for (var i = 0; i < _samples.Length; i++) _samples[i] = at((float)i / Rate);
    }

    public float[] Samples => _samples;
    public float Peak => _samples.Length == 0 ? 0 : _samples.Max(Math.Abs);

    public SampleBuffer Add(SampleBuffer other, float atSeconds = 0, float gain = 1)
    {
        var start = (int)(atSeconds * Rate);
        if (_samples.Length < start + other._samples.Length) Array.Resize(ref _samples, start + other._samples.Length);
        for (var i = 0; i < other._samples.Length; i++) _samples[start + i] += gain * other._samples[i];
        return this;
    }

    /// <summary>Adds a later and weaker repetition of the sound.</summary>
    public SampleBuffer Repeat(float afterSeconds, float gain) => Add(new SampleBuffer { _samples = [.. _samples] }, afterSeconds, gain);

    public SampleBuffer Through(Func<float, float> filter)
    {
        for (var i = 0; i < _samples.Length; i++) _samples[i] = filter(_samples[i]);
        return this;
    }

    public SampleBuffer Low(float hertz)
    {
        var filter = new Resonator(hertz, .707f);
        return Through(x => filter.Low(x));
    }

    public SampleBuffer Backwards()
    {
        Array.Reverse(_samples);
        return this;
    }

    /// <summary>Raises the volume linearly at the start.</summary>
    public SampleBuffer FadeIn(float seconds)
    {
        var length = Math.Min((int)(seconds * Rate), _samples.Length);
        for (var i = 0; i < length; i++) _samples[i] *= (float)i / length;
        return this;
    }

    /// <summary>Lowers the volume linearly at the end.</summary>
    public SampleBuffer FadeOut(float seconds)
    {
        var length = Math.Min((int)(seconds * Rate), _samples.Length);
        for (var i = 0; i < length; i++) _samples[^(i + 1)] *= (float)i / length;
        return this;
    }

    /// <summary>Shortens the sound to a loop: the excess is cross-faded with the start, so that the end continues into it.</summary>
    public SampleBuffer Loop(float seconds)
    {
        var length = (int)(seconds * Rate);
        var over = _samples.Length - length;
        var loop = _samples[..length];
        for (var i = 0; i < over; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / over);
            loop[i] = sin * loop[i] + cos * _samples[length + i];
        }
        _samples = loop;
        return this;
    }

    /// <summary>Returns a clip that does not click at either end, and whose loudest part has the given loudness.</summary>
    public Clip ToClip(string name, float loudness)
    {
        FadeIn(.0002f).FadeOut(.005f);
        Loudness.Level(_samples, loudness);
        return new(name, _samples);
    }
}
