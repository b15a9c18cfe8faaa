/*
 * Builds drum hits, keys and pads as sample buffers that the composers mix into their stems. Snare
 * and hat are noise under a decaying exponential, a key is one sine bent by others, and a pad is a
 * stack of detuned saws behind a moving filter. Filters are local to a call but keep their state
 * from one sample to the next, so samples have to be produced in order.
 */
using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>Synthesises the instruments of the music.</summary>
internal static class Instruments
{
    public static SampleBuffer Kick(VariantRandom random) =>
        Strike.Glide(169, 47, .024f, .16f).Add(Strike.Hit(1, new Partial(2100 + 100 * random.Next(), 2, .12f))).FadeOut(.05f);

    public static SampleBuffer Snare(VariantRandom random)
    {
        var filter = new Resonator(3400, .7f);
        return new SampleBuffer(.6f, t =>
        {
            // The band starts at 1900 + 1500 = 3400 Hz and sinks towards 1900 Hz; after .03 s it
            // is near 2450 Hz.
            filter.Tune(1900 + 1500 * MathF.Exp(-t / .03f), .7f);
            return filter.Band(random.Next()) * MathF.Exp(-t / .075f);
        }).Add(Strike.Hit(1, new(184, 50, .8f), new(331, 35, .5f)));
    }

    /// <param name="open">How open the hi-hat is, 0 to 1.</param>
    public static SampleBuffer Hat(float open, VariantRandom random)
    {
        var filter = new Resonator(9000, .707f);
        // The decay time lies between .014 s and .05 s. After eight times as long the noise is
        // down to e^-8, about .0003, so the buffer can end there without a fade.
        var seconds = .014f + .036f * open;
        return new(8 * seconds, t => filter.High(random.Next()) * MathF.Exp(-t / seconds));
    }

    /// <param name="bite">How hard the key is struck, .9 to 1.4.</param>
    public static SampleBuffer Key(float note, float bite)
    {
        var f = MathF.Tau * Notes.Hertz(note);
        // Phase modulation: a larger bite adds overtones, not volume. Those at the note's own
        // frequency fade within about .25 s, the metallic ones at seven times the frequency within
        // .035 s, which leaves a plain sine.
        return new SampleBuffer(2.6f, t => MathF.Exp(-t / .53f) *
            MathF.Sin(f * t + bite * MathF.Exp(-t / .25f) * MathF.Sin(f * t) + .35f * bite * MathF.Exp(-t / .035f) * MathF.Sin(7 * f * t)))
            .FadeIn(.002f).FadeOut(.1f);
    }

    /// <summary>Returns a chord whose filter opens and closes. Each note consists of two detuned halves, left and right.</summary>
    public static (SampleBuffer Left, SampleBuffer Right) Pad(float seconds, params ReadOnlySpan<int> notes)
    {
        const float Rise = 1.1f, Fall = 1.6f;
        SampleBuffer left = new(seconds + Fall), right = new(seconds + Fall);
        foreach (var note in notes)
        {
            var step = Notes.Hertz(note) / Mixer.SampleRate;
            // The halves start at different phases, so they do not begin as one louder saw.
            float a = .3f, b = .7f, low = 0;
            for (var i = 0; i < left.Samples.Length; i++)
            {
                float high = Saw.Next(ref a, 1.0035f * step), deep = Saw.Next(ref b, .9968f * step), octave = .6f * Saw.Next(ref low, .5f * step);
                left.Samples[i] += 1.5f * high + .5f * deep + octave;
                right.Samples[i] += .5f * high + 1.5f * deep + octave;
            }
        }
        return (Open(left), Open(right));

        SampleBuffer Open(SampleBuffer buffer)
        {
            Resonator first = new(600, .707f), second = new(960, .707f);
            for (var i = 0; i < buffer.Samples.Length; i++)
            {
                var t = (float)i / Mixer.SampleRate;
                if (i % 64 == 0)
                {
                    // The cutoff climbs from 600 Hz to 2500 Hz at half of the chord and is back at
                    // 600 Hz when t reaches seconds. The limit of 1 holds it there during the
                    // fall.
                    var cut = 600 + 1900 * MathF.Sin(MathF.PI * Math.Min(1, t / seconds));
                    first.Tune(cut, .707f);
                    second.Tune(1.6f * cut, .707f);
                }
                // The fall begins at t = seconds, so the last 1.6 s sound over the chord that
                // follows.
                var envelope = Math.Min(1, t / Rise) * Math.Min(1, (seconds + Fall - t) / Fall);
                buffer.Samples[i] = .06f * envelope * second.Low(first.Low(buffer.Samples[i]));
            }
            return buffer;
        }
    }
}
