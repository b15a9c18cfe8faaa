using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Synthesises rain, mains hum and distant traffic for one channel; the other one uses the same with different random values.</summary>
internal static class Weather
{
    private const float Seconds = 18;

    public static SampleBuffer Garage(VariantRandom random) => new SampleBuffer().Add(Roof(random), 0, .9f).Add(Mains(random), 0, .35f);

    /// <summary>The same as in the garage, but glass muffles the rain.</summary>
    public static SampleBuffer Dealer(VariantRandom random)
    {
        var glass = new OnePole(900);
        return new SampleBuffer().Add(Roof(random).Through(x => glass.Low(x)), 0, .5f).Add(Mains(random), 0, .35f);
    }

    public static SampleBuffer City(VariantRandom random)
    {
        Resonator rumble = new(110, .6f), traffic = new(900, .5f);
        Drift near = new(.6f, 1.6f, 5), pass = new(.2f, 2.2f, 5);
        var city = new SampleBuffer(Seconds, _ => .15f * near.Next(ref random.Noise) * rumble.Low(random.Next()) +
            .025f * pass.Next(ref random.Noise) * traffic.Band(random.Next()));
        return Drops(city, 14, .05f, random);
    }

    /// <summary>The wet tyres of distant cars.</summary>
    public static SampleBuffer Traffic(VariantRandom random)
    {
        var filter = new Resonator(2000, .7f);
        Drift distance = new(.25f, 1.9f, 4), colour = new(1500, 3200, 3);
        var place = 0;
        return new(Seconds, _ =>
        {
            var hertz = colour.Next(ref random.Noise);
            if (place++ % 64 == 0) filter.Tune(hertz, .7f);
            return .05f * distance.Next(ref random.Noise) * filter.Band(random.Next());
        });
    }

    /// <summary>Returns the generator behind the wall that powers the lamps: two strokes per turn, and the resonance of its housing.</summary>
    public static SampleBuffer Generator(VariantRandom random)
    {
        const float loop = 4, strokes = 48;
        Resonator box = new(190, 3), top = new(1400, .707f);
        return new SampleBuffer(loop + .5f, at =>
        {
            var stroke = MathF.Exp(-9 * (at * strokes % 1)) * (MathF.Floor(at * strokes) % 2 == 0 ? 1 : .8f);
            return top.Low(box.Low(stroke * (.7f + .3f * random.Next())));
        }).Loop(loop);
    }

    private static SampleBuffer Roof(VariantRandom random)
    {
        var hiss = new Resonator(1500, .5f);
        var strength = new Drift(.6f, 1.5f, 3);
        var roof = Drops(new(Seconds, _ => .1f * strength.Next(ref random.Noise) * hiss.Band(random.Next())), 190, 1, random);
        Resonator top = new(2600, .707f);
        OnePole floor = new(70);
        return roof.Through(x => floor.High(top.Low(x)));
    }

    /// <summary>Adds drops of rain: most are small and distant, a few are close.</summary>
    private static SampleBuffer Drops(SampleBuffer buffer, int perSecond, float strength, VariantRandom random)
    {
        var drops = new SampleBuffer[24];
        for (var i = 0; i < drops.Length; i++)
        {
            var u = random.Noise.Share();
            var hertz = 700 + 2600 * u * u;
            drops[i] = Strike.Hit(1, new(hertz, random.Noise.Between(4, 10), 1), new(1.63f * hertz, 3, .6f), new(.41f * hertz, 9, .4f));
        }
        for (var i = 0; i < perSecond * Seconds; i++)
        {
            var near = random.Noise.Share();
            near *= near;
            buffer.Add(drops[random.Noise.Below(drops.Length)], random.Noise.Between(0, Seconds - .1f), strength * .2f * (.06f + .94f * near * near));
        }
        return buffer;
    }

    private static SampleBuffer Mains(VariantRandom random)
    {
        var level = new Drift(.85f, 1.15f, 2);
        var second = 0;
        return new(Seconds, _ =>
        {
            // All tones repeat after a second.
            var t = (float)(second = (second + 1) % Mixer.SampleRate) / Mixer.SampleRate;
            var tones = .5f * Sine.Of(50 * t) + Sine.Of(100 * t) + .5f * Sine.Of(200 * t) + .26f * Sine.Of(300 * t) + .12f * Sine.Of(400 * t) + .07f * Sine.Of(600 * t);
            return .05f * level.Next(ref random.Noise) * tones;
        });
    }
}
