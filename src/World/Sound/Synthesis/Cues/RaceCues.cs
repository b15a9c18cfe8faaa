using Vantra.Audio;
using static QVX.Sound.Synthesis.Strike;

namespace QVX.Sound.Synthesis;

/// <summary>Sounds for the countdown, the grade of each shift, and the end of the race. They are audible above everything else.</summary>
public static class RaceCues
{
    private const float D3 = 146.83f, A3 = 220, D4 = 293.66f, A4 = 440, D5 = 587.33f, FSharp5 = 739.99f;

    public static readonly ClipSet
        Count = new("count", 3, -22, (_, _) => Wood()),
        Go = new("go", 1, -17, (_, _) => Horn().Add(Wood(), 0, .5f)),
        Shift = new("clack", 4, -22, (p, _) => Clack(p)),
        Perfect = new("perfect", 3, -19, (p, _) =>
        {
            var clack = Clack(p);
            var bell = Hit(1, new(2349, 200, 1), new(2351.6f, 200, .5f), new(4699, 100, .3f), new(7040, 50, .1f));
            return clack.Add(bell, .012f, 1.5f * clack.Peak / bell.Peak);
        }),
        Early = new("early", 3, -23, (p, _) => Clack(.78f * p).Low(1700)),
        OverRev = new("over-rev", 3, -21, (p, random) => Grind(p, random)),
        Win = new("win", 1, -17, (_, random) =>
        {
            var buffer = new SampleBuffer();
            float[] notes = [D3, D4, A4, D5, FSharp5];
            for (var i = 0; i < notes.Length; i++) buffer.Add(Pluck(notes[i], 3.2f, 3000, ref random.Noise), .055f * i);
            return InterfaceCues.Thump(buffer, .8f, Glide(110, 49, .05f, .2f));
        }),
        Lose = new("lose", 1, -23, (_, random) => InterfaceCues.Thump(
            Pluck(D4, 1.7f, 900, ref random.Noise).Add(Pluck(A3, 1.7f, 900, ref random.Noise), .24f), .7f, Glide(80, 45, .05f, .16f)));

    /// <summary>A shift lever that falls into its gate.</summary>
    internal static SampleBuffer Clack(float pitch) =>
        Hit(pitch, new(430, 16, 1), new(1260, 12, .8f), new(2710, 8, .6f), new(4350, 5, .35f), new(145, 30, .7f)).Repeat(.021f, .45f);

    private static SampleBuffer Wood() =>
        Hit(1, new(587.3f, 40, 1), new(1410, 18, .45f), new(2350, 8, .18f), new(146.8f, 50, .35f)).FadeIn(.0015f);

    private static SampleBuffer Horn() => new SampleBuffer(.95f, t =>
    {
        float Tone(float harmonic) => MathF.Sin(MathF.Tau * 880 * harmonic * t);
        var tones = Tone(1) + .45f * MathF.Exp(-t / .3f) * Tone(2) + .22f * MathF.Exp(-t / .15f) * Tone(3) + .35f * Tone(.5f);
        return tones * (.45f * MathF.Exp(-t / .1f) + .55f * PistonEngine.Smooth(.9f, .35f, t));
    }).FadeIn(.002f);

    /// <summary>Gear teeth that miss each other.</summary>
    private static SampleBuffer Grind(float pitch, VariantRandom random)
    {
        var buffer = Clack(.85f * pitch);
        var strength = buffer.Peak;
        var at = .03f;
        for (var i = 0; i < 11; i++)
        {
            var tooth = Hit(1 + .2f * random.Next(), new(1500, 7, 1), new(3100, 4, .7f), new(610, 8, .6f));
            buffer.Add(tooth, at, strength / tooth.Peak);
            strength *= .86f;
            at += random.Noise.Between(.016f, .028f);
        }
        return buffer;
    }
}
