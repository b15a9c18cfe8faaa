using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

[Record]
public enum CarPart
{
    Doors = 0,
    FrontBumper = 1,
    RearBumper = 2,
    Hood = 3,
    Skirt = 4,
    Mirrors = 5,
    Spoiler = 6,
    Top = 7,
    Trunk = 8,
    Tier = 9,
    FrontWheels = 10,
    RearWheels = 11,

    /// <summary>The whole car.</summary>
    All = 20,
}

/// <summary>The variants of a car's parts. Null keeps the stock part of the model.</summary>
[Record]
public record struct CustomizeBodyKits
{
    public CustomizationVariant? FrontBumper { get; set; }
    public CustomizationVariant? RearBumper { get; set; }
    public CustomizationVariant? Hood { get; set; }
    public CustomizationVariant? Top { get; set; }
    public CustomizationVariant? Doors { get; set; }
    public CustomizationVariant? Skirt { get; set; }
    public CustomizationVariant? Spoiler { get; set; }
    public CustomizationVariant? Tier { get; set; }
    public CustomizationVariant? FrontWheels { get; set; }
    public CustomizationVariant? RearWheels { get; set; }

    /// <summary>Returns null for mirrors, trunk and the whole car, which have no variants.</summary>
    public readonly CustomizationVariant? GetBodyKit(CarPart? part) => part switch
    {
        CarPart.FrontBumper => FrontBumper,
        CarPart.RearBumper => RearBumper,
        CarPart.Hood => Hood,
        CarPart.Top => Top,
        CarPart.Doors => Doors,
        CarPart.Skirt => Skirt,
        CarPart.Spoiler => Spoiler,
        CarPart.Tier => Tier,
        CarPart.FrontWheels => FrontWheels,
        CarPart.RearWheels => RearWheels,
        _ => null,
    };

    public void SetBodyKit(CarPart? part, CustomizationVariant? variant)
    {
        switch (part)
        {
            case CarPart.FrontBumper: FrontBumper = variant; break;
            case CarPart.RearBumper: RearBumper = variant; break;
            case CarPart.Hood: Hood = variant; break;
            case CarPart.Top: Top = variant; break;
            case CarPart.Doors: Doors = variant; break;
            case CarPart.Skirt: Skirt = variant; break;
            case CarPart.Spoiler: Spoiler = variant; break;
            case CarPart.Tier: Tier = variant; break;
            case CarPart.FrontWheels: FrontWheels = variant; break;
            case CarPart.RearWheels: RearWheels = variant; break;
        }
    }
}

/// <summary>A car's look. Colours are "#RRGGBBAA".</summary>
[Record]
public record struct Customize
{
    public CustomizationVariant? StockMaterial { get; set; }
    public string? PaintColor { get; set; }
    public PaintFinishType? PaintMaterial { get; set; }

    /// <summary>The rim's template; null for the car's own rims.</summary>
    public string? Rim { get; set; }
    public CustomizeBodyKits BodyKits { get; set; }
    public string? SmokeColor { get; set; }
    public string? UnderglowColor { get; set; }

    public static Customize CreateDefault() => new() { StockMaterial = CustomizationVariant.S };

    /// <summary>Applies the factory look. The variants of the wheels are not changed.</summary>
    public void ApplyPreinstalledCustomization(CarPreinstalledCustomizeBalance look)
    {
        StockMaterial = look.StockMaterial;
        PaintColor = look.PaintColor;
        PaintMaterial = look.PaintMaterial;
        Rim = look.Rim;
        SmokeColor = look.SmokeColor;
        UnderglowColor = look.UnderglowColor;
        BodyKits = BodyKits with
        {
            FrontBumper = look.FrontBumper,
            RearBumper = look.RearBumper,
            Hood = look.Hood,
            Top = look.Top,
            Doors = look.Doors,
            Skirt = look.Skirt,
            Spoiler = look.Spoiler,
            Tier = look.Tier,
        };
    }
}
