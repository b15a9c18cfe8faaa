using Vantra.Audio;
using static QVX.Sound.Synthesis.Strike;

namespace QVX.Sound.Synthesis;

/// <summary>Sounds of the menus: relays, rubber and air. Every tone is a D, an A or an E, which fit all of the music.</summary>
public static class InterfaceCues
{
    private static readonly float[] Steps = [.. new[] { 0, 2, 4, 6, 8 }.Select(step => MathF.Pow(2, step / 12f))];

    public static readonly ClipSet
        Click = new("click", 4, -28, (p, _) => Relay(p)),
        // Most of the thump is lost on small loudspeakers, where the knock takes its place.
        Main = new("main", 4, -23, (p, _) => Thump(Relay(.94f * p).Add(Hit(p, new(294, 34, 1.2f), new(587, 18, .8f))), .7f, Glide(165, 56, .022f, .05f))),
        Back = new("back", 3, -29, (p, _) => Relay(.97f * p).Backwards().FadeIn(.03f)),
        Refused = new("refused", 3, -25, (p, _) => Rubber(p).Add(Rubber(.94f * p), .105f, .75f)),
        Message = new("message", 3, -27, (p, _) =>
            Hit(1, new(1318.5f, 420, 1), new(1320.6f, 400, .6f), new(3059, 200, .35f), new(5604, 90, .16f), new(8742, 50, .07f))),
        Coin = new("coin", Steps.Length, -33, (_, random) =>
            Hit(Steps[random.Variant], new(2640, 35, 1), new(4180, 24, .7f), new(5470, 16, .5f), new(7350, 9, .3f))),
        Reward = new("reward", 3, -23, (_, random) => Bell(293.66f, 1.5f, random)
            .Add(Bell(440, 1.3f, random), .115f).Add(Bell(659.26f, 1.1f, random), .23f)),
        Show = new("show", 3, -38, (p, random) => Air(380 * p, 1080 * p, .26f, isRising: true, random)),
        Close = new("close", 3, -40, (p, random) => Air(950 * p, 400 * p, .15f, isRising: false, random));

    /// <summary>The click of a small relay; the music uses it as well.</summary>
    public static SampleBuffer Relay(float pitch) =>
        Hit(pitch, new(1180, 4.5f, 1), new(2350, 2.8f, .5f), new(3720, 1.6f, .25f), new(395, 12, .55f)).Repeat(.0047f, .42f).Low(4200);

    /// <summary>Adds a thump to a sound, at a multiple of the sound's peak.</summary>
    internal static SampleBuffer Thump(SampleBuffer buffer, float strength, SampleBuffer thump) => buffer.Add(thump, 0, strength * buffer.Peak / thump.Peak);

    private static SampleBuffer Rubber(float pitch) => Hit(pitch, new(112, 40, .8f), new(236, 34, 1), new(410, 18, .7f)).FadeIn(.002f);

    private static SampleBuffer Bell(float hertz, float seconds, VariantRandom random) =>
        Pluck(hertz, seconds, 2300, ref random.Noise).Add(Hit(1, new Partial(2 * hertz, 300, .08f)));

    private static SampleBuffer Air(float from, float to, float seconds, bool isRising, VariantRandom random)
    {
        var filter = new Resonator(from, 1.2f);
        return new(seconds, t =>
        {
            var share = t / seconds;
            filter.Tune(from + (to - from) * share, 1.2f);
            var swell = isRising ? MathF.Sin(MathF.PI * share) : 1 - share;
            return filter.Band(random.Next()) * swell * swell;
        });
    }
}
