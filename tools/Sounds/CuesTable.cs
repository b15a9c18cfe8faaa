/*
 * Prints one row per sound effect, in columns that line up with the header. Print finds the sounds
 * by reflection, measures the first clip of each on its left channel, and hands the formatted
 * values to Row.
 */
using System.Globalization;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace Sounds;

/// <summary>Compares all short sounds: their loudness, also on speakers without bass, and their length.</summary>
internal static class CuesTable
{
    private const int NameWidth = 20, Width = 13;

    private static readonly Type[] Families = [typeof(InterfaceCues), typeof(UpgradeCues), typeof(RaceCues), typeof(CarCues), typeof(Ambience)];

    public static void Print()
    {
        Row("", ["LUFS", "small speaker", "peak", "seconds", "centre, Hz"]);
        // A new public static ClipSet in one of these classes gets its row without a change here;
        // OfType drops fields of other types.
        foreach (var set in Families.SelectMany(family => family.GetFields()).Select(field => field.GetValue(null)).OfType<ClipSet>())
        {
            var samples = set.Clips[0].Left;
            // The silence in front keeps the window function from fading out the attack, and the
            // zeros behind fill the window however short the clip is.
            var spectrum = new Spectrum([.. new float[Mixer.SampleRate / 2], .. samples, .. new float[131072]], 0, 131072);
            Row(set.Name, new[]
            {
                Loudness.OfLoudestMoment(samples), Loudness.OfLoudestMoment(Loudness.WithoutBass(samples)), samples.Max(Math.Abs),
                samples.Length / (double)Mixer.SampleRate, spectrum.Centroid(40, 16000),
            }.Select(value => value.ToString(Math.Abs(value) < 10 ? "0.00" : Math.Abs(value) < 100 ? "0.0" : "0", CultureInfo.InvariantCulture)));
        }
    }

    private static void Row(string name, IEnumerable<string> values) =>
        Console.WriteLine(name.PadRight(NameWidth) + string.Concat(values.Select(value => value.PadLeft(Width + 2))));
}
