using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace QVX.Cloud.Shared.IAP;

/// <summary>Finds the culture and the symbol for prices in a currency.</summary>
public static class CurrencyHelper
{
    // Cached, because every search goes through hundreds of cultures. Searches without a result are cached as well.
    private static readonly ConcurrentDictionary<string, CultureInfo?> Cultures = [];

    /// <summary>Finds the first culture of the system that uses the currency.</summary>
    /// <param name="isoCurrencySymbol">Three capitals, such as EUR.</param>
    public static bool TryGetCulture(string isoCurrencySymbol, [NotNullWhen(true)] out CultureInfo? culture)
    {
        if (!Cultures.TryGetValue(isoCurrencySymbol, out culture)) culture = UpdateLookup(isoCurrencySymbol);
        return culture is not null;
    }

    /// <summary>Finds the currency's symbol in that culture.</summary>
    public static bool TryGetCurrencySymbol(string isoCurrencySymbol, [NotNullWhen(true)] out string? symbol)
    {
        symbol = TryGetCulture(isoCurrencySymbol, out var culture) ? culture.NumberFormat.CurrencySymbol : null;
        return symbol is not null;
    }

    private static CultureInfo? UpdateLookup(string isoCurrencySymbol) => Cultures[isoCurrencySymbol] =
        CultureInfo.GetCultures(CultureTypes.SpecificCultures).FirstOrDefault(culture => GetCurrency(culture) == isoCurrencySymbol);

    private static string? GetCurrency(CultureInfo culture)
    {
        try
        {
            return new RegionInfo(culture.Name).ISOCurrencySymbol;
        }
        catch (ArgumentException)
        {
            return null; // a culture without a country
        }
    }
}
