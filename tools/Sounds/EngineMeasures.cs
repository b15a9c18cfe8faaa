using QVX.Sound;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace Sounds;

/// <summary>
/// Measures what distinguishes a real engine from an organ, at full load: how much successive cycles differ, how bright the sound
/// is, and how much it fluctuates. Each value is the mean of three speeds.
/// </summary>
internal sealed class EngineMeasures
{
    private const int Length = 131072, Rate = Mixer.SampleRate;

    private static readonly float[] Revs = [.5f, .7f, .9f];

    /// <summary>All measures, with the 10th and 90th percentile of 27 recordings of real engines.</summary>
    public static readonly (string Name, double Lowest, double Highest, Func<EngineMeasures, double> Of)[] All =
    [
        ("similarity of cycles, 60 to 500 Hz", .82, .99, m => m._similarity[0]),
        ("similarity of cycles, 500 to 2000 Hz", .37, .88, m => m._similarity[1]),
        ("similarity of cycles, 2 to 6 kHz", .11, .57, m => m._similarity[2]),
        ("orders above the noise, dB", 11, 23, m => m._toneToNoise),
        ("slope above 500 Hz, dB per octave", -15, -4, m => m._slope),
        ("spectral centre, Hz", 260, 610, m => m._centre),
        ("fluctuation, 2 to 15 Hz", .05, .15, m => m._fluctuation),
        ("roughness, 15 to 100 Hz", .12, .26, m => m._roughness),
        ("unevenness, dB", 1.8, 5.1, m => m._unevenness),
        // These two are targets instead: all cars should be equally loud.
        ("loudness at 90 %, LUFS", -15.5, -14.5, m => m._full),
        ("loudness at idle, LUFS", -29, -28, m => m._idle),
    ];

    private readonly double[] _similarity = new double[3];
    private double _toneToNoise, _slope, _centre, _fluctuation, _roughness, _unevenness;
    private readonly double _full, _idle;

    public EngineMeasures(EngineTone tone)
    {
        foreach (var revs in Revs) Add(tone, revs);
        (_full, _idle) = (Loudness.Of(Render(tone, .9f)), Loudness.Of(Render(tone, tone.Idle / tone.Limit, load: 0, boost: 0)));
        StrongestOrders = Strongest(new(Render(tone, .7f), 0, Length), .7 * tone.Limit / 120);
    }

    /// <summary>The strongest orders, in multiples of the crankshaft's speed, the strongest first.</summary>
    public double[] StrongestOrders { get; }

    /// <summary>For each speed, the level of each third-octave band in dB relative to their mean: the car's own timbre.</summary>
    public List<double[]> Colours { get; } = [];

    /// <summary>Renders an engine at constant speed, after a time to settle.</summary>
    public static float[] Render(EngineTone tone, float revs, float load = 1, float boost = 1)
    {
        Signal engine = tone.IsElectric ? new ElectricMotor(tone, new()) : new PistonEngine(tone, new()) { HasCrackle = false };
        engine.Set(SoundParameters.Rpm, tone.Limit * revs);
        engine.Set(SoundParameters.Load, load);
        engine.Set(SoundParameters.Turbo, boost);
        var samples = new float[Rate + Length];
        Span<float> right = stackalloc float[Mixer.BlockLength];
        for (var i = 0; i + Mixer.BlockLength <= samples.Length; i += Mixer.BlockLength)
        {
            var left = samples.AsSpan(i, Mixer.BlockLength);
            engine.Render(left, right);
            for (var k = 0; k < right.Length; k++) left[k] = .5f * (left[k] + right[k]);
        }
        return samples[Rate..];
    }

    private void Add(EngineTone tone, float revs)
    {
        var samples = Render(tone, revs);
        var spectrum = new Spectrum(samples, 0, Length);
        var half = revs * tone.Limit / 120.0;
        var share = 1.0 / Revs.Length;
        (float, float)[] bands = [(60, 500), (500, 2000), (2000, 6000)];
        for (var i = 0; i < bands.Length; i++) _similarity[i] += share * GetSimilarity(Band(samples, bands[i].Item1, bands[i].Item2), Rate / half);
        _toneToNoise += share * GetToneToNoise(samples, half);
        _centre += share * spectrum.Centroid(40, 12000);

        var envelope = Envelope(samples);
        _fluctuation += share * GetFluctuation(envelope, 2, 15);
        _roughness += share * GetFluctuation(envelope, 15, 100);

        _slope += share * GetSlope(spectrum);
        var thirds = Thirds(spectrum);
        // From 320 Hz up, formants make the difference; below that, single orders do.
        _unevenness += share * Unevenness(thirds[5..18]);
        Colours.Add([.. thirds.Select(value => value - thirds.Average())]);
    }

