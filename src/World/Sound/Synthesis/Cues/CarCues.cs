using Vantra.Audio;
using static QVX.Sound.Synthesis.Strike;

namespace QVX.Sound.Synthesis;

/// <summary>Short sounds of a car; its continuous sounds are separate signals.</summary>
public static class CarCues
{
    public static readonly ClipSet
        Gear = new("gear", 4, -22, (p, _) =>
        {
            // Out of one gear, into the next.
            var gate = RaceCues.Clack(.8f * p).Add(Hit(p, new(290, 40, 1.6f), new(640, 22, .8f)));
            return new SampleBuffer().Add(RaceCues.Clack(.6f * p), 0, .8f).Add(InterfaceCues.Thump(gate, 1.2f, Glide(120, 47, .025f, .07f)), .07f);
        }),
        BlowOff = new("blow-off", 4, -20, (_, random) =>
        {
            Resonator low = new(4500, 1.4f), high = new(8300, 1);
            var beat = 0f;
            return new(1.1f, t =>
            {
                low.Tune(3600 * MathF.Exp(-t / .22f) + 900, 1.4f);
                high.Tune(6800 * MathF.Exp(-t / .3f) + 1500, 1);
                beat += (31 - 14 * Math.Min(1, t / .5f)) / Mixer.SampleRate;
                var flutter = 1 - .8f * (.5f - .5f * MathF.Cos(MathF.Tau * beat));
                return (1.6f * low.Band(random.Next()) + .7f * high.Band(random.Next())) * MathF.Exp(-t / .15f) * flutter;
            });
        }),
        NitroValve = new("nitro valve", 3, -22, (p, _) => RaceCues.Clack(1.4f * p)),
        NitroStop = new("nitro stop", 3, -19, (p, random) =>
        {
            var valve = RaceCues.Clack(1.25f * p);
            var filter = new Resonator(5900, .9f);
            return new SampleBuffer().Add(valve, 0, .5f / valve.Peak).Add(new(.9f, t =>
            {
                filter.Tune(5200 * MathF.Exp(-t / .2f) + 700, .9f);
                return filter.Band(random.Next()) * MathF.Exp(-t / .12f);
            }));
        }),
        TyreEnd = new("tyre end", 3, -23, (_, random) => LastSkid((uint)random.Noise.Below(9999)));

    private static SampleBuffer LastSkid(uint seed)
    {
        const float Seconds = .4f;
        var tyre = new TyreNoise(seed);
        var buffer = new SampleBuffer(Seconds + .1f);
        Span<float> unused = stackalloc float[Mixer.BlockLength];
        for (var i = 0; i + Mixer.BlockLength <= buffer.Samples.Length; i += Mixer.BlockLength)
        {
            var share = Math.Min(1, (float)i / Mixer.SampleRate / Seconds);
            tyre.Set(SoundParameters.Skid, .8f * (1 - share));
            tyre.Set(SoundParameters.Speed, 60 - 20 * share);
            tyre.Render(buffer.Samples.AsSpan(i, Mixer.BlockLength), unused);
        }
        return buffer;
    }
}
