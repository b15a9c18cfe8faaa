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
    public void EveryCueBeginsAndEndsInSilenceAndStaysBelowFullScale()
    {
        Assert.True(Sets.Length > 25);
        foreach (var clip in Sets.SelectMany(set => set.Clips))
        {
            Assert.True(Math.Abs(clip.Left[0]) < .01f && Math.Abs(clip.Left[^1]) < .01f, clip.Name);
            Assert.InRange(clip.Left.Max(Math.Abs), .01, .8);
        }
    }

    /// <summary>A laptop gives no bass: a sound that is mostly thump would be the weakest of all there.</summary>
    [Fact]
    public void AMainButtonIsHeardAsWellAsAnyOther()
    {
        Assert.True(OnALaptop(InterfaceCues.Main) > OnALaptop(InterfaceCues.Click));
        Assert.True(OnALaptop(InterfaceCues.Refused) > OnALaptop(InterfaceCues.Click) - 1);

        static float OnALaptop(ClipSet set) => set.Clips.Min(clip => Loudness.OfLoudestMoment(Loudness.WithoutBass(clip.Left)));
    }

    [Fact]
    public void AnAmbienceRunsOnOverItsSeam()
    {
        var loop = Ambience.Garage.Value.Result;
        var steps = loop.Left.Zip(loop.Left.Skip(1), (a, b) => Math.Abs(a - b)).Order().ToArray();

        Assert.InRange(Math.Abs(loop.Left[0] - loop.Left[^1]), 0, steps[(int)(.95 * steps.Length)]);
        Assert.Equal(-36, Loudness.Of(loop.Left), .5);
    }

    [Fact]
    public void MusicGoesOnWithoutRepeatingItself()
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
}
