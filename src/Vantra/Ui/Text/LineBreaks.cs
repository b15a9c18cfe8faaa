namespace Vantra.Ui;

/// <summary>Where a line may end: at spaces and hyphens, in Chinese and Japanese between any two signs.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．,.!?:;！？：；）)」』】〉》’”％%…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    private const string NeverLast = "（(「『【〈《‘“";
    private const string PhraseEnds = "、。！？：；）」』】";

    /// <summary>French writes a blank before them; they stay with their word all the same.</summary>
    private const string NeverFirstAfterBlank = "?!:;%»";

    public static bool Allowed(string text, int before)
    {
        if (before <= 0 || before >= text.Length) return false;
        char last = text[before - 1], next = text[before];
        if (next == ' ') return false;
        if (last == ' ') return !NeverFirstAfterBlank.Contains(next);
        if (last == '-') return char.IsLetter(next);
        return (IsSquare(last) || IsSquare(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(last) &&
               !char.IsLowSurrogate(next);
    }

    /// <summary>Kana tell Japanese from Chinese.</summary>
    public static bool IsJapanese(string text) => text.AsSpan().ContainsAnyInRange('\u3041', '\u30FF');

    /// <summary>
    /// Whether a reader of Japanese would take a breath there: behind a mark, or where kanji, katakana or figures follow hiragana.
    /// The o and go of politeness belong to the kanji behind them.
    /// </summary>
    public static bool BeginsPhrase(string text, int at)
    {
        char last = text[at - 1], next = text[at];
        if (last == ' ' || PhraseEnds.Contains(last)) return true;
        if (next is 'お' or 'ご') return at + 1 < text.Length && IsKanji(text[at + 1]);
        return IsHiragana(last) && last is not ('お' or 'ご') && !IsHiragana(next);
    }

    private static bool IsHiragana(char sign) => sign is >= '\u3041' and <= '\u309F';
    private static bool IsKanji(char sign) => sign is >= '\u4E00' and < '\uA000';

    /// <summary>Chinese signs, kana and their marks; Korean has spaces.</summary>
    private static bool IsSquare(char sign) => sign is >= '\u2E80' and < '\uAC00' or >= '\uF900' and < '\uFB00'
        or >= '\uFF00' and < '\uFFE0' || char.IsSurrogate(sign);
}
