using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

/// <summary>Extensions for the parts of a look: their names, and copying one part from another look.</summary>
internal static class LookParts
{
    /// <summary>Converts a car part to the customization part of its body kits; null for mirrors, trunk and the whole car, which have none.</summary>
    public static CustomizationPart? GetCustomizationPartByBodyKit(this CarPart part) =>
        Enum.TryParse<CustomizationPart>($"{part}", out var kit) ? kit : null;

    /// <summary>Returns the localization key of the part's name.</summary>
    public static string GetNameId(this CustomizationPart part) => part switch
    {
        CustomizationPart.Colors => LocalizationKey.Colors,
        CustomizationPart.CustomColors => LocalizationKey.CustomPaint,
        CustomizationPart.CustomMaterial => LocalizationKey.Material,
        CustomizationPart.Rims => LocalizationKey.Rims,
        CustomizationPart.Smoke => LocalizationKey.Smoke,
        CustomizationPart.Underglow => LocalizationKey.Underglow,
        CustomizationPart.FrontBumper => LocalizationKey.FrontBumper,
        CustomizationPart.RearBumper => LocalizationKey.RearBumper,
        CustomizationPart.Hood => LocalizationKey.Hood,
        CustomizationPart.Top => LocalizationKey.Top,
        CustomizationPart.Doors => LocalizationKey.Doors,
        CustomizationPart.Skirt => LocalizationKey.Skirt,
        CustomizationPart.Spoiler => LocalizationKey.Spoiler,
        CustomizationPart.Tier => LocalizationKey.Tier,
        CustomizationPart.FrontWheels => LocalizationKey.FrontWheels,
        CustomizationPart.RearWheels => LocalizationKey.RearWheels,
        _ => "",
    };

    /// <summary>Returns this look with one part taken from the other.</summary>
    public static Customize With(this Customize look, CustomizationPart part, Customize other)
    {
        switch (part)
        {
            case CustomizationPart.Colors: return look with { StockMaterial = other.StockMaterial };
            case CustomizationPart.CustomColors: return look with { PaintColor = other.PaintColor };
            case CustomizationPart.CustomMaterial: return look with { PaintMaterial = other.PaintMaterial };
            case CustomizationPart.Rims: return look with { Rim = other.Rim };
            case CustomizationPart.Smoke: return look with { SmokeColor = other.SmokeColor };
            case CustomizationPart.Underglow: return look with { UnderglowColor = other.UnderglowColor };
        }
        if (!Enum.TryParse<CarPart>($"{part}", out var kit)) return look;
        var kits = look.BodyKits;
        kits.SetBodyKit(kit, other.BodyKits.GetBodyKit(kit));
        return look with { BodyKits = kits };
    }
}
