using System.Numerics;

namespace Vantra.Audio;

/// <summary>Power by frequency in a short part of a sound, for tools and tests.</summary>
public sealed class Spectrum
{
    private readonly double[] _power;

    /// <param name="start">First sample of the part.</param>
    /// <param name="length">A power of two.</param>
    public Spectrum(ReadOnlySpan<float> samples, int start = 0, int length = 16384)
    {
        var values = new Complex[length];
        for (var i = 0; i < length; i++) values[i] = samples[start + i] * (.5 - .5 * Math.Cos(Math.Tau * i / length));
        Transform(values);
        _power = [.. values.Take(length / 2).Select(v => v.Real * v.Real + v.Imaginary * v.Imaginary)];
        Step = (double)Mixer.SampleRate / length;
    }

    /// <summary>Hertz between two values.</summary>
    public double Step { get; }

    public double Power(double from, double to)
    {
        var sum = 0.0;
        for (var i = Math.Max(1, (int)Math.Round(from / Step)); i <= to / Step && i < _power.Length; i++) sum += _power[i];
        return sum;
    }

    public double Around(double hertz, double width = 2) => Power(hertz - width * Step, hertz + width * Step);

    /// <summary>Returns the mean frequency, weighted by power.</summary>
    public double Centroid(double from, double to)
    {
        double sum = 0, weighted = 0;
        for (var i = (int)(from / Step); i < to / Step; i++)
        {
            sum += _power[i];
            weighted += _power[i] * i * Step;
        }
        return weighted / sum;
    }

    private static void Transform(Complex[] values)
    {
        var bits = BitOperations.Log2((uint)values.Length);
        for (var i = 0; i < values.Length; i++)
        {
            var mirrored = 0;
            for (var b = 0; b < bits; b++) mirrored |= ((i >> b) & 1) << (bits - 1 - b);
            if (mirrored > i) (values[i], values[mirrored]) = (values[mirrored], values[i]);
        }
        for (var size = 2; size <= values.Length; size *= 2)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.Tau / size);
            for (var start = 0; start < values.Length; start += size)
            {
                var w = Complex.One;
                for (var i = start; i < start + size / 2; i++)
                {
                    var (a, b) = (values[i], values[i + size / 2] * w);
                    (values[i], values[i + size / 2]) = (a + b, a - b);
                    w *= turn;
                }
            }
        }
    }
}
