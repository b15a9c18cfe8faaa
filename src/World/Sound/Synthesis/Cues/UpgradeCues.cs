using Vantra.Audio;
using static QVX.Sound.Synthesis.Strike;

namespace QVX.Sound.Synthesis;

/// <summary>One sound for each kind of upgrade.</summary>
public static class UpgradeCues
{
    public static readonly ClipSet
        Engine = new("upgrade engine", 3, -25, (p, _) => Ratchet(p)),
        Drivetrain = new("upgrade drivetrain", 3, -25, (p, _) => Gears(p)),
        Tyres = new("upgrade tyres", 3, -25, (p, random) => AirWrench(p, random)),
        Weight = new("upgrade weight", 3, -26, (p, _) =>
            Hit(p, new(310, 35, 1), new(742, 28, .7f), new(1190, 18, .4f)).Add(Hit(p, new(395, 30, .75f), new(905, 22, .45f)), .14f)),
        Nitro = new("upgrade nitro", 3, -25, (p, random) =>
        {
            var valve = InterfaceCues.Relay(.8f * p);
            var filter = new Resonator(6800, .8f);
            return valve.Add(new(1, t =>
            {
                filter.Tune(6800 - 1350 * Math.Min(1, t / .4f), .8f);
                return filter.Band(random.Next()) * MathF.Exp(-t / .13f);
            }), .02f, valve.Peak);
        });

    private static SampleBuffer Ratchet(float pitch)
    {
        var buffer = new SampleBuffer();
        for (var i = 0; i < 5; i++)
            buffer.Add(Hit(pitch, new(2900, 4, 1), new(4600, 3, .6f), new(900, 6, .5f)), .048f * i, .5f + .1f * i);
        return buffer.Add(Hit(pitch, new(420, 50, 1), new(1130, 40, .6f), new(2270, 25, .35f)), .27f);
    }

    private static SampleBuffer Gears(float pitch)
    {
        var buffer = new SampleBuffer();
        for (var i = 0; i < 3; i++)
            buffer.Add(Hit(pitch * (1 + .07f * i), new(640, 20, 1), new(1510, 12, .6f), new(3300, 6, .3f)), .075f * i, .7f);
        return buffer.Add(Hit(pitch, new(190, 60, 1), new(530, 45, .7f), new(1210, 20, .3f)), .24f);
    }

    private static SampleBuffer AirWrench(float pitch, VariantRandom random)
    {
        const float Seconds = .3f;
        var filter = new Resonator(1500, 2.2f);
        var wrench = new SampleBuffer(Seconds, t =>
        {
            filter.Tune(pitch * (1500 + 900 * t / Seconds), 2.2f);
            return filter.Band(random.Next()) * (.6f + .4f * MathF.Sin(MathF.Tau * 38 * t));
        }).FadeIn(.01f).FadeOut(.02f);
        return wrench.Add(Glide(170, 78, .03f, .05f), Seconds, wrench.Peak);
    }
}
