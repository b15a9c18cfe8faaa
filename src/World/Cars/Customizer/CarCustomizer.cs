using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Customizer;

/// <summary>The customisation of one car: what is available, and what is selected.</summary>
public sealed class CarCustomizer
{
    public const float BrightnessLimit = .8f;

    public static readonly List<CarPart> EnumsCarParts = [.. Enum.GetValues<CarPart>().Where(part => part != CarPart.All)];
    public static readonly CustomizationVariant[] EnumsVariants = Enum.GetValues<CustomizationVariant>();

    private static readonly CarPart[] BodyKitParts =
    [
        CarPart.FrontBumper, CarPart.RearBumper, CarPart.Hood, CarPart.Top, CarPart.Doors, CarPart.Skirt, CarPart.Spoiler,
        CarPart.Tier, CarPart.FrontWheels, CarPart.RearWheels,
    ];

    private readonly Dictionary<CarPart, List<CustomizationVariant>> _availableParts;
    private readonly List<CustomizationVariant> _availableMaterials = [], _availableLimitedMaterials = [];
    private readonly List<Color> _availableColorMaterials = [];
    private readonly Dictionary<CarPart, CarPartCustomizer> _currentParts = [];

    /// <param name="filter">Limits what the model offers; the entry for the whole car lists the paints.</param>
    public CarCustomizer(CarGeometry geometry, IReadOnlyDictionary<CarPart, List<CustomizationVariant>>? filter)
    {
        _availableParts = InitParts(geometry, filter);
        InitMaterials(geometry, filter);
        GetPart(CarPart.All).VariantMaterial = GetDefaultVariant();
    }

    public IReadOnlyList<CustomizationVariant> AvailableMaterials => _availableMaterials;

    /// <summary>Colours of <see cref="AvailableMaterials"/>, in the same order.</summary>
    public IReadOnlyList<Color> AvailableColorMaterials => _availableColorMaterials;
    public IReadOnlyList<CustomizationVariant> AvailableLimitedMaterials => _availableLimitedMaterials;
    public IReadOnlyDictionary<CarPart, CarPartCustomizer> Parts => _currentParts;
    public Color? WindowGlassColor { get; set; }
    public Color? UnderglowColor { get; set; }
    public Color? SmokeColor { get; set; }
    public WheelsCustomizer Wheels { get; } = new();

    /// <summary>The car's id or the name of its driver, from which the plate's number is computed. Null shows the number of the model.</summary>
    public string? PlateOwner { get; set; }

    /// <summary>Decals in drawing order; the last one is on top.</summary>
    public List<CarMaterialCustomizer.DecalData> Decals { get; } = [];

    public int StockColorIndex => _availableMaterials.IndexOf(GetDefaultVariant());

    public Dictionary<CarPart, CustomizationVariant> InstalledParts =>
        _currentParts.Where(part => part.Value.VariantUpgrade is not null)
            .ToDictionary(part => part.Key, part => part.Value.VariantUpgrade!.Value);

    public static CarCustomizer From(CarState carState)
    {
        var customizer = From(carState.Customization, carState.Balance.AssetName, carState.Balance.Customize);
        customizer.PlateOwner = carState.ObjectId;
        return customizer;
    }

    public static CarCustomizer From(Customize customization, string carAssetName, CarCustomizeBalance? customizeBalance = null)
    {
        var customizer = new CarCustomizer(CarBuilder.LoadCarPrefab(carAssetName), GetPartsFilter(customizeBalance));
        var wholeCar = customizer.GetPart(CarPart.All);
        if (customization.StockMaterial is { } variant) wholeCar.VariantMaterial = variant;
        if (customization.PaintColor.ToColor() is { } color) wholeCar.Color = color;
        if (customization.PaintMaterial is { } finish) wholeCar.Paint = finish;
        customizer.UnderglowColor = customization.UnderglowColor.ToColor();
        customizer.Wheels.SelectRim(customization.Rim);
        customizer.SmokeColor = customization.SmokeColor.ToColor();
        customizer.InstallParts(customization);
        return customizer;
    }

    /// <summary>Returns the allowed variants by part. The entry for the whole car lists the paints; mirrors and trunk have none.</summary>
    public static Dictionary<CarPart, List<CustomizationVariant>>? GetPartsFilter(CarCustomizeBalance? balance) =>
        balance is null ? null : new()
        {
            [CarPart.All] = balance.Colors,
            [CarPart.FrontBumper] = balance.FrontBumper,
            [CarPart.RearBumper] = balance.RearBumper,
            [CarPart.Hood] = balance.Hood,
            [CarPart.Top] = balance.Top,
            [CarPart.Doors] = balance.Doors,
            [CarPart.Skirt] = balance.Skirt,
            [CarPart.Spoiler] = balance.Spoiler,
            [CarPart.Tier] = balance.Tier,
            [CarPart.FrontWheels] = balance.FrontWheels,
            [CarPart.RearWheels] = balance.RearWheels,
        };

    public static Dictionary<CarPart, List<CustomizationVariant>> InitParts(
        CarGeometry geometry, IReadOnlyDictionary<CarPart, List<CustomizationVariant>>? filter)
    {
        var offer = new Dictionary<CarPart, List<CustomizationVariant>>();
        foreach (var part in EnumsCarParts)
        {
            if (geometry.GetPart(part) is not { } own) continue;
            var variants = own.Variants.Distinct();
            if (filter is not null && filter.TryGetValue(part, out var allowed)) variants = variants.Where(allowed.Contains);
            offer[part] = [.. variants];
        }
        return offer;
    }

