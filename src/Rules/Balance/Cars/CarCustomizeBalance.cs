/*
 * Describes the customisation of cars as configuration records: the parts, their lettered
 * variants, the variants that a car offers and the look of a new car. ColumnReader has a path for
 * the member types used here: a list of variants goes through ImportEnumList and a nullable one
 * through ImportNullableEnum, so another member of either kind needs no reader of its own.
 * GetVariants leads from a part to the list that belongs to it.
 */
using QVX.Serialization;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>
/// CustomColors, CustomMaterial, Rims, Smoke and Underglow have no list of letters, so GetVariants
/// returns null for them, as for Unknown. A new lettered part needs both a list and a case there,
/// or it ends in the same null.
/// </summary>
[Record(RecordModule.Data)]
public enum CustomizationPart
{
    Unknown = 0,
    Colors = 1,
    CustomColors = 2,
    CustomMaterial = 3,
    FrontBumper = 4,
    RearBumper = 5,
    Hood = 6,
    Top = 7,
    Doors = 8,
    Skirt = 9,
    Spoiler = 10,
    Tier = 11,
    FrontWheels = 12,
    RearWheels = 13,
    Rims = 14,
    Smoke = 15,
    Underglow = 16,
}

/// <summary>The variants of parts and of stock paints, which are named by letters.</summary>
[Record(RecordModule.Data)]
public enum CustomizationVariant
{
    /// <summary>
    /// Numbered by position from A = 0 to Z = 25, so inserting or moving a letter changes the
    /// numbers of those after it.
    /// </summary>
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
}

[Record(RecordModule.Data)]
public enum PaintFinishType
{
    CARBON_GLOSS = 0,
    GLOSS = 1,
    MATTE = 2,
    METALLIC = 3,
    PEARL = 4,
    NORMAL = 5,
    PIXEL = 6,
}

/// <summary>The variants that a car offers. An empty list of colours means all of them; for any other part, it means none.</summary>
public sealed class CarCustomizeBalance : BaseBalance
{
    /// <summary>
    /// GetVariants hands out this list itself, not a copy, so a change by the caller changes the
    /// record.
    /// </summary>
    public List<CustomizationVariant> Colors { get; set; } = [];
    public List<CustomizationVariant> FrontBumper { get; set; } = [];
    public List<CustomizationVariant> RearBumper { get; set; } = [];
    public List<CustomizationVariant> Hood { get; set; } = [];
    public List<CustomizationVariant> Top { get; set; } = [];
    public List<CustomizationVariant> Doors { get; set; } = [];
    public List<CustomizationVariant> Skirt { get; set; } = [];
    public List<CustomizationVariant> Spoiler { get; set; } = [];
    public List<CustomizationVariant> Tier { get; set; } = [];
    public List<CustomizationVariant> FrontWheels { get; set; } = [];
    public List<CustomizationVariant> RearWheels { get; set; } = [];

    /// <summary>Returns null for a part whose variants are not named by letters.</summary>
    public List<CustomizationVariant>? GetVariants(CustomizationPart part) => part switch
    {
        CustomizationPart.Colors => Colors,
        CustomizationPart.FrontBumper => FrontBumper,
        CustomizationPart.RearBumper => RearBumper,
        CustomizationPart.Hood => Hood,
        CustomizationPart.Top => Top,
        CustomizationPart.Doors => Doors,
        CustomizationPart.Skirt => Skirt,
        CustomizationPart.Spoiler => Spoiler,
        CustomizationPart.Tier => Tier,
        CustomizationPart.FrontWheels => FrontWheels,
        CustomizationPart.RearWheels => RearWheels,
        _ => null,
    };
}

/// <summary>The look of a new car.</summary>
public sealed class CarPreinstalledCustomizeBalance : BaseBalance
{
    /// <summary>The rim's <see cref="CarCustomizeRimBalance.Template"/>.</summary>
    public string? Rim { get; set; }

    /// <summary>
    /// Nullable, like the finish and the part variants below, because A and CARBON_GLOSS are the
    /// zero values: without null, a member that was not set would read as variant A or as that
    /// finish.
    /// </summary>
    public CustomizationVariant? StockMaterial { get; set; }
    public string? PaintColor { get; set; }
    public PaintFinishType? PaintMaterial { get; set; }
    public string? SmokeColor { get; set; }
    public string? UnderglowColor { get; set; }
    public CustomizationVariant? FrontBumper { get; set; }
    public CustomizationVariant? RearBumper { get; set; }
    public CustomizationVariant? Hood { get; set; }
    public CustomizationVariant? Top { get; set; }
    public CustomizationVariant? Doors { get; set; }
    public CustomizationVariant? Skirt { get; set; }
    public CustomizationVariant? Spoiler { get; set; }
    public CustomizationVariant? Tier { get; set; }
}
