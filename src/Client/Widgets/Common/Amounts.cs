using System.Globalization;

namespace QVX.UI;

/// <summary>Formats numbers for the interface.</summary>
public static class Amounts
{
    /// <summary>The thousands separator. Where a language uses a space, a non-breaking one that the fonts contain.</summary>
    private static string GroupSeparator => CultureInfo.CurrentCulture.NumberFormat.NumberGroupSeparator is ("," or ".") and var mark ? mark : "\u00A0";

    /// <summary>The per cent sign to append to a number, after a space where the language uses one. The invariant culture counts as English.</summary>
    public static string PercentSign => CultureInfo.CurrentCulture.NumberFormat is { PercentPositivePattern: 0, NumberDecimalSeparator: "," } ? "\u00A0%" : "%";

    /// <summary>Adds thousands separators to a plain number: 48250 becomes 48,250 in English and 48.250 in German.</summary>
    public static string GroupThousands(string number)
    {
        var end = number.AsSpan().IndexOfAnyExceptInRange('0', '9');
        if (end < 0) end = number.Length;
        for (var i = end - 3; i > 0; i -= 3) number = number.Insert(i, GroupSeparator);
        return number;
    }

    /// <summary>Formats an amount without trailing zeros: 385,000 instead of 385,000.0.</summary>
    public static string Format(decimal amount) => GroupThousands(amount.ToString("0.####", CultureInfo.CurrentCulture));
    public static string Format(int amount) => GroupThousands(amount.ToString(CultureInfo.InvariantCulture));

    /// <summary>Formats 2.5 as 2.5% in English and 2,5 % in German.</summary>
    public static string FormatPercent(float percent) => percent.ToString("0.#", CultureInfo.CurrentCulture) + PercentSign;
}
