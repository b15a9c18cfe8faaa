/*
 * Synthesises wordless voices from a saw and some noise, sent through three resonators that act as
 * formants. Speak makes a single voice; Crowd, Cheer and Announce layer, filter or distort its
 * result. They all draw from the Luck passed in, so the order of the calls decides which random
 * values each voice gets.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>People who speak without words.</summary>
internal static class Murmur
{
    private const float Seconds = 18;

    /// <summary>One voice.</summary>
    /// <param name="lift">How much higher it speaks when it cheers.</param>
    /// <param name="first">Hertz between which the first vowel lies; the second likewise.</param>
    public static Take Speak(float seconds, float hertz, Luck luck, float lift = 1, (float, float) first = default, (float, float) second = default)
    {
        const int Steps = 32;
        // Without a first range both ranges are replaced, so a second one passed alone has no
        // effect.
        if (first == default) (first, second) = ((280, 780), (850, 2150));
        Resonator low = new(500, 7), middle = new(1500, 9), high = new(2600, 8);
        OnePole pitch = new(6), vowelLow = new(5), vowelHigh = new(5), breath = new(8);
        // Or all would draw breath at once.
        var (phase, syllable, count, place) = (0f, 0, luck.Noise.Below(5), 0);
        float pitchTo = hertz, lowTo = first.Item1, highTo = second.Item1, breathTo = 0;
        return new(seconds, _ =>
        {
            if (syllable-- <= 0)
            {
                // The count starts at 0 to 4 and every fifth syllable is a pause. A voice that
                // starts at 3 speaks one syllable and then pauses.
                var isPause = ++count % 5 == 0 && lift <= 1; // who cheers has breath enough
                syllable = (int)(Mixer.SampleRate * (isPause ? luck.Noise.Between(.1f, .85f) : luck.Noise.Between(.09f, .26f)));
                pitchTo = lift * hertz * luck.Noise.Between(.8f, 1.2f);
                lowTo = luck.Noise.Between(first.Item1, first.Item2);
                highTo = luck.Noise.Between(second.Item1, second.Item2);
                breathTo = isPause ? 0 : luck.Noise.Between(.6f, 1);
            }
            var (f, a, b, level) = (pitch.Low(pitchTo), vowelLow.Low(lowTo), vowelHigh.Low(highTo), breath.Low(breathTo));
            // Retuning every 32 samples is enough for such slow glides. The lower limits keep the
            // formants at 100 Hz and 300 Hz or above.
            if (place++ % Steps == 0)
            {
                low.Tune(Math.Max(a, 100), 7);
                middle.Tune(Math.Max(b, 300), 9);
            }
            var x = (Saw.Next(ref phase, f / Mixer.SampleRate) + .25f * luck.Next()) * level;
            return low.Band(x) + .6f * middle.Band(x) + .2f * high.Band(x);
        });
    }

    /// <summary>A crowd in the stands, heard from both sides.</summary>
    public static (Take Left, Take Right) Crowd(Luck luck)
    {
        Take left = new(Seconds), right = new(Seconds);
        for (var i = 0; i < 12; i++)
        {
            // Every third voice is a higher one: four of the twelve.
            var voice = Speak(Seconds, i % 3 == 2 ? luck.Noise.Between(190, 240) : luck.Noise.Between(105, 150), luck);
            for (var copy = 0; copy < 3; copy++)
            {
                // Three copies at random offsets turn 12 voices into 36 layers on a side. Left and
                // right draw their own offsets, which makes the crowd wide.
                Overlay(left, voice, luck.Noise.Below(voice.Samples.Length));
                Overlay(right, voice, luck.Noise.Below(voice.Samples.Length));
            }
        }
        return (Far(left), Far(right));
    }

    /// <summary>The same people when somebody has won.</summary>
    public static Take Cheer(Luck luck)
    {
        const float Length = 6.5f;
        var cheer = new Take(Length);
        for (var i = 0; i < 16; i++)
            cheer.Add(Speak(Length, luck.Noise.Between(110, 230), luck, 1.5f, (650, 950), (1050, 1600)));
        // The roar has a peak of 1, so this gain sets it to 85 % of the voices' peak, which is
        // read before the roar is mixed in.
        cheer.Add(Roar(Length, luck), 0, .85f * cheer.Peak);
        var t = 0f;
        return Far(cheer).Through(x =>
        {
            t += 1f / Mixer.SampleRate;
            return x * PistonEngine.Smooth(0, .5f, t) * PistonEngine.Smooth(Length, .5f, t);
        });
    }

    /// <summary>All the others, of whom no voice is heard alone. Its peak is 1.</summary>
    private static Take Roar(float seconds, Luck luck)
    {
        var (throat, swell) = (new Resonator(1100, .6f), new Drift(.75f, 1.25f, .25f));
        var roar = new Take(seconds, _ => throat.Band(luck.Next()) * swell.Next(ref luck.Noise));
        // Read once before Through, so that all samples are divided by the same number.
        var peak = roar.Peak;
        return roar.Through(x => x / peak);
    }

    /// <summary>The loudspeaker over the strip: one voice, driven hard, and its echoes from the stands.</summary>
    public static Take Announce(Luck luck)
    {
        Resonator floor = new(520, .707f), top = new(2500, .707f);
        var speech = Speak(3.2f, 125, luck).Through(x =>
        {
            // Only the band from about 520 Hz to 2500 Hz is kept, then bent so that it stays
            // within -1 and 1: an input of 1 becomes 3 / √10, about .95.
            var driven = 3 * top.Low(floor.High(x));
            return driven / MathF.Sqrt(1 + driven * driven);
        }).FadeOut(.1f);
        return new Take().Add(speech).Add(speech, .29f, .5f).Add(speech, .47f, .34f).Add(speech, .83f, .2f).Add(speech, 1.31f, .12f).Low(1700);
    }

    /// <summary>
    /// Distance takes away the highs above about 2100 Hz and the lows below 180 Hz. The filters are
    /// new for each call, so the two sides of a crowd do not share state.
    /// </summary>
    private static Take Far(Take take)
    {
        Resonator top = new(2100, .707f), floor = new(180, .707f);
        return take.Through(x => floor.High(top.Low(x)));
    }

    /// <summary>
    /// The voice is read in a circle: with an offset of length - 1, the first sample gets the
    /// voice's last and the second its first. The voice must not be empty.
    /// </summary>
    private static void Overlay(Take take, Take voice, int offset)
    {
        var (to, from) = (take.Samples, voice.Samples);
        for (var i = 0; i < to.Length; i++) to[i] += from[(i + offset) % from.Length];
    }
}
