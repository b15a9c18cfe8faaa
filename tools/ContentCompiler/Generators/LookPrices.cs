using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>
/// Generates the prices of all looks for all car classes from the section [prices]. Its rows contain a part, its variants (none for any
/// colour), a price and a duration. A FixedPrice is the same for all classes.
/// </summary>
public static class LookPrices
{
    public static IEnumerable<Row> Make(IReadOnlyList<Row> rows, Factors factors, ContentErrors errors) =>
        from price in rows
        where price.Type == "prices"
        from variant in price["Variants"] is { Length: > 0 } variants ? variants.Split(' ', StringSplitOptions.RemoveEmptyEntries) : [""]
        from carClass in factors.Classes
        select new Row(nameof(CarCustomizePriceBalance), $"price_{carClass}_{price.Name}_{(variant.Length == 0 ? "any" : variant)}", price.Place)
        {
            ["CarClass"] = carClass,
            ["CustomizationPart"] = price.Name,
            ["CustomizationVariantName"] = variant,
            ["Price_Amount"] = price["FixedPrice"] ?? factors.Price(carClass, price.Number("Price", errors)),
            ["InstallTime"] = factors.Time(carClass, price, "Time"),
        }.With("Price_Item", price, "Item");
}
