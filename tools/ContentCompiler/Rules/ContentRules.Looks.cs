using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>A job with one look that has no price is refused as a whole; so every look that can be chosen needs one.</summary>
    private void CheckLooks()
    {
        Require(Balance.Rims.Length > 0, "there must be a CarCustomizeRimBalance");
        foreach (var rims in Balance.Rims.GroupBy(rim => rim.Template).Where(group => group.Count() > 1))
            Error(rims.Last(), $"has the same Template as {rims.First().Name}");

        var prices = Balance.CustomizePrices.ToLookup(price => (price.CarClass, price.CustomizationPart, price.CustomizationVariantName));
        foreach (var group in prices.Where(group => group.Count() > 1)) Error(group.Last(), $"is the price of the same look as {group.First().Name}");
        foreach (var price in Balance.CustomizePrices) Require(price.Price.Item is not null, price, "names no item; write 0 soft for a free look");

        foreach (var car in Balance.Cars)
        {
            foreach (var (part, variant) in Looks(car))
                Require(prices.Contains((car.CarClass, part, variant)), car, $"there is no price for {part} '{variant}' in class {car.CarClass.Name}");
            if (car.PreinstalledCustomize is { } look) CheckFactoryLook(car, look);
        }
    }

    private IEnumerable<(CustomizationPart Part, string Variant)> Looks(CarBalance car)
    {
        var letters = Parts(car.Customize).SelectMany(part => part.Variants.Select(variant => (part.Part, variant.ToString())));
        var finishes = Enum.GetNames<PaintFinishType>().Select(finish => (CustomizationPart.CustomMaterial, finish));
        var rims = Balance.Rims.Where(rim => !rim.HiddenInCars.Contains(car.AssetName)).Select(rim => (CustomizationPart.Rims, rim.Name));
        return
        [
            .. letters, .. finishes, .. rims,
            (CustomizationPart.CustomColors, ""),
            (CustomizationPart.Smoke, "Stock"), (CustomizationPart.Smoke, ""),
            (CustomizationPart.Underglow, "Stock"), (CustomizationPart.Underglow, ""),
        ];
    }

    private static (CustomizationPart Part, List<CustomizationVariant> Variants)[] Parts(CarCustomizeBalance offer) =>
    [
        (CustomizationPart.Colors, offer.Colors),
        (CustomizationPart.FrontBumper, offer.FrontBumper),
        (CustomizationPart.RearBumper, offer.RearBumper),
        (CustomizationPart.Hood, offer.Hood),
        (CustomizationPart.Top, offer.Top),
        (CustomizationPart.Doors, offer.Doors),
        (CustomizationPart.Skirt, offer.Skirt),
        (CustomizationPart.Spoiler, offer.Spoiler),
        (CustomizationPart.Tier, offer.Tier),
        (CustomizationPart.FrontWheels, offer.FrontWheels),
        (CustomizationPart.RearWheels, offer.RearWheels),
    ];

    private void CheckFactoryLook(CarBalance car, CarPreinstalledCustomizeBalance look)
    {
        // Without it the paint shop sees a change of the smoke at every visit, and charges for it.
        Require(!string.IsNullOrEmpty(look.SmokeColor), look, "needs a SmokeColor");
        Require(string.IsNullOrEmpty(look.Rim) || Balance.Rims.Any(rim => rim.Template == look.Rim), look, $"there is no rim {look.Rim}");

        var offer = car.Customize;
        (CustomizationPart Part, CustomizationVariant? Variant, List<CustomizationVariant> Offered)[] chosen =
        [
            (CustomizationPart.Colors, look.StockMaterial, offer.Colors),
            (CustomizationPart.FrontBumper, look.FrontBumper, offer.FrontBumper),
            (CustomizationPart.RearBumper, look.RearBumper, offer.RearBumper),
            (CustomizationPart.Hood, look.Hood, offer.Hood),
            (CustomizationPart.Top, look.Top, offer.Top),
            (CustomizationPart.Doors, look.Doors, offer.Doors),
            (CustomizationPart.Skirt, look.Skirt, offer.Skirt),
            (CustomizationPart.Spoiler, look.Spoiler, offer.Spoiler),
            (CustomizationPart.Tier, look.Tier, offer.Tier),
        ];
        foreach (var (part, variant, offered) in chosen)
            Require(variant is null || offered.Contains(variant.Value), look, $"has {part} {variant}, which {car.Name} does not offer");
    }
}
