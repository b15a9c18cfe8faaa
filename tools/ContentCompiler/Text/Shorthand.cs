using System.Globalization;
using System.Text.RegularExpressions;

namespace QVX.Content;

/// <summary>
/// Short ways to write the cells that come in groups:
/// <code>
/// Key[]  = a, b             Key_1 = a, Key_2 = b
/// Key$   = 300 soft         Key_Item = soft, Key_Amount = 300
/// Key$[] = 300 soft, 1 gem  the same, numbered
/// Key{}  = D: x, C: y       Key_D = x, Key_C = y
/// @2026-01-31               the date as a spreadsheet's number of days
/// </code>
/// </summary>
public static partial class Shorthand
{
    public static IEnumerable<(string Key, string Text)> Expand(string key, string text)
    {
        if (text.StartsWith('@')) text = Date(text);
        if (key.EndsWith("$[]", StringComparison.Ordinal))
            return Parts(text).SelectMany((part, index) => Amount($"{key[..^3]}_{index + 1}", part));
        if (key.EndsWith("[]", StringComparison.Ordinal))
            return text.Length == 0 ? [($"{key[..^2]}_1", "")] : Parts(text).Select((part, index) => ($"{key[..^2]}_{index + 1}", part));
        if (key.EndsWith("{}", StringComparison.Ordinal))
            return Parts(text).Select(part => part.Split(':', StringSplitOptions.TrimEntries) is [var name, var value]
                ? ($"{key[..^2]}_{name}", value)
                : throw new FormatException($"'{part}' does not have the form 'name: text'"));
        if (key.EndsWith('$')) return Amount(key[..^1], text);
        return CommaInNumber.IsMatch(text)
            ? throw new FormatException($"Write '{text}' with a decimal point: a comma may be read as a thousands separator")
            : [(key, text)];
    }

    [GeneratedRegex(@"^-?\d+,\d+$")]
    private static partial Regex CommaInNumber { get; }

    private static string[] Parts(string text) => text.Split(',', StringSplitOptions.TrimEntries);

    private static (string, string)[] Amount(string key, string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var amount, var item]
        ? [($"{key}_Item", item), ($"{key}_Amount", amount)]
        : throw new FormatException($"'{text}' is not an amount such as '300 soft'");

    private static string Date(string text) => DateTime.TryParseExact(text, "'@'yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
        ? date.ToOADate().ToString(CultureInfo.InvariantCulture)
        : throw new FormatException($"'{text}' is not a date such as '@2026-01-31'");
}
