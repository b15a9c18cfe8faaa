using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// Creates a car's paints from the selection for its parts, and draws its paint map: one texture in the layout of the body that holds
/// colours and decals. All paints read it.
/// </summary>
public sealed partial class CarMaterialCustomizer
{
    private static readonly PropertyId PaintMapProperty = "_PaintMap", StaticDecalMapProperty = "_StaticDecalMap";

    private readonly CarPaintMaterialLibrary _paintMaterialLibrary = CarPaintMaterialLibrary.Library;
    private readonly Dictionary<CarPart, Material> _materials = [];
    private readonly Dictionary<string, Material> _uniqueMaterials = [];
    private readonly PaintMapDrawing _paintMap;
    private IReadOnlyDictionary<CarPart, CarPartCustomizer> _customParts = new Dictionary<CarPart, CarPartCustomizer>();
    private Material _commonMaterial = null!;

    public CarMaterialCustomizer(CarGeometry geometry, int width, int height, IReadOnlyDictionary<CarPart, CarPartCustomizer> customParts, IReadOnlyList<DecalData>? decals = null)
    {
        _paintMap = new(width, height);
        Refresh(geometry, customParts, decals);
    }

    /// <summary>The paint of the whole car, and of every part with a selection of its own.</summary>
    public IReadOnlyDictionary<CarPart, Material> Materials => _materials;

    /// <summary>Materials that replace an authored one in a single variant, by names like "a_trim".</summary>
    public IReadOnlyDictionary<string, Material> UniqueMaterials => _uniqueMaterials;

    public static CarMaterialCustomizer Create(CarGeometry geometry, IReadOnlyDictionary<CarPart, CarPartCustomizer> customParts, IReadOnlyList<DecalData>? decals = null)
    {
        var size = DependencyInjector.Resolve<GPUQualitySettings>().PaintMapSize;
        return new(geometry, size, size, customParts, decals);
    }

    public void Refresh(CarGeometry geometry, IReadOnlyDictionary<CarPart, CarPartCustomizer> customParts, IReadOnlyList<DecalData>? decals = null)
    {
        _customParts = customParts;
        CreateMaterials(geometry);
        var isPlain = decals is null or [] && _materials.Count == 1 && _uniqueMaterials.Count == 0 && _commonMaterial.Values.GetTexture(StaticDecalMapProperty) is null;
        SetPaintTextureForMaterials(_paintMap.DrawPaintMapTexture(
            geometry, _commonMaterial.Color, isPlain, material => GetMaterial(geometry, material), () => DrawDecals(geometry, decals ?? [])));
    }

    /// <summary>Frees the paint map.</summary>
    public void Release()
    {
        _paintMap.Release();
        ClearMaterialParameters();
        _materials.Clear();
        _uniqueMaterials.Clear();
    }

    private void ClearMaterialParameters()
    {
        foreach (var material in _materials.Values.Concat(_uniqueMaterials.Values)) material.Values.Remove(PaintMapProperty);
    }

    private void SetPaintTextureForMaterials(Texture2D paintMap)
    {
        foreach (var material in _materials.Values.Concat(_uniqueMaterials.Values)) material.Values.Set(PaintMapProperty, paintMap);
    }

    private void CreateMaterials(CarGeometry geometry)
    {
        _materials.Clear();
        var wholeCar = _customParts[CarPart.All];
        _commonMaterial = _materials[CarPart.All] = CreateMaterial(geometry, wholeCar, wholeCar.Color);
        foreach (var part in _customParts.Values)
        {
            if (part == wholeCar) continue;
            if (part.VariantMaterial == wholeCar.VariantMaterial && part is { Paint: null, Color: null }) continue;
            // A part that was only given another shape has no paint of its own.
            if (part is { VariantMaterial: null, Paint: null, Color: null }) continue;
            _materials[part.Part] = CreateMaterial(geometry, part, part.Color ?? wholeCar.Color);
        }

        _uniqueMaterials.Clear();
        foreach (var material in geometry.StockPaintMaterials)
            if (material.Name.Length != 1) _uniqueMaterials[material.Name] = material.Clone();
    }

    /// <param name="color">Colour for a selected finish. Without a finish, the paint keeps its stock colour unless the part has its own.</param>
    private Material CreateMaterial(CarGeometry geometry, CarPartCustomizer part, Color? color)
    {
        var stock = part.VariantMaterial is { } variant ? TryGetLimitedMaterial(variant) ?? GetVariantMaterial(geometry, variant) : _commonMaterial;
        if (part.Paint is { } finish &&
            _paintMaterialLibrary.CreateMaterial(finish, color ?? stock.Color, CarPaintMaterialLibrary.IsCarPaintPBR(stock)) is { } paint)
            return paint;
        var copy = stock.Clone();
        if (part.Color is not { } own) return copy;
        copy.Color = own;
        copy.Values.Set(CarPaintMaterialLibrary.FlakeColorProperty, own);
        return copy;
    }

    /// <summary>Returns the limited paint, which is the same on every car, or null for all other variants.</summary>
    private Material? TryGetLimitedMaterial(CustomizationVariant variant) =>
        variant == CustomizationVariant.X ? _paintMaterialLibrary.CreateMaterial(PaintFinishType.PIXEL, Color.White, pbr: true) : null;

    /// <summary>Returns the paint of a variant, or the stock paint if the car no longer has that variant.</summary>
    private static Material GetVariantMaterial(CarGeometry geometry, CustomizationVariant variant)
    {
        var paints = geometry.StockPaintVariants;
        return paints.GetValueOrDefault(variant) ?? paints.GetValueOrDefault(CustomizationVariant.S) ?? paints.Values.First();
    }

    /// <summary>Returns the paint that replaces an authored one.</summary>
    private Material GetMaterial(CarGeometry geometry, Material authored)
    {
        if (geometry.GetPartByMaterial(authored) is not { } part) return _commonMaterial;
        var variant = _customParts.GetValueOrDefault(part)?.VariantMaterial ?? _customParts[CarPart.All].VariantMaterial ?? CustomizationVariant.S;
        return _uniqueMaterials.GetValueOrDefault($"{variant.ToLetter()}_{authored.Name}") ?? _materials.GetValueOrDefault(part, _commonMaterial);
    }
}
