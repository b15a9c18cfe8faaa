using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Synthesises people who speak without words.</summary>
internal static class Voices
{
    private const float Seconds = 18;

    /// <summary>Returns one voice.</summary>
    /// <param name="lift">Factor on the pitch; above 1 the voice cheers.</param>
    /// <param name="second">Range of the second formant, in hertz.</param>
    /// <param name="first">Range of the first formant, in hertz.</param>
    public static SampleBuffer Speak(
        float seconds, float hertz, VariantRandom random, float lift = 1, (float, float) first = default, (float, float) second = default)
    {
        const int Steps = 32;
        if (first == default) (first, second) = ((280, 780), (850, 2150));
        Resonator low = new(500, 7), middle = new(1500, 9), high = new(2600, 8);
        OnePole pitch = new(6), vowelLow = new(5), vowelHigh = new(5), breath = new(8);
        // A random start; otherwise all voices would pause for breath at the same time.
        var (phase, syllable, count, place) = (0f, 0, random.Noise.Below(5), 0);
        float pitchTo = hertz, lowTo = first.Item1, highTo = second.Item1, breathTo = 0;
        return new(seconds, _ =>
        {
            if (syllable-- <= 0)
            {
                var isPause = ++count % 5 == 0 && lift <= 1; // a cheering voice does not pause
                syllable = (int)(Mixer.SampleRate * (isPause ? random.Noise.Between(.1f, .85f) : random.Noise.Between(.09f, .26f)));
                pitchTo = lift * hertz * random.Noise.Between(.8f, 1.2f);
                lowTo = random.Noise.Between(first.Item1, first.Item2);
                highTo = random.Noise.Between(second.Item1, second.Item2);
                breathTo = isPause ? 0 : random.Noise.Between(.6f, 1);
            }
            var (f, a, b, level) = (pitch.Low(pitchTo), vowelLow.Low(lowTo), vowelHigh.Low(highTo), breath.Low(breathTo));
            if (place++ % Steps == 0)
            {
                low.Tune(Math.Max(a, 100), 7);
                middle.Tune(Math.Max(b, 300), 9);
            }
            var x = (Saw.Next(ref phase, f / Mixer.SampleRate) + .25f * random.Next()) * level;
            return low.Band(x) + .6f * middle.Band(x) + .2f * high.Band(x);
        });
    }

    /// <summary>Returns a crowd in the stands, in stereo.</summary>
    public static (SampleBuffer Left, SampleBuffer Right) Crowd(VariantRandom random)
    {
        SampleBuffer left = new(Seconds), right = new(Seconds);
        for (var i = 0; i < 12; i++)
        {
            var voice = Speak(Seconds, i % 3 == 2 ? random.Noise.Between(190, 240) : random.Noise.Between(105, 150), random);
            for (var copy = 0; copy < 3; copy++)
            {
                Overlay(left, voice, random.Noise.Below(voice.Samples.Length));
                Overlay(right, voice, random.Noise.Below(voice.Samples.Length));
            }
        }
        return (Muffle(left), Muffle(right));
    }

    /// <summary>Returns the same crowd when it cheers.</summary>
    public static SampleBuffer Cheer(VariantRandom random)
    {
        const float Length = 6.5f;
        var cheer = new SampleBuffer(Length);
        for (var i = 0; i < 16; i++)
            cheer.Add(Speak(Length, random.Noise.Between(110, 230), random, 1.5f, (650, 950), (1050, 1600)));
        cheer.Add(Roar(Length, random), 0, .85f * cheer.Peak);
        var t = 0f;
        return Muffle(cheer).Through(x =>
        {
            t += 1f / Mixer.SampleRate;
            return x * PistonEngine.Smooth(0, .5f, t) * PistonEngine.Smooth(Length, .5f, t);
        });
    }

    /// <summary>Returns all other people, of whom no single voice is audible. The peak is 1.</summary>
    private static SampleBuffer Roar(float seconds, VariantRandom random)
    {
        var (throat, swell) = (new Resonator(1100, .6f), new Drift(.75f, 1.25f, .25f));
        var roar = new SampleBuffer(seconds, _ => throat.Band(random.Next()) * swell.Next(ref random.Noise));
        var peak = roar.Peak;
        return roar.Through(x => x / peak);
    }

    /// <summary>Returns an announcement over the strip's loudspeakers: one overdriven voice, and its echoes from the stands.</summary>
    public static SampleBuffer Announce(VariantRandom random)
    {
        Resonator floor = new(520, .707f), top = new(2500, .707f);
        var speech = Speak(3.2f, 125, random).Through(x =>
        {
            var driven = 3 * top.Low(floor.High(x));
            return driven / MathF.Sqrt(1 + driven * driven);
        }).FadeOut(.1f);
        return new SampleBuffer().Add(speech).Add(speech, .29f, .5f).Add(speech, .47f, .34f).Add(speech, .83f, .2f).Add(speech, 1.31f, .12f).Low(1700);
    }

    private static SampleBuffer Muffle(SampleBuffer buffer)
    {
        Resonator top = new(2100, .707f), floor = new(180, .707f);
        return buffer.Through(x => floor.High(top.Low(x)));
    }

    private static void Overlay(SampleBuffer buffer, SampleBuffer voice, int offset)
    {
        var (to, from) = (buffer.Samples, voice.Samples);
        for (var i = 0; i < to.Length; i++) to[i] += from[(i + offset) % from.Length];
    }
}
