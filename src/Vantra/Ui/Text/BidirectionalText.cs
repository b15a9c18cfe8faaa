using System.Text;

namespace Vantra.Ui;

/// <summary>
/// Arranges Hebrew, Arabic and similar scripts, which run from right to left. Each paragraph runs in the direction of its
/// first letter. Each character has a level: 0 for left to right, 1 for right to left, and 2 for a number or another
/// script within the latter, which run from left to right again.
/// </summary>
internal static class BidirectionalText
{
    private const byte Left = 0, Right = 1, Embedded = 2, Undecided = 3;

    /// <summary>An invisible character that counts as a letter which runs from left to right.</summary>
    public const char LeftMark = '\u200E';

    private const char RightMark = '\u200F';

    /// <summary>
    /// Whether a text may have right-to-left characters; nearly all have none. Presentation forms of the letters, and
    /// surrogates of rarer ones, have high code points.
    /// </summary>
    public static bool MayNeedOrder(string text) =>
        text.AsSpan().ContainsAnyInRange('\u0590', '\u08FF') || text.AsSpan().ContainsAnyInRange('\uD802', '\uFEFE');

    /// <summary>Returns the level of each character; null for texts without right-to-left characters.</summary>
    public static byte[]? LevelsOf(string text)
    {
        if (!MayNeedOrder(text)) return null;
        var levels = new byte[text.Length];
        foreach (var paragraph in text.AsSpan().Split('\n')) Decide(text.AsSpan(paragraph), levels.AsSpan(paragraph));
        return levels;
    }

    /// <summary>Reorders the glyphs of a line from the text's order to that from left to right.</summary>
    public static void Arrange(Span<Glyph> line, byte[] levels)
    {
        for (var level = Embedded; level > Left; level--)
        {
            for (int start = 0, end; start < line.Length; start = end + 1)
            {
                for (end = start; end < line.Length && levels[line[end].Character] >= level;) end++;
                line[start..end].Reverse();
            }
        }
    }

    private static void Decide(ReadOnlySpan<char> text, Span<byte> levels)
    {
        var side = SideOf(text);
        DecideLettersAndNumbers(text, levels, side);
        for (var i = 0; i < text.Length; i++)
            if (levels[i] == Undecided && "([{".IndexOf(text[i]) is >= 0 and var kind) DecideBrackets(text, levels, side, i, ")]}"[kind]);

        // Punctuation and spaces between two parts that run in the same direction run as they do, others as the paragraph.
        for (int start = 0, end; start < levels.Length; start = end + 1)
        {
            for (end = start; end < levels.Length && levels[end] == Undecided;) end++;
            var isAfterLeft = (start > 0 ? levels[start - 1] : side) == Left;
            var isBeforeLeft = (end < levels.Length ? levels[end] : side) == Left;
            levels[start..end].Fill(isAfterLeft != isBeforeLeft ? side : isAfterLeft ? Left : Right);
        }
        if (side == Right) levels.Replace(Left, Embedded);
    }

    /// <summary>Returns the direction of a paragraph: that of its first letter.</summary>
    private static byte SideOf(ReadOnlySpan<char> text)
    {
        foreach (var rune in text.EnumerateRunes())
            if (Rune.IsLetter(rune) || rune.Value is LeftMark or RightMark) return IsFromRight(rune.Value) ? Right : Left;
        return Left;
    }

    private static void DecideLettersAndNumbers(ReadOnlySpan<char> text, Span<byte> levels, byte begin)
    {
        var (side, isArabic, isInNumber) = (begin, false, false);
        for (int i = 0, length; i < text.Length; i += length)
        {
            Rune.DecodeFromUtf16(text[i..], out var rune, out length);
            var before = i > 0 ? levels[i - 1] : begin;
            var level = Undecided;
            if (ShapedText.IsMark(rune) && rune.Value is not (LeftMark or RightMark)) level = before;
            else if (Rune.IsDigit(rune)) (level, isInNumber) = (side == Right || rune.Value is >= 0x660 and < 0x66A ? Embedded : Left, true);
            else if (IsPartOfNumber(text[i], isInNumber, i + 1 < text.Length && char.IsDigit(text[i + 1]), isArabic)) level = side == Right ? Embedded : Left;
            else
            {
                isInNumber = false;
                if (IsFromRight(rune.Value)) (level, side, isArabic) = (Right, Right, rune.Value is >= 0x600 and < 0x900 or >= 0xFB50);
                else if (Rune.IsLetter(rune) || rune.Value == LeftMark) (level, side, isArabic) = (Left, Left, false);
            }
            levels.Slice(i, length).Fill(level);
        }
    }

    private static bool IsPartOfNumber(char sign, bool isAfter, bool isBefore, bool isArabic) => sign switch
    {
        '.' or ',' or ':' or '/' => isAfter && isBefore,
        '+' or '-' => isAfter && isBefore && !isArabic,
        '%' or '#' or '$' or '€' or '₪' => (isAfter || isBefore) && !isArabic,
        _ => false,
    };

    /// <summary>Gives a pair of brackets the paragraph's direction, unless both their content and the text before them run the other way.</summary>
    private static void DecideBrackets(ReadOnlySpan<char> text, Span<byte> levels, byte side, int open, char closing)
    {
        var depth = 0;
        for (var i = open; i < text.Length; i++)
        {
            if (text[i] == text[open]) depth++;
            if (text[i] != closing || --depth > 0) continue;
            var held = levels[open..i];
            var (hasLeft, hasRight) = (held.Contains(Left), held.ContainsAny(Right, Embedded));
            if (!hasLeft && !hasRight) return;
            if (side == Left ? !hasLeft : !hasRight) side = levels[..open].TrimEnd(Undecided) is [.., var before] ? before == Left ? Left : Right : side;
            levels[open] = levels[i] = side;
            return;
        }
    }

    private static bool IsFromRight(int codepoint) => codepoint
        is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFEFF or >= 0x10800 and < 0x11000 or >= 0x1E800 and < 0x1F000 or RightMark;
}
