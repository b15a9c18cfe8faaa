using QVX.Sound;
using QVX.Sound.Synthesis;
using Vantra;
using Vantra.Audio;

namespace QVX.Tests.Audio;

/// <summary>A test cannot listen, so it compares the engines with measurements made when they were designed.</summary>
public class EngineSoundTests
{
    /// <summary>The strongest order of each car under full load, as a multiple of the crankshaft's speed.</summary>
    public static TheoryData<string, double> Cars => new()
    {
        { "aldwyn_merle", 2 }, { "brannock_drover", 4 }, { "brannock_thresher", 4 }, { "duggan_maul", 4 }, { "kettra_boxen", 2 },
        { "korvo_lancet", 3 }, { "lorvane_estrin", 6 }, { "maravel_orcan", 4 }, { "mizara_kado", 3 }, { "obrecht_kelvane", 8 },
        { "ostrel_vixa", 1.5 }, { "pomlo_tik", 2 }, { "ravnik_skarn", 1 }, { "selvane_aurel", 2.5 }, { "stallard_hacksaw", 7.5 },
        { "tessik_nimbo", 3 }, { "velletto_sparra", 6 }, { "xarion_null", 5 },
    };

    [Theory, MemberData(nameof(Cars))]
    public void EachCarHasItsOwnSound(string car, double strongest)
    {
        using var loop = new GameLoop();
        var tone = Assets.Load<EngineTone>("cars/sound/" + car)!;

        const float Slow = .4f, Fast = .98f, Seconds = 8;
        var sweep = Render(tone, Slow, load: 1, toRevs: Fast, seconds: Seconds);
        var orders = new double[40];
        for (var at = 0; at + 16384 < sweep.Length; at += 8192)
        {
            var revs = Slow + (Fast - Slow) * (at + 8192) / sweep.Length;
            var spectrum = new Spectrum(sweep, at);
            for (var half = 1; half < orders.Length; half++) orders[half] += spectrum.Around(revs * tone.Limit / 60 * half / 2);
        }
        var full = Render(tone, .88f, load: 1);

        // Two orders of similar strength may be swapped.
        Assert.Contains(strongest, Enumerable.Range(1, orders.Length - 1).OrderByDescending(half => orders[half]).Take(2).Select(half => half / 2.0));
        Assert.InRange(Loudness.Of(full), -18, -13);
        Assert.InRange(Loudness.Of(Render(tone, tone.Idle / tone.Limit, load: 0)), -31, -26);
        Assert.InRange(Math.Abs(full.Average()), 0, .001);
        Assert.InRange(full.Max(Math.Abs), .2, .98);
        // The throttle must change the timbre, not only the loudness.
        Assert.True(Brightness(tone, 1) > 1.4 * Brightness(tone, 0));
    }

    [Theory, InlineData("velletto_sparra"), InlineData("xarion_null"), InlineData("aldwyn_merle")]
    public void ThereIsSilenceBetweenTheOrders(string car)
    {
        using var loop = new GameLoop();
        var tone = Assets.Load<EngineTone>("cars/sound/" + car)!;
        var spectrum = new Spectrum(Render(tone, .6f, load: 1, isClean: true, seconds: 2.5f), 0, 65536);
        double half = .6 * tone.Limit / 120, on = 0, between = 0;
        for (var order = 1; order * half < 12000; order++)
        {
            on += spectrum.Around(order * half, 4);
            between += spectrum.Power((order + .25) * half, (order + .75) * half);
        }
        Assert.InRange(10 * Math.Log10(between / on), -120, -38);
    }

    /// <summary>An engine whose cycles, of two revolutions each, are identical sounds like an organ.</summary>
    [Theory, InlineData("kettra_boxen"), InlineData("duggan_maul"), InlineData("xarion_null")]
    public void NoTwoCyclesAreIdentical(string car)
    {
        using var loop = new GameLoop();
        var tone = Assets.Load<EngineTone>("cars/sound/" + car)!;
        var treble = new Resonator(2000, .707f);
        var samples = Render(tone, .7f, load: 1).Select(x => treble.High(x)).ToArray();
        var cycle = (int)Math.Round(120 * Mixer.SampleRate / (.7 * tone.Limit));

        var alike = samples.Zip(samples.Skip(cycle), (now, later) => now * later).Average() / samples.Average(x => x * x);
        Assert.InRange(alike, -.1, .5);
    }

    /// <summary>With any number of cylinders, single backfires are audible above the engine, but do not drown out everything else.</summary>
    [Theory, InlineData("ravnik_skarn"), InlineData("maravel_orcan"), InlineData("xarion_null")]
    public void TheEngineBackfiresWhenTheThrottleCloses(string car)
    {
        using var loop = new GameLoop();
        var tone = Assets.Load<EngineTone>("cars/sound/" + car)!;
        var moments = Render(tone, .8f, load: 0, seconds: 3, crackles: true).Chunk(960).Select(part => Loudness.Of(part)).Order().ToArray();

        Assert.InRange(moments[^1] - moments[moments.Length / 2], 5, 14);
        Assert.True(moments[^1] < Loudness.Of(Render(tone, .8f, load: 1)) + 3);
    }

    [Fact]
    public void TheLimiterCutsTheIgnition()
    {
        using var loop = new GameLoop();
        var tone = Assets.Load<EngineTone>("cars/sound/brannock_drover")!;
        var samples = Render(tone, 1, load: 1);
        var moments = Enumerable.Range(0, 60).Select(i => samples.Skip(i * 600).Take(600).Max(Math.Abs)).ToArray();

        Assert.True(moments.Max() > 2 * moments.Min());
    }

    private static double Brightness(EngineTone tone, float load) => new Spectrum(Render(tone, .7f, load)).Centroid(40, 12000);

    /// <summary>Renders an engine after a time to settle. Speeds are fractions of its limit.</summary>
    private static float[] Render(EngineTone tone, float revs, float load, bool isClean = false, float seconds = 1, float? toRevs = null, bool crackles = false)
    {
        const int RunIn = Mixer.SampleRate / 2;
        var engine = new PistonEngine(tone, new()) { HasCrackle = crackles, HasNoise = !isClean };
        engine.Set(SoundParameters.Load, load);
        var samples = new float[RunIn + (int)(seconds * Mixer.SampleRate) / Mixer.BlockLength * Mixer.BlockLength];
        var right = new float[Mixer.BlockLength];
        for (var i = 0; i < samples.Length; i += Mixer.BlockLength)
        {
            var share = Math.Max(0, (float)(i - RunIn) / (samples.Length - RunIn));
            engine.Set(SoundParameters.Rpm, tone.Limit * (revs + ((toRevs ?? revs) - revs) * share));
            var left = samples.AsSpan(i, Mixer.BlockLength);
            engine.Render(left, right);
            for (var k = 0; k < right.Length; k++) left[k] = .5f * (left[k] + right[k]);
        }
        return samples[RunIn..];
    }
}
