using System.Globalization;

namespace QVX.UI;

/// <summary>Numbers as the interface writes them.</summary>
public static class Amounts
{
    private const char Parting = '\u00A0'; // a blank at which no line breaks

    /// <summary>Parts the thousands of a plain number: 48250 is 48 250.</summary>
    public static string PartThousands(string number)
    {
        var end = number.AsSpan().IndexOfAnyExceptInRange('0', '9');
        if (end < 0) end = number.Length;
        for (var i = end - 3; i > 0; i -= 3) number = number.Insert(i, Parting.ToString());
        return number;
    }

    /// <summary>A sum may carry zeros behind its point: nobody has 385 000.0 coins.</summary>
    public static string Write(decimal amount) => PartThousands(amount.ToString("0.####", CultureInfo.InvariantCulture));
    public static string Write(int amount) => PartThousands(amount.ToString(CultureInfo.InvariantCulture));
}
