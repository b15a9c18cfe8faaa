using System.Globalization;
using QVX.Cloud.Shared.IAP;
using QVX.SerializationData.Balance.Impl;

namespace QVX.IAP;

/// <summary>A product as the store sells it.</summary>
/// <param name="IsoCurrencyCode">Currency of the price.</param>
public sealed record InAppPurchaseItem(InAppPurchaseBalance Model, bool Enable, string IsoCurrencyCode, decimal LocalizedPrice)
{
    /// <param name="useCurrencyCode">Whether to show the currency's code instead of its symbol.</param>
    public string GetLocalizedPrice(bool useCurrencyCode) => GetLocalizedPrice(LocalizedPrice, useCurrencyCode);

    /// <inheritdoc cref="GetLocalizedPrice(bool)"/>
    public string GetLocalizedPrice(decimal price, bool useCurrencyCode) =>
        !useCurrencyCode && CurrencyHelper.TryGetCulture(IsoCurrencyCode, out var culture)
            ? price.ToString("C", culture)
            : string.Format(CultureInfo.CurrentCulture, "{0:N2}{1}", price, IsoCurrencyCode);

    /// <param name="discount">Per cent.</param>
    public decimal GetPriceWithBackwardDiscountDecimal(int discount) => (100 - discount) / 100m * LocalizedPrice;
}
