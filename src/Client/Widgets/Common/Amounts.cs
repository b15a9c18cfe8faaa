using System.Globalization;

namespace QVX.UI;

/// <summary>Numbers as the interface writes them.</summary>
public static class Amounts
{
    /// <summary>Where a language parts thousands by a blank, one at which no line breaks, and of a width that the fonts have.</summary>
    private static string Parting => CultureInfo.CurrentCulture.NumberFormat.NumberGroupSeparator is ("," or ".") and var mark ? mark : "\u00A0";

    /// <summary>Behind a number. Some languages put a blank before it, and so does the culture of none, which reads as English.</summary>
    public static string PercentSign => CultureInfo.CurrentCulture.NumberFormat is { PercentPositivePattern: 0, NumberDecimalSeparator: "," } ? "\u00A0%" : "%";

    /// <summary>Parts the thousands of a plain number: 48250 is 48,250 in English and 48.250 in German.</summary>
    public static string PartThousands(string number)
    {
        var end = number.AsSpan().IndexOfAnyExceptInRange('0', '9');
        if (end < 0) end = number.Length;
        for (var i = end - 3; i > 0; i -= 3) number = number.Insert(i, Parting);
        return number;
    }

    /// <summary>A sum may carry zeros behind its point: nobody has 385,000.0 coins.</summary>
    public static string Write(decimal amount) => PartThousands(amount.ToString("0.####", CultureInfo.CurrentCulture));
    public static string Write(int amount) => PartThousands(amount.ToString(CultureInfo.InvariantCulture));

    /// <summary>2.5 is 2.5% in English and 2,5 % in German.</summary>
    public static string WritePercent(float percent) => percent.ToString("0.#", CultureInfo.CurrentCulture) + PercentSign;
}
