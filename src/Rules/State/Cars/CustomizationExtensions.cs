using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>A difference between two looks.</summary>
/// <param name="CustomizationVariantName">Null if the part was removed.</param>
public readonly record struct CustomizationItem(CustomizationPart CustomizationPart, string? CustomizationVariantName)
{
    public override string ToString() => $"{nameof(CustomizationItem)}({CustomizationPart}:{CustomizationVariantName})";
}

public static class CustomizationExtensions
{
    public const string DefaultSmokeColor = "#FFFFFFFF";
    public const string StockVariantName = "Stock";

    /// <summary>Returns the name of the look's variant for a part, as it is used in prices and records.</summary>
    public static string? GetCustomizationVariantName(this Customize customize, CustomizationPart part) => part switch
    {
        CustomizationPart.Colors => customize.StockMaterial?.ToString(),
        CustomizationPart.CustomColors => customize.PaintColor,
        CustomizationPart.CustomMaterial => customize.PaintMaterial?.ToString(),
        CustomizationPart.Rims => customize.Rim,
        CustomizationPart.Smoke => customize.SmokeColor == DefaultSmokeColor ? StockVariantName : customize.SmokeColor,
        CustomizationPart.Underglow => string.IsNullOrEmpty(customize.UnderglowColor) ? StockVariantName : customize.UnderglowColor,
        CustomizationPart.FrontBumper => customize.BodyKits.FrontBumper?.ToString(),
        CustomizationPart.RearBumper => customize.BodyKits.RearBumper?.ToString(),
        CustomizationPart.Hood => customize.BodyKits.Hood?.ToString(),
        CustomizationPart.Top => customize.BodyKits.Top?.ToString(),
        CustomizationPart.Doors => customize.BodyKits.Doors?.ToString(),
        CustomizationPart.Skirt => customize.BodyKits.Skirt?.ToString(),
        CustomizationPart.Spoiler => customize.BodyKits.Spoiler?.ToString(),
        CustomizationPart.Tier => customize.BodyKits.Tier?.ToString(),
        CustomizationPart.FrontWheels => customize.BodyKits.FrontWheels?.ToString(),
        CustomizationPart.RearWheels => customize.BodyKits.RearWheels?.ToString(),
        _ => null,
    };

    /// <summary>Returns the name by which prices list an item, or null if they don't.</summary>
    public static string? GetPriceName(this CustomizationItem item, CarCustomizeRimBalance[] rims) => item.CustomizationPart switch
    {
        // Any colour but the stock one has the same price.
        CustomizationPart.CustomColors or CustomizationPart.Smoke or CustomizationPart.Underglow
            when item.CustomizationVariantName != StockVariantName => "",
        CustomizationPart.Rims => Array.Find(rims, rim => rim.Template == item.CustomizationVariantName)?.Name,
        _ => item.CustomizationVariantName,
    };

    /// <summary>Whether the rim is for all cars, or for the edition of this one.</summary>
    public static bool CheckRimEdition(this CarCustomizeRimBalance rim, CarState car) =>
        string.IsNullOrEmpty(rim.Edition) || car.Edition?.Contains(rim.Edition, StringComparison.Ordinal) == true;

    /// <summary>Whether the rim fits cars of this model.</summary>
    public static bool CheckHiddenRims(this CarCustomizeRimBalance rim, CarState car) => !rim.HiddenInCars.Contains(car.Balance.AssetName);

    /// <summary>Returns everything in the second look that differs from the first.</summary>
    public static List<CustomizationItem> GetCustomizeDifferences(Customize first, Customize second) =>
    [
        .. from part in Enum.GetValues<CustomizationPart>()
           let name = second.GetCustomizationVariantName(part)
           where name != first.GetCustomizationVariantName(part)
           select new CustomizationItem(part, name),
    ];
}
