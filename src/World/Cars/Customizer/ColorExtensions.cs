using Vantra;

namespace Q2Z.Extensions;

/// <summary>Colours as players' cars store them: "#RRGGBBAA".</summary>
public static class ColorExtensions
{
    public static string ToHexString(this Color color) => color.ToHex();

    /// <summary>Null for anything else.</summary>
    public static Color? ToColor(this string? text) => TryParseColor(text, out var color) ? color : null;

    /// <param name="color">Black for anything else.</param>
    public static bool TryParseColor(string? text, out Color color)
    {
        if (text is ['#', ..] && Color.TryParse(text, out color)) return true;
        color = Color.Black;
        return false;
    }
}
