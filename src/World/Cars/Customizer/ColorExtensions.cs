using Vantra;

namespace Q2Z.Extensions;

/// <summary>Colours as players' cars store them: "#RRGGBBAA".</summary>
public static class ColorExtensions
{
    public static string ToHexString(this Color color) => color.ToHex();

    /// <summary>Null for anything else.</summary>
    public static Color? ToColor(this string? text) => TryParseColor(text, out var color) ? color : null;

    public static bool TryParseColor(string? text, out Color color)
    {
        color = Color.Black;
        return text is ['#', ..] && Color.TryParse(text, out color);
    }
}
