using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>One partial tone of a struck object.</summary>
/// <param name="Milliseconds">Time in which it decays to a third.</param>
public readonly record struct Partial(float Hertz, float Milliseconds, float Gain);

/// <summary>Synthesises objects that are struck, dropped or plucked.</summary>
public static class Strike
{
    private const float Rate = Mixer.SampleRate;
    private const float Soft = .0004f;

    /// <summary>Number of time constants after which a sound is inaudible.</summary>
    private const float Silence = 8;

    /// <param name="pitch">Factor on the frequencies of all partials.</param>
    public static SampleBuffer Hit(float pitch, params ReadOnlySpan<Partial> partials)
    {
        var longest = 0f;
        foreach (var partial in partials) longest = Math.Max(longest, partial.Milliseconds);
        var buffer = new SampleBuffer(longest * .001f * Silence);
        foreach (var (hertz, milliseconds, gain) in partials)
        {
            for (var i = 0; i < buffer.Samples.Length; i++)
            {
                var t = i / Rate;
                buffer.Samples[i] += gain * MathF.Exp(-t / (.001f * milliseconds)) * MathF.Sin(MathF.Tau * hertz * pitch * t);
            }
        }
        return buffer.FadeIn(Soft);
    }

    /// <summary>A thump: a sine whose pitch falls.</summary>
    public static SampleBuffer Glide(float from, float to, float pitchSeconds, float levelSeconds)
    {
        var phase = 0f;
        return new(levelSeconds * Silence, t =>
        {
            phase += (to + (from - to) * MathF.Exp(-t / pitchSeconds)) / Rate;
            return MathF.Exp(-t / levelSeconds) * MathF.Sin(MathF.Tau * phase);
        });
    }

    /// <summary>A muted string.</summary>
    /// <param name="seconds">Time in which it decays by 60 dB.</param>
    /// <param name="bright">Highest frequency of the pluck, in hertz.</param>
    public static SampleBuffer Pluck(float hertz, float seconds, float bright, ref WhiteNoise noise)
    {
        var period = Rate / hertz - .5f;
        var length = (int)(period - .2f);
        var allPass = Fraction(period - length);
        var ring = Excite(length, bright, ref noise);
        var keep = MathF.Pow(.001f, 1 / (hertz * seconds));
        float last = 0, passIn = 0, passOut = 0;
        var place = 0;
        return new SampleBuffer(Math.Min(seconds, 3.5f), _ =>
        {
            var x = ring[place];
            var averaged = .5f * (x + last) * keep;
            last = x;
            passOut = allPass * (averaged - passOut) + passIn;
            passIn = averaged;
            ring[place] = passOut;
            place = (place + 1) % length;
            return x;
        });

        // An all-pass filter adds the fraction of a sample by which the ring buffer cannot delay.
        static float Fraction(float delay) => (1 - delay) / (1 + delay);
    }

    /// <summary>Returns one period of noise that loops without a jump, as if the string was plucked away from its middle.</summary>
    private static float[] Excite(int length, float bright, ref WhiteNoise noise)
    {
        var raw = new float[length];
        for (var i = 0; i < length; i++) raw[i] = noise.Next();
        OnePole first = new(bright), second = new(bright);
        var smooth = new float[length];
        for (var i = 0; i < 2 * length; i++) smooth[i % length] = second.Low(first.Low(raw[i % length]));
        var shift = (int)(.17f * length);
        var ring = new float[length];
        for (var i = 0; i < length; i++) ring[i] = smooth[i] - smooth[(i + shift) % length];
        var mean = ring.Average();
        for (var i = 0; i < length; i++) ring[i] -= mean;
        return ring;
    }
}
