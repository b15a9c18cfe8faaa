using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation.Models;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Presentation;

/// <summary>One car's materials: a paint for each part, glass, and one for all trim.</summary>
internal sealed class CarMaterials
{
    /// <summary>Paints that every car offers in addition to the one in its blueprint.</summary>
    private static readonly (CustomizationVariant Variant, string Color, float Metal)[] DealerPaints =
    [
        (CustomizationVariant.A, "#2450E0", .62f), // the blue of our pictures
        (CustomizationVariant.B, "#C21420", .35f),
        (CustomizationVariant.C, "#E8E6E0", .10f),
        (CustomizationVariant.D, "#15171C", .45f),
        (CustomizationVariant.E, "#F2A007", .25f),
        (CustomizationVariant.F, "#0E6B5C", .55f),
    ];

    private readonly Dictionary<CarPart, Material> _paints = [];
    private readonly Blueprint _car;

    public CarMaterials(Blueprint car)
    {
        _car = car;
        StockPaints =
        [
            Paint(CustomizationVariant.S.ToLetter(), car.Colours.Paint, car.Colours.Metal),
            .. DealerPaints.Select(paint => Paint(paint.Variant.ToLetter(), paint.Color, paint.Metal)),
        ];

        Trim = new("Q2Z/Cars/CarPart") { Name = "trim", Color = Color.Parse(car.Colours.Rim) };
        Trim.Values.Set("_SecondColor", Color.Parse(car.Colours.Second));
        Trim.Values.Set("_StripeColor", Color.Parse(car.Colours.Stripe));
        Trim.Values.Set("_CaliperColor", Color.Parse(car.Colours.Caliper));
        Trim.MainTexture = CarLettering.Paint(CarLettering.GetModelPlate(car.Id));
        Rim = Trim.Clone();
        Rim.Name = "rim";
        Glow = new("Cars/LampGlow") { Name = "glow" };
        Window = new("Cars/CarGlass_PBR") { Name = "Window", Color = new(.3f, .32f, .35f, .68f) };
    }

    /// <summary>Named by the letter of their variant.</summary>
    public Material[] StockPaints { get; }
    public Material Trim { get; }
    public Material Rim { get; }
    public Material Window { get; }

    /// <summary>Material of the lamps' glow, which is visible from far away.</summary>
    public Material Glow { get; }

    /// <param name="part"><see cref="CarPart.Skirt"/> also stands for the shell.</param>
    public Material PaintOf(CarPart part)
    {
        if (_paints.TryGetValue(part, out var paint)) return paint;
        return _paints[part] = Paint(part.GetMaterialName(), _car.Colours.Paint, _car.Colours.Metal);
    }

    private static Material Paint(string name, string color, float metal)
    {
        var material = new Material(CarPaintMaterialLibrary.CarPaintPBRShaderName) { Name = name, Color = Color.Parse(color) };
        material.Values.Set("_MetalFlakesTint", material.Color);
        material.Values.Set("_Metal", metal);
        return material;
    }
}
