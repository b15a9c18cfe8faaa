namespace Vantra.Ui;

/// <summary>Where a line may end: at spaces and hyphens, in Chinese and Japanese between any two signs.</summary>
internal static class LineBreaks
{
    private const string NeverFirst = "、。，．,.!?:;！？：；）)」』】〉》’”％%…ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ";
    private const string NeverLast = "（(「『【〈《‘“";

    public static bool Allowed(string text, int before)
    {
        if (before <= 0 || before >= text.Length) return false;
        char last = text[before - 1], next = text[before];
        if (next == ' ') return false;
        if (last == ' ') return true;
        if (last == '-') return char.IsLetter(next);
        return (IsSquare(last) || IsSquare(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(last) &&
               !char.IsLowSurrogate(next);
    }

    /// <summary>Chinese signs, kana and their marks; Korean has spaces.</summary>
    private static bool IsSquare(char sign) => sign is >= '\u2E80' and < '\uAC00' or >= '\uF900' and < '\uFB00'
        or >= '\uFF00' and < '\uFFE0' || char.IsSurrogate(sign);
}
