using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace Q2Z.Extensions;

/// <summary>The names by which the parts of a car are known in its templates and among its materials.</summary>
public static class CarPartExtensions
{
    private static readonly Dictionary<CarPart, (string Geometry, string Material)> Names = new()
    {
        [CarPart.Doors] = ("doors", "doors"),
        [CarPart.FrontBumper] = ("f_bumper", "fbumper"),
        [CarPart.RearBumper] = ("r_bumper", "rbumper"),
        [CarPart.Hood] = ("hood", "hood"),
        [CarPart.Skirt] = ("skirt", "main"), // the shell's paint
        [CarPart.Mirrors] = ("mirrors", "mirrors"),
        [CarPart.Spoiler] = ("spoiler", "spoiler"),
        [CarPart.Top] = ("top", "top"),
        [CarPart.Trunk] = ("trunk", "trunk"),
        [CarPart.Tier] = ("tier", "tier"),
        [CarPart.FrontWheels] = ("f_wheels", "fwheels"),
        [CarPart.RearWheels] = ("r_wheels", "rwheels"),
    };

    public static string GetGeometryName(this CarPart part) => Names[part].Geometry;

    /// <summary>The whole car has no material; its name matches none.</summary>
    public static string GetMaterialName(this CarPart part) => part == CarPart.All ? "Not used!" : Names[part].Material;

    public static string GetPrefabName(string assetName, CarPart part, CustomizationVariant variant) =>
        $"Cars/{assetName}/misc_{part.GetGeometryName()}_{variant.ToLetter()}";

    /// <summary>Returns the letter that names templates and stock paints.</summary>
    public static string ToLetter(this CustomizationVariant variant) => variant.ToString().ToLowerInvariant();
}
