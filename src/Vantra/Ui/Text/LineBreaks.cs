namespace Vantra.Ui;

/// <summary>Where a line may end: at spaces and hyphens, and in Chinese and Japanese between any two characters.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．,.!?:;！？：；）)」』】〉》’”％%…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    private const string NeverLast = "（(「『【〈《‘“";
    private const string PhraseEnds = "、。！？：；）」』】";

    /// <summary>French has a space before these, but no line may begin with them either.</summary>
    private const string NeverFirstAfterBlank = "?!:;%»";

    public static bool Allowed(string text, int before)
    {
        if (before <= 0 || before >= text.Length) return false;
        char last = text[before - 1], next = text[before];
        if (next == ' ') return false;
        if (last == ' ') return !NeverFirstAfterBlank.Contains(next);
        if (last == '-') return char.IsLetter(next);
        return (IsChineseOrJapanese(last) || IsChineseOrJapanese(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(last) &&
               !char.IsLowSurrogate(next);
    }

    /// <summary>Whether a text is Japanese and not Chinese, which has no kana.</summary>
    public static bool IsJapanese(string text) => text.AsSpan().ContainsAnyInRange('\u3041', '\u30FF');

    /// <summary>
    /// Whether a Japanese phrase begins there: after a punctuation mark, or where kanji, katakana or digits follow hiragana.
    /// The polite prefixes o and go belong to the kanji after them.
    /// </summary>
    public static bool BeginsPhrase(string text, int at)
    {
        char last = text[at - 1], next = text[at];
        if (last == ' ' || PhraseEnds.Contains(last)) return true;
        if (next is 'お' or 'ご') return at + 1 < text.Length && IsKanji(text[at + 1]);
        return IsHiragana(last) && last is not ('お' or 'ご') && !IsHiragana(next);
    }

    private static bool IsHiragana(char character) => character is >= '\u3041' and <= '\u309F';
    private static bool IsKanji(char character) => character is >= '\u4E00' and < '\uA000';

    /// <summary>Chinese characters, kana and their punctuation. Korean does not count, since it has spaces.</summary>
    private static bool IsChineseOrJapanese(char character) => character is >= '\u2E80' and < '\uAC00' or >= '\uF900' and < '\uFB00'
        or >= '\uFF00' and < '\uFFE0' || char.IsSurrogate(character);
}
