using QVX.Sound;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Tests.Audio;

public class CueTests
{
    private static readonly ClipSet[] Sets =
    [
        .. new[] { typeof(InterfaceCues), typeof(UpgradeCues), typeof(RaceCues), typeof(CarCues), typeof(Ambience) }
            .SelectMany(type => type.GetFields()).Select(field => field.GetValue(null)).OfType<ClipSet>(),
    ];

    [Fact]
    public void EverySoundStartsAndEndsInSilenceAndStaysBelowFullScale()
    {
        Assert.True(Sets.Length > 25);
        foreach (var clip in Sets.SelectMany(set => set.Clips))
        {
            Assert.True(Math.Abs(clip.Left[0]) < .01f && Math.Abs(clip.Left[^1]) < .01f, clip.Name);
            Assert.InRange(clip.Left.Max(Math.Abs), .01, .8);
        }
    }

    /// <summary>Laptop speakers have no bass: a sound that mostly consists of it would be the quietest of all there.</summary>
    [Fact]
    public void TheMainButtonIsAsAudibleAsTheOthers()
    {
        Assert.True(OnALaptop(InterfaceCues.Main) > OnALaptop(InterfaceCues.Click));
        Assert.True(OnALaptop(InterfaceCues.Refused) > OnALaptop(InterfaceCues.Click) - 1);

        static float OnALaptop(ClipSet set) => set.Clips.Min(clip => Loudness.OfLoudestMoment(Loudness.WithoutBass(clip.Left)));
    }

    [Fact]
    public void AnAmbienceLoopsWithoutAnAudibleSeam()
    {
        var loop = Ambience.Garage.Value.Result;
        var steps = loop.Left.Zip(loop.Left.Skip(1), (a, b) => Math.Abs(a - b)).Order().ToArray();

        Assert.InRange(Math.Abs(loop.Left[0] - loop.Left[^1]), 0, steps[(int)(.95 * steps.Length)]);
        Assert.Equal(-36, Loudness.Of(loop.Left), .5);
    }

    [Fact]
    public void MusicContinuesWithoutRepeatingItself()
    {
        var composer = new MenuMusic();
        var hashes = new List<float>();
        for (var i = 0; i < 12; i++)
        {
            var bars = composer.CreateBars();
            composer.Write(bars);
            hashes.Add(bars.HarmonyLeft.Sum(Math.Abs));
            Assert.InRange(bars.HarmonyLeft.Max(Math.Abs), .05, 1.5);
        }
        Assert.All(hashes.Zip(hashes.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    /// <summary>Players hear it about 500 times in a career. The first bars of ten races must already differ, apart from the drums.</summary>
    [Fact]
    public void EachRaceStartsWithDifferentMusic()
    {
        var openings = new LineMusicFactory();
        var beginnings = Enumerable.Range(0, 10).Select(_ => Write(openings.Next(seed: 13))).ToArray();

        var alike = from i in Enumerable.Range(0, 10) from j in Enumerable.Range(i + 1, 9 - i) select Correlate(beginnings[i], beginnings[j]);
        Assert.InRange(alike.Max(), -1, .9);

        static float[] Write(LineMusic music) => [.. Enumerable.Range(0, 3).SelectMany(_ =>
        {
            var bars = music.CreateBars();
            music.Write(bars);
            return bars.HarmonyLeft;
        })];

        static double Correlate(float[] a, float[] b) => Dot(a, b) / Math.Sqrt(Dot(a, a) * Dot(b, b));
        static double Dot(float[] a, float[] b) => a.Zip(b, (x, y) => (double)x * y).Sum();
    }
}