    public CustomizationVariant GetDefaultVariant() =>
        _availableMaterials.Contains(CustomizationVariant.S) ? CustomizationVariant.S : _availableMaterials.FirstOrDefault();

    public Color? GetStockColor(CustomizationVariant variant) =>
        _availableMaterials.IndexOf(variant) is >= 0 and var index ? _availableColorMaterials[index] : null;

    public List<CarPart> GetCustomizableParts() =>
        [.. EnumsCarParts.Where(part => _availableParts.TryGetValue(part, out var variants) && variants.Count > 1)];

    public List<CustomizationVariant> GetVariantsOfPart(CarPart part) => _availableParts[part];

    public CarPartCustomizer GetPart(CarPart part) =>
        _currentParts.TryGetValue(part, out var known) ? known : _currentParts[part] = new(part);

    /// <summary>Selects the variant of a part. One that is not available clears the selection, and the model shows its stock part.</summary>
    /// <returns>False when the model has no such part.</returns>
    public bool SelectPart(CarPart part, CustomizationVariant? variant)
    {
        if (!_availableParts.TryGetValue(part, out var offer)) return false;
        GetPart(part).VariantUpgrade = variant is { } wanted && offer.Contains(wanted) ? wanted : null;
        return true;
    }

    public bool SelectPartColor(CarPart part, Color? color)
    {
        GetPart(part).Color = color;
        return true;
    }

    public bool SelectPartPaint(CarPart part, PaintFinishType? finish)
    {
        GetPart(part).Paint = finish;
        return true;
    }

    public bool SelectMaterial(CustomizationVariant variant, CarPart part)
    {
        if (!_availableMaterials.Contains(variant)) return false;
        GetPart(part).VariantMaterial = variant;
        return true;
    }

    /// <summary>Selects the body kits only; paint and rims are selected separately.</summary>
    public void InstallParts(Customize customization)
    {
        foreach (var part in BodyKitParts) SelectPart(part, customization.BodyKits.GetBodyKit(part));
    }

    /// <summary>Updates the selection of a visible car after its player has changed its look.</summary>
    public void Refresh(CarState carState)
    {
        var customization = carState.Customization;
        var wholeCar = GetPart(CarPart.All);
        wholeCar.VariantMaterial = customization.StockMaterial ?? GetDefaultVariant();
        wholeCar.Color = customization.PaintColor.ToColor();
        wholeCar.Paint = customization.PaintMaterial;
        UnderglowColor = customization.UnderglowColor.ToColor();
        Wheels.SelectRim(customization.Rim);
        InstallParts(customization);
        PlateOwner = carState.ObjectId;
    }

    /// <summary>Returns a random look for a car without an owner.</summary>
    /// <param name="chance">A source with a fixed seed gives the same look each time.</param>
    public static Customize CreateRandom(string? carAssetName, IReadOnlyList<CarCustomizeRimBalance> rims, VisualRandom? chance = null)
    {
        chance ??= VisualRandom.Shared;
        if (string.IsNullOrEmpty(carAssetName)) return Customize.CreateDefault();
        var offer = InitParts(CarBuilder.LoadCarPrefab(carAssetName), null);
        var look = new Customize
        {
            SmokeColor = RandomColor(),
            UnderglowColor = RandomColor(),
            Rim = rims.Count == 0 ? null : rims[chance.Below(rims.Count)].Template,
            PaintMaterial = (PaintFinishType)chance.Below(Enum.GetValues<PaintFinishType>().Length),
            PaintColor = RandomColor(),
        };
        var kits = new CustomizeBodyKits();
        foreach (var part in BodyKitParts)
            if (part is not (CarPart.FrontWheels or CarPart.RearWheels)) kits.SetBodyKit(part, GetRandomVariant(offer, part, chance));
        look.BodyKits = kits;
        return look;

        string RandomColor() => Color.FromHsv(chance.Next(), 1, BrightnessLimit).ToHexString();
    }

    public static CustomizationVariant? GetRandomVariant(IReadOnlyDictionary<CarPart, List<CustomizationVariant>> parts, CarPart part, VisualRandom? chance = null) =>
        parts.TryGetValue(part, out var variants) && variants.Count > 0 ? variants[(chance ?? VisualRandom.Shared).Below(variants.Count)] : null;

    private void InitMaterials(CarGeometry geometry, IReadOnlyDictionary<CarPart, List<CustomizationVariant>>? filter)
    {
        var allowed = filter?.GetValueOrDefault(CarPart.All) ?? [];
        foreach (var variant in EnumsVariants)
        {
            if (allowed.Count > 0 && !allowed.Contains(variant)) continue;
            if (Array.Find(geometry.StockPaintMaterials, paint => paint.Name == variant.ToLetter()) is { } paint)
            {
                _availableMaterials.Add(variant);
                _availableColorMaterials.Add(paint.Color);
            }
            else if (variant == CustomizationVariant.X) _availableLimitedMaterials.Add(variant);
        }
    }
}
