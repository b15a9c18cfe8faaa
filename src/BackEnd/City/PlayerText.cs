using System.Globalization;

namespace QVX.BackEnd;

/// <summary>Limits the texts that players write for others.</summary>
internal static class PlayerText
{
    /// <summary>A character can consist of any number of code units; an emoji has 2 to 4, rarely more.</summary>
    private const int AverageSize = 4;

    /// <summary>Counts characters as people and the game's input fields do: an emoji is one.</summary>
    public static bool Fits(string text, int limit) => text.Length <= limit * AverageSize && new StringInfo(text).LengthInTextElements <= limit;
}
