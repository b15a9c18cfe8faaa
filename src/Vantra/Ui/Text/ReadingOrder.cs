using System.Text;

namespace Vantra.Ui;

/// <summary>
/// Arranges Hebrew, Arabic and similar scripts, which run from right to left, also within a left-to-right text.
/// Each character has a level: 0 for left to right, 1 for right to left, and 2 for a number within the latter,
/// which runs from left to right again.
/// </summary>
internal static class ReadingOrder
{
    private const byte Left = 0, Right = 1, Number = 2, Undecided = 3;

    // Invisible characters by which people set the direction of punctuation.
    private const int LeftMark = 0x200E, RightMark = 0x200F;

    /// <summary>Returns the level of each character; null for texts without right-to-left characters, which are nearly all.</summary>
    public static byte[]? LevelsOf(string text)
    {
        // Presentation forms of the letters, and surrogates of rarer ones, have high code points.
        if (!text.AsSpan().ContainsAnyInRange('\u0590', '\u08FF') && !text.AsSpan().ContainsAnyInRange('\uD802', '\uFEFE')) return null;
        var levels = new byte[text.Length];
        var side = SideOf(text);
        DecideLettersAndNumbers(text, levels, side);
        for (var i = 0; side == Left && i < text.Length; i++)
            if (levels[i] == Undecided && "([{".IndexOf(text[i]) is >= 0 and var kind) DecideBrackets(text, levels, i, ")]}"[kind]);

        // Punctuation and spaces run from right to left only between two parts that do. Before and after the text, its overall direction counts.
        for (int start = 0, end; start < levels.Length; start = end + 1)
        {
            for (end = start; end < levels.Length && levels[end] == Undecided;) end++;
            var isWithin = (start > 0 ? levels[start - 1] : side) != Left && (end < levels.Length ? levels[end] : side) != Left;
            levels.AsSpan(start, end - start).Fill(isWithin ? Right : Left);
        }
        return levels;
    }

    /// <summary>Reorders the glyphs of a line from the text's order to that from left to right.</summary>
    public static void Arrange(Span<Glyph> line, byte[] levels)
    {
        for (var level = Number; level > Left; level--)
        {
            for (int start = 0, end; start < line.Length; start = end + 1)
            {
                for (end = start; end < line.Length && levels[line[end].Character] >= level;) end++;
                line[start..end].Reverse();
            }
        }
    }

    /// <summary>
    /// Returns the overall direction of a text: right to left only if all of its letters are. So a text of the game that only
    /// begins with such a name is not.
    /// </summary>
    private static byte SideOf(string text)
    {
        var letters = text.EnumerateRunes().Where(Rune.IsLetter).Select(static letter => IsFromRight(letter.Value)).ToArray();
        return letters is not [] && !letters.Contains(false) ? Right : Left;
    }

    private static void DecideLettersAndNumbers(string text, byte[] levels, byte begin)
    {
        var (side, isArabic) = (begin, false);
        for (int i = 0, length; i < text.Length; i += length)
        {
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out length);
            var before = i > 0 ? levels[i - 1] : begin;
            var level = Undecided;
            if (ShapedText.IsMark(rune) && rune.Value is not (LeftMark or RightMark)) level = before;
            else if (Rune.IsDigit(rune)) level = side == Right || rune.Value is >= 0x660 and < 0x66A ? Number : Left;
            else if (IsFromRight(rune.Value)) (level, side, isArabic) = (Right, Right, rune.Value is >= 0x600 and < 0x900 or >= 0xFB50);
            else if (rune.Value == '\n') level = side = begin;
            else if (Rune.IsLetter(rune) || rune.Value == LeftMark) level = side = Left;
            else if (IsPartOfNumber(text[i], before == Number, i + 1 < text.Length && char.IsDigit(text[i + 1]), isArabic)) level = side == Right ? Number : Undecided;
            levels.AsSpan(i, length).Fill(level);
        }
    }

    private static bool IsPartOfNumber(char sign, bool isAfter, bool isBefore, bool isArabic) => sign switch
    {
        '.' or ',' or ':' or '/' => isAfter && isBefore,
        '+' or '-' => isAfter && isBefore && !isArabic,
        '%' or '#' or '$' or '€' or '₪' => (isAfter || isBefore) && !isArabic,
        _ => false,
    };

    /// <summary>Gives both brackets the direction of their content, but right to left only after text that runs so itself.</summary>
    private static void DecideBrackets(string text, byte[] levels, int open, char closing)
    {
        var depth = 0;
        for (var i = open; i < text.Length; i++)
        {
            if (text[i] == text[open]) depth++;
            if (text[i] != closing || --depth > 0) continue;
            var held = levels.AsSpan(open, i - open);
            if (held.Contains(Left)) levels[open] = levels[i] = Left;
            else if (held.ContainsAny(Right, Number)) levels[open] = levels[i] = levels.AsSpan(0, open).TrimEnd(Undecided) is [.., not Left] ? Right : Left;
            return;
        }
    }

    private static bool IsFromRight(int codepoint) => codepoint
        is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFEFF or >= 0x10800 and < 0x11000 or >= 0x1E800 and < 0x1F000 or RightMark;
}
