/*
 * Checks rims, prices for looks and the looks that cars come with. CheckLooks builds a lookup of
 * prices by car class, part and variant, then asks it for each combination that Looks lists for a
 * car. If the car has a PreinstalledCustomize, CheckFactoryLook tests that its rim exists and that
 * the car offers its variants.
 */
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>Every look that can be chosen needs a price: a single one without would make the workshop refuse the whole job.</summary>
    private void CheckLooks()
    {
        Require(Balance.Rims.Length > 0, "there must be a CarCustomizeRimBalance");
        foreach (var rims in Balance.Rims.GroupBy(rim => rim.Template).Where(group => group.Count() > 1))
            Error(rims.Last(), $"has the same Template as {rims.First().Name}");

        // The key has to be built from the same three values as in the search below. Cars of one
        // class share their prices.
        var prices = Balance.CustomizePrices.ToLookup(price => (price.CarClass, price.CustomizationPart, price.CustomizationVariantName));
        foreach (var group in prices.Where(group => group.Count() > 1)) Error(group.Last(), $"has the same car class, part and variant as {group.First().Name}");
        // A free look still needs an Item, because a price without one counts as missing.
        foreach (var price in Balance.CustomizePrices) Require(price.Price.Item is not null, price, "needs a price; write 0 soft for a free look");

        foreach (var car in Balance.Cars)
        {
            foreach (var (part, variant) in Looks(car))
                Require(prices.Contains((car.CarClass, part, variant)), car, $"its class has no price for {part} '{variant}'");
            if (car.PreinstalledCustomize is { } look) CheckFactoryLook(car, look);
        }
    }

    /// <summary>
    /// Lists what needs a price for this car: the variants of its own parts, all paint finishes,
    /// the rims not hidden for it, and a fixed set. A part without variants adds nothing.
    /// </summary>
    private IEnumerable<(CustomizationPart Part, string Variant)> Looks(CarBalance car)
    {
        var letters = Enum.GetValues<CustomizationPart>()
            .SelectMany(part => (car.Customize.GetVariants(part) ?? []).Select(variant => (part, variant.ToString())));
        var finishes = Enum.GetNames<PaintFinishType>().Select(finish => (CustomizationPart.CustomMaterial, finish));
        // The price is found by the rim's Name, whereas a factory look refers to the Template.
        var rims = Balance.Rims.Where(rim => !rim.HiddenInCars.Contains(car.AssetName)).Select(rim => (CustomizationPart.Rims, rim.Name));
        // Smoke and Underglow appear with two variants each, so a class needs two price records
        // for either of them.
        return
        [
            .. letters, .. finishes, .. rims,
            (CustomizationPart.CustomColors, ""),
            (CustomizationPart.Smoke, "Stock"), (CustomizationPart.Smoke, ""),
            (CustomizationPart.Underglow, "Stock"), (CustomizationPart.Underglow, ""),
        ];
    }

    private void CheckFactoryLook(CarBalance car, CarPreinstalledCustomizeBalance look)
    {
        // Without it the paint shop sees a change of the smoke at every visit, and charges for it.
        Require(!string.IsNullOrEmpty(look.SmokeColor), look, "needs a SmokeColor");
        // An empty Rim is allowed. Otherwise it must match a Template; the Name of a rim is not
        // accepted.
        Require(string.IsNullOrEmpty(look.Rim) || Balance.Rims.Any(rim => rim.Template == look.Rim), look, $"there is no rim {look.Rim}");

        (CustomizationPart Part, CustomizationVariant? Variant)[] chosen =
        [
            (CustomizationPart.Colors, look.StockMaterial),
            (CustomizationPart.FrontBumper, look.FrontBumper),
            (CustomizationPart.RearBumper, look.RearBumper),
            (CustomizationPart.Hood, look.Hood),
            (CustomizationPart.Top, look.Top),
            (CustomizationPart.Doors, look.Doors),
            (CustomizationPart.Skirt, look.Skirt),
            (CustomizationPart.Spoiler, look.Spoiler),
            (CustomizationPart.Tier, look.Tier),
        ];
        // Parts left null are skipped. The check runs once per car, so a look shared by several
        // cars must suit each of them. A part with a chosen variant needs a list of variants in
        // the car's Customize.
        foreach (var (part, variant) in chosen)
        {
            Require(variant is null || car.Customize.GetVariants(part)!.Contains(variant.Value), look,
                $"has {part} {variant}, which some of its cars do not offer");
        }
    }
}