    /// <summary>
    /// Returns how similar the sound is to itself one cycle, so two revolutions, later: 1 for a copy, 0 for noise. Cycles never last
    /// exactly as long as the speed says, so for each tenth of a second the best-fitting length is used.
    /// </summary>
    private static double GetSimilarity(float[] band, double cycle)
    {
        const int Moment = Rate / 10;
        var (length, spread) = ((int)Math.Round(cycle), (int)Math.Ceiling(.01 * cycle));
        var likeness = new List<double>();
        for (var start = 0; start + Moment + length + spread < band.Length; start += Moment)
        {
            var now = band.AsSpan(start, Moment);
            var best = 0f;
            for (var lag = length - spread; lag <= length + spread; lag++)
            {
                var later = band.AsSpan(start + lag, Moment);
                best = Math.Max(best, Dot(now, later) / MathF.Sqrt(Dot(now, now) * Dot(later, later)));
            }
            likeness.Add(best);
        }
        return likeness.Average();
    }

    private static float Dot(ReadOnlySpan<float> a, ReadOnlySpan<float> b)
    {
        var sum = 0f;
        for (var i = 0; i < a.Length; i++) sum += a[i] * b[i];
        return sum;
    }

    private static float[] Band(float[] samples, float from, float to)
    {
        Resonator floor = new(from, .707f), floor2 = new(from, .707f), top = new(to, .707f), top2 = new(to, .707f);
        return [.. samples.Select(x => top2.Low(top.Low(floor2.High(floor.High(x)))))];
    }

    /// <summary>Returns how far the engine's tones stand out from the noise between them. Most tones are half orders.</summary>
    private static double GetToneToNoise(float[] samples, double half)
    {
        const int Moment = 16384; // short enough for the speed to stay almost constant
        double tones = 0, between = 0;
        for (var start = 0; start + Moment <= samples.Length; start += Moment)
        {
            var spectrum = new Spectrum(samples, start, Moment);
            for (var order = 1; order * half < 2000; order++)
            {
                tones += spectrum.Around(order * half, 1) / (3 * spectrum.Step);
                between += spectrum.Power((order + .3) * half, (order + .7) * half) / (.4 * half);
            }
        }
        return Decibels(tones / between);
    }

    /// <summary>Returns the amplitude of the middle frequencies over time.</summary>
    private static float[] Envelope(float[] samples)
    {
        var follow = new Resonator(200, .707f);
        return [.. Band(samples, 500, 2000).Select(x => follow.Low(Math.Abs(x)))];
    }

    /// <summary>Returns the RMS value of fluctuations in a range of frequencies, as a share of the envelope's mean.</summary>
    private static double GetFluctuation(float[] envelope, double from, double to)
    {
        // The window keeps 3/8 of a tone's power, and half of that is at negative frequencies.
        var power = new Spectrum(envelope, 0, Length).Power(from, to) * 2 / (.375 * Length * Length);
        return Math.Sqrt(power) / envelope.Average();
    }

    /// <summary>Returns the slope of a line fitted to 100 Hz bands between 500 Hz and 6 kHz, in dB per octave.</summary>
    private static double GetSlope(Spectrum spectrum)
    {
        const int Width = 100;
        var bands = Enumerable.Range(5, 55).Select(i => (Octave: Math.Log2(Width * (i + .5)), Level: Decibels(spectrum.Power(Width * i, Width * (i + 1))))).ToArray();
        return Slope(bands);
    }

    /// <summary>Returns the standard deviation of the bands from a fitted line.</summary>
    private static double Unevenness(double[] bands)
    {
        var slope = Slope([.. bands.Select((level, i) => ((double)i, level))]);
        var rest = bands.Select((level, i) => level - slope * i).ToArray();
        return Math.Sqrt(rest.Select(value => Math.Pow(value - rest.Average(), 2)).Average());
    }

    private static double Slope((double X, double Y)[] places)
    {
        var (x, y) = (places.Average(place => place.X), places.Average(place => place.Y));
        return places.Sum(place => (place.X - x) * (place.Y - y)) / places.Sum(place => (place.X - x) * (place.X - x));
    }

    /// <summary>Returns the levels of the third-octave bands from 100 Hz to 5 kHz.</summary>
    private static double[] Thirds(Spectrum spectrum) =>
        [.. Enumerable.Range(0, 18).Select(i => 100 * Math.Pow(2, i / 3.0)).Select(hertz =>
            Decibels(spectrum.Power(hertz * Math.Pow(2, -1 / 6.0), hertz * Math.Pow(2, 1 / 6.0))))];

    private static double Decibels(double power) => 10 * Math.Log10(power);

    private static double[] Strongest(Spectrum spectrum, double half) =>
        [.. Enumerable.Range(1, 50).OrderByDescending(order => spectrum.Around(order * half, 8)).Take(3).Select(order => order / 2.0)];
}
