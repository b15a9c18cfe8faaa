using Vantra;

namespace Q2Z.Extensions;

/// <summary>Converts colours to and from the form in which players' cars store them: "#RRGGBBAA".</summary>
public static class ColorExtensions
{
    public static string ToHexString(this Color color) => color.ToHex();

    /// <summary>Returns the colour, or null if the text is not one.</summary>
    public static Color? ToColor(this string? text) => TryParseColor(text, out var color) ? color : null;

    /// <param name="color">Black if the text is not a colour.</param>
    public static bool TryParseColor(string? text, out Color color)
    {
        if (text is ['#', ..] && Color.TryParse(text, out color)) return true;
        color = Color.Black;
        return false;
    }
}
