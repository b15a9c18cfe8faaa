using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>The air of each place: a loop of 16 s in which nothing stands out. Made on another thread when a place is first entered.</summary>
public static class Ambience
{
    private const float LoopSeconds = 16;

    public static readonly Lazy<Task<Clip>>
        City = Later("city", -36, luck => (Weather.City(luck), Weather.City(luck))),
        Garage = Later("garage", -36, luck => (Weather.Garage(luck), Weather.Garage(luck))),
        Dealer = Later("dealer", -38, luck => (Weather.Dealer(luck), Weather.Dealer(luck))),
        Strip = Later("strip", -33, luck =>
        {
            var (left, right) = Murmur.Crowd(luck);
            // The crowd is as strong as the traffic behind it.
            var gain = .035f / MathF.Max(left.Peak, .001f);
            return (Weather.Traffic(luck).Add(left, 0, gain), Weather.Traffic(luck).Add(right, 0, gain));
        });

    public static readonly ClipSet
        Loudspeaker = new("loudspeaker", 3, -34, (_, luck) => Murmur.Announce(luck)),
        Generator = new("generator", 1, -38, static (_, luck) => Weather.Generator(luck)),
        Cheer = new("cheer", 2, -26, (_, luck) => Murmur.Cheer(luck));

    private static Lazy<Task<Clip>> Later(string name, float loudness, Func<Luck, (Take Left, Take Right)> make) => new(() => Task.Run(() =>
    {
        var (left, right) = make(new(SoundEvents.IdOf(name), 0));
        return new Clip(name, Level(left), Level(right));

        float[] Level(Take side)
        {
            var samples = side.Loop(LoopSeconds).Samples;
            var gain = MathF.Pow(10, (loudness - Loudness.Of(samples)) / 20);
            foreach (ref var sample in samples.AsSpan()) sample *= gain;
            return samples;
        }
    }));
}
