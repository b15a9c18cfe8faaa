using Vantra.Audio;

namespace QVX.Sound.Synthesis;

/// <summary>
/// The ambience of each location: a loop of 16 s in which nothing stands out. Generated on another thread when a location is first
/// entered.
/// </summary>
public static class Ambience
{
    private const float LoopSeconds = 16;

    public static readonly Lazy<Task<Clip>>
        City = Later("city", -36, random => (Weather.City(random), Weather.City(random))),
        Garage = Later("garage", -36, random => (Weather.Garage(random), Weather.Garage(random))),
        Dealer = Later("dealer", -38, random => (Weather.Dealer(random), Weather.Dealer(random))),
        Strip = Later("strip", -33, random =>
        {
            var (left, right) = Voices.Crowd(random);
            // The crowd is as strong as the traffic behind it.
            var gain = .035f / MathF.Max(left.Peak, .001f);
            return (Weather.Traffic(random).Add(left, 0, gain), Weather.Traffic(random).Add(right, 0, gain));
        });

    public static readonly ClipSet
        Loudspeaker = new("loudspeaker", 3, -34, (_, random) => Voices.Announce(random)),
        Generator = new("generator", 1, -38, static (_, random) => Weather.Generator(random)),
        Cheer = new("cheer", 2, -26, (_, random) => Voices.Cheer(random));

    private static Lazy<Task<Clip>> Later(
        string name, float loudness, Func<VariantRandom, (SampleBuffer Left, SampleBuffer Right)> make) => new(() => Task.Run(() =>
    {
        var (left, right) = make(new(SoundEvents.IdOf(name), 0));
        return new Clip(name, Level(left), Level(right));

        float[] Level(SampleBuffer side)
        {
            var samples = side.Loop(LoopSeconds).Samples;
            var gain = MathF.Pow(10, (loudness - Loudness.Of(samples)) / 20);
            foreach (ref var sample in samples.AsSpan()) sample *= gain;
            return samples;
        }
    }));
}
