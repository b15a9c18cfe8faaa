namespace Vantra.Audio;

/// <summary>Perceived loudness of a sound, in LUFS, which its peaks do not show.</summary>
public static class Loudness
{
    /// <summary>Returns the loudness of a whole sound.</summary>
    public static float Of(ReadOnlySpan<float> samples) => ToUnits(Power(samples, samples.Length));

    /// <summary>Returns the loudness of the loudest tenth of a second, by which short sounds are compared.</summary>
    public static float OfLoudestMoment(ReadOnlySpan<float> samples) => ToUnits(Power(samples, Mixer.SampleRate / 10));

    /// <summary>Scales a short sound to a loudness.</summary>
    public static void Level(Span<float> samples, float loudness)
    {
        var gain = MathF.Pow(10, (loudness - OfLoudestMoment(samples)) / 20);
        if (!float.IsFinite(gain)) return; // nothing to be heard
        foreach (ref var sample in samples) sample *= gain;
    }

    /// <summary>Returns a sound as the small loudspeakers of a laptop or telephone play it.</summary>
    public static float[] WithoutBass(ReadOnlySpan<float> samples)
    {
        // Together these filters fall by 24 dB per octave and do not ring.
        Resonator first = new(220, .54f), second = new(220, 1.31f);
        var rest = new float[samples.Length];
        for (var i = 0; i < rest.Length; i++) rest[i] = second.High(first.High(samples[i]));
        return rest;
    }

    private static float ToUnits(double power) => (float)(-.691 + 10 * Math.Log10(power));

    /// <summary>
    /// Returns the largest mean power of any window, weighted as the ear does: a high shelf for the
    /// head, and fewer low frequencies.
    /// </summary>
    private static double Power(ReadOnlySpan<float> samples, int window)
    {
        Biquad head = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, .73248077421585);
        Biquad lows = new(1, -2, 1, -1.99004745483398, .99007225036621);
        var squares = new double[samples.Length];
        double sum = 0, largest = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var y = lows.Next(head.Next(samples[i]));
            squares[i] = y * y;
            sum += squares[i];
            if (i >= window) sum -= squares[i - window];
            largest = Math.Max(largest, sum);
        }
        return largest / Math.Max(window, 1);
    }

    private struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        private double _s1, _s2;

        public double Next(double x)
        {
            var y = b0 * x + _s1;
            _s1 = b1 * x - a1 * y + _s2;
            _s2 = b2 * x - a2 * y;
            return y;
        }
    }
}
