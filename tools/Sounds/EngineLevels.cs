using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace Sounds;

/// <summary>
/// Makes an engine as loud as all others after its settings were changed, and writes the gains into its file. Resonances then colour
/// the sound without making its volume jump.
/// </summary>
internal static class EngineLevels
{
    private const float Idle = -28.5f, Overrun = -28, OverrunRevs = .7f;

    /// <summary>Target loudness in LUFS under full load, at the speeds of <see cref="EngineTone.Levels"/>.</summary>
    private static readonly float[] Full = [-19.5f, -18.8f, -17.8f, -16.6f, -15.7f, -15, -14.6f];

    public static void Set(string path)
    {
        var text = File.ReadAllText(path);
        var tone = JsonConvert.DeserializeObject<EngineTone>(text)!;
        if (tone.IsElectric) return;
        (tone.Gain, tone.Levels) = (1, [.. Full.Select(_ => 1f)]);
        var levels = Full.Select((wanted, i) => Factor(wanted, EngineMeasures.Render(tone, Math.Min(.98f, EngineTone.FirstLevel + EngineTone.LevelStep * i)))).ToArray();
        tone.Gain = MathF.Round(levels[^2], 2);
        tone.Levels = [.. levels.Select(level => MathF.Round(level / tone.Gain, 2))];
        // Both pass through distortion on their way out, so the gains are found by iteration.
        for (var i = 0; i < 8; i++)
        {
            tone.IdleGain *= Factor(Idle, EngineMeasures.Render(tone, tone.Idle / tone.Limit, load: 0, boost: 0));
            tone.Overrun *= Factor(Overrun, EngineMeasures.Render(tone, OverrunRevs, load: 0, boost: 0));
        }
        text = Write(text, "Gain", Short(tone.Gain));
        text = Write(text, "IdleGain", Short(tone.IdleGain));
        text = Write(text, "Overrun", Short(tone.Overrun));
        text = Write(text, "Levels", $"[{string.Join(", ", tone.Levels.Select(Short))}]");
        File.WriteAllText(path, text);
    }

    private static float Factor(float wanted, float[] samples) => MathF.Pow(10, (wanted - Loudness.Of(samples)) / 20);
    private static string Short(float value) => value.ToString("0.##", CultureInfo.InvariantCulture);

    /// <summary>Replaces a value in the text, and leaves the rest of the file as it was written.</summary>
    private static string Write(string text, string dial, string value) => Regex.Replace(text, $@"(""{dial}"": )(\[.*?\]|[0-9.]+)", "${1}" + value);
}
