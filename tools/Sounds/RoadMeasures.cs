using QVX.Sound;
using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;

namespace Sounds;

/// <summary>Compares the sounds of skids, turbo, crowd and gearbox with properties that recordings of real ones share.</summary>
internal static class RoadMeasures
{
    private const int Rate = Mixer.SampleRate, Length = 131072;

    public static readonly (string Name, double Lowest, double Highest, Func<double> Of)[] All =
    [
        ("skid, octave from 125 Hz, dB", -36, -11, () => Octave(Skid(), 125)),
        ("skid, octave from 4 kHz, dB", -49, -22, () => Octave(Skid(), 4000)),
        ("turbo whistle at full pressure, Hz", 3000, 3600, Whistle),
        ("cheer, deepest gap, dB", 0, 3, () => Hole(Ambience.Cheer.Clips[0].Left)),
        ("cheer, octave from 2 kHz, dB", -18, -8, () => Octave(Ambience.Cheer.Clips[0].Left, 2000)),
        ("gear change, rise, ms", 70, 84, () => Rise(CarCues.Gear.Clips[0].Left)),
        ("gear change, octave from 250 Hz, dB", -13, -11, () => Octave(CarCues.Gear.Clips[0].Left, 250)),
    ];

    /// <summary>Returns the level of an octave relative to the whole sound.</summary>
    private static double Octave(float[] samples, double from)
    {
        // Padded, so that the window function does not cut off any part of the sound.
        var spectrum = new Spectrum([.. new float[Length / 4], .. samples.Take(Length / 2), .. new float[Length]], 0, Length);
        return 10 * Math.Log10(spectrum.Power(from, 2 * from) / spectrum.Power(20, 20000));
    }

    private static float[] Skid()
    {
        var tyre = new TyreNoise();
        tyre.Set(SoundParameters.Skid, 1);
        tyre.Set(SoundParameters.Speed, 80);
        return Render(tyre);
    }

    /// <summary>Returns the frequency of the turbo, isolated by subtracting the engine's sound without boost from that with it.</summary>
    private static double Whistle()
    {
        var tone = Assets.Load<EngineTone>("cars/sound/mizara_kado")!;
        var spectrum = new Spectrum([.. EngineMeasures.Render(tone, .7f).Zip(EngineMeasures.Render(tone, .7f, boost: 0), (a, b) => a - b)], 0, Length);
        return Enumerable.Range(100, 900).Select(i => 10.0 * i).MaxBy(hertz => spectrum.Around(hertz, 10));
    }

    /// <summary>Returns the deepest drop in level between two louder moments, in dB.</summary>
    private static double Hole(float[] samples)
    {
        var levels = Levels(samples, .05);
        return Enumerable.Range(0, levels.Length).Max(i => Math.Min(levels[..(i + 1)].Max(), levels[i..].Max()) - levels[i]);
    }

    /// <summary>Returns the time from the beginning of the sound to its peak, in milliseconds.</summary>
    private static double Rise(float[] samples)
    {
        var levels = Levels(samples, .001);
        return Array.IndexOf(levels, levels.Max()) - Array.FindIndex(levels, level => level > levels.Max() - 20);
    }

    private static double[] Levels(float[] samples, double seconds) =>
        [.. samples.Chunk((int)(seconds * Rate)).Select(part => 10 * Math.Log10(part.Average(x => x * x) + 1e-12))];

    private static float[] Render(Signal signal)
    {
        var samples = new float[Rate + Length];
        Span<float> right = stackalloc float[Mixer.BlockLength];
        for (var i = 0; i + Mixer.BlockLength <= samples.Length; i += Mixer.BlockLength) signal.Render(samples.AsSpan(i, Mixer.BlockLength), right);
        return samples[Rate..];
    }
}
