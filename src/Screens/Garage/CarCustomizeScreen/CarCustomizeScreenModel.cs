using Q2X;
using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>
/// The look that the player tries on a copy of their car; every view of the copy shows each change at once. The rules decide what
/// counts as a change, so the basket holds exactly what the workshop charges for.
/// </summary>
public sealed partial class CarCustomizeScreenModel
{
    public const string DefaultSmokeColorHex = CustomizationExtensions.DefaultSmokeColor;

    public static readonly Color DefaultSmokeColor = Color.Parse(DefaultSmokeColorHex);

    private CarCustomizer _carCustomizer = null!;
    private Customize _stored;

    /// <summary>The stock colour that was chosen before custom paint covered it.</summary>
    private CustomizationVariant? _coveredStock;

    public CarCustomizePart CustomizePart { get; private set; }
    public string CarObjectId { get; private set; } = "";
    public IWorkshopService Workshop { get; private set; } = null!;

    /// <summary>The copy that the player edits; null until a car was chosen.</summary>
    public CarState? CurrentCar { get; private set; }
    public bool ShopIsVisible { get; set; }

    /// <summary>Whether the player is leaving, so that the basket asks whether to buy or discard the changes.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>Whether an order was sent and is not answered yet.</summary>
    public bool IsSending { get; set; }

    /// <summary>Whether the workshop is styling the car; nothing can be changed meanwhile.</summary>
    public bool IsUiLocked { get; private set; }

    public IReadOnlyList<CustomizationVariant> StockColors { get; private set; } = [];
    public IReadOnlyList<CarPart> BodyKitGroups { get; private set; } = [];
    public CarPart? CurrentBodyKitGroup { get; private set; }

    /// <summary>Empty while the player chooses one.</summary>
    public string CurrentRimBrand { get; private set; } = "";

    public Customize Look => CurrentCar!.Customization;

    // "Selected" is what the copy has, "installed" what the real car has.
    public string? SelectedRim => Look.Rim;
    public string? InstalledRim => _stored.Rim;

    /// <summary>The rim that the model is sold with; null for those of its blueprint.</summary>
    public string? FactoryRim => CurrentCar!.Balance.PreinstalledCustomize?.Rim;
    public CustomizationVariant? SelectedBodyKit => CurrentBodyKitGroup is { } group ? KitOf(Look, group) : null;
    public CustomizationVariant? InstalledBodyKit => CurrentBodyKitGroup is { } group ? KitOf(_stored, group) : null;
    public PaintFinishType? InstalledMaterial => _stored.PaintMaterial;

    public CustomizationVariant CurrentStockColor => EffectiveStock(Look);
    public Color? StockColor => _carCustomizer.GetStockColor(CurrentStockColor);
    public Color? PaintColor => Look.PaintColor.ToColor();
    public Color? UnderglowColor => Look.UnderglowColor.ToColor();
    public Color SmokeColor => Look.SmokeColor.ToColor() ?? DefaultSmokeColor;
    public bool HasCustomPaint => !string.IsNullOrEmpty(Look.PaintColor) || Look.PaintMaterial is not null;

    /// <summary>The colour that the picker shows.</summary>
    public Color? CurrentColor => CustomizePart switch
    {
        CarCustomizePart.CustomPaint => PaintColor ?? StockColor,
        CarCustomizePart.UnderglowLight => UnderglowColor,
        CarCustomizePart.Smoke => SmokeColor,
        _ => null,
    };

    public bool HasUninstallUnderglowButton => CustomizePart == CarCustomizePart.UnderglowLight && UnderglowColor is not null;
    public bool HasDefaultSmokeButton => CustomizePart == CarCustomizePart.Smoke && SmokeColor != DefaultSmokeColor;

    public IEnumerable<BrandBalance> RimBrands => Services.Balance.Rims.Select(rim => rim.Brand).DistinctBy(brand => brand.BrandName);

    /// <summary>The rims of the chosen brand that are available for this car.</summary>
    public IEnumerable<CarCustomizeRimBalance> Rims => Services.Balance.Rims.Where(rim => rim.Brand.BrandName == CurrentRimBrand && rim.CheckRimEdition(CurrentCar!) && rim.CheckHiddenRims(CurrentCar!));

    public IReadOnlyList<CustomizationVariant> BodyKits => CurrentBodyKitGroup is { } group ? _carCustomizer.GetVariantsOfPart(group) : [];

    public void Setup(CarStateObject car, IWorkshopService workshop)
    {
        (CarObjectId, Workshop, CurrentCar) = (car.Id, workshop, car.State.Copy());
        _carCustomizer = CarCustomizer.From(CurrentCar);
        var stock = _carCustomizer.GetDefaultVariant();
        StockColors = [.. _carCustomizer.AvailableMaterials.OrderByDescending(variant => variant == stock), .. _carCustomizer.AvailableLimitedMaterials];
        BodyKitGroups = [.. _carCustomizer.GetCustomizableParts().Where(part => part.GetCustomizationPartByBodyKit() is not null)];
        ShopIsVisible = IsLeaving = false;
        SetupPrices();
        SetCustomizePart(CarCustomizePart.None);
        Update();
    }

    /// <summary>Reads the current look of the real car.</summary>
    public void Update()
    {
        if (CurrentCar is null || Services.User.GetUserCarByServerId(CarObjectId) is not { } car) return;
        (_stored, IsUiLocked) = (car.State.Customization, car.State.CustomizationState.IsInstalling());
        UpdateGoods();
    }

    public void SetCustomizePart(CarCustomizePart part) => (CustomizePart, CurrentBodyKitGroup, CurrentRimBrand) = (part, null, "");

    /// <summary>Goes back to the brands, and from there to the list of parts.</summary>
    public void ResetRimBrand()
    {
        if (CurrentRimBrand.Length == 0) SetCustomizePart(CarCustomizePart.None);
        CurrentRimBrand = "";
    }

    /// <summary>Goes back to the groups, and from there to the list of parts.</summary>
    public void ResetBodyKitGroup()
    {
        if (CurrentBodyKitGroup is null) SetCustomizePart(CarCustomizePart.None);
        CurrentBodyKitGroup = null;
    }

    public bool IsTabAvailable(CarCustomizePart part) => part switch
    {
        CarCustomizePart.BodyKits => BodyKitGroups.Count > 0,
        CarCustomizePart.StockPaint => StockColors.Count > 1,
        CarCustomizePart.None or CarCustomizePart.Decals => false,
        _ => true,
    };

    /// <summary>Selects a stock colour, which removes the custom paint.</summary>
    public void SelectStockColor(CustomizationVariant variant) => Change(Look with { StockMaterial = variant, PaintColor = null, PaintMaterial = null });

    public Color? GetStockColor(CustomizationVariant variant) => _carCustomizer.GetStockColor(variant);

    /// <summary>Changes the colour of the open part. The first custom paint gets the normal finish.</summary>
    public void ChangeColor(Color color)
    {
        var text = color.ToHexString();
        if (CustomizePart == CarCustomizePart.CustomPaint)
        {
            if (string.IsNullOrEmpty(Look.PaintColor)) _coveredStock = Look.StockMaterial;
            Change(Look with { PaintColor = text, PaintMaterial = Look.PaintMaterial ?? PaintFinishType.NORMAL });
        }
        else if (CustomizePart == CarCustomizePart.UnderglowLight) Change(Look with { UnderglowColor = text });
        else if (CustomizePart == CarCustomizePart.Smoke) Change(Look with { SmokeColor = text });
    }

    public void ChangeMaterial(PaintFinishType? material) => Change(Look with { PaintMaterial = material });
    public void RemoveUnderglowColor() => Change(Look with { UnderglowColor = null });
    public void SelectRimBrand(string brand) => CurrentRimBrand = brand;
    public void SelectRim(string? rim) => Change(Look with { Rim = rim });

    public void SelectBodyKitGroup(CarPart part) => CurrentBodyKitGroup = part;

    public void SelectBodyKit(CustomizationVariant variant)
    {
        var kits = Look.BodyKits;
        kits.SetBodyKit(CurrentBodyKitGroup, variant);
        Change(Look with { BodyKits = kits });
    }

    /// <summary>Reverts the changes in the open part. Without its custom paint, the car has the stock colour that was chosen before.</summary>
    public void Reset()
    {
        var isUncovered = CustomizePart == CarCustomizePart.CustomPaint && !string.IsNullOrEmpty(Look.PaintColor);
        foreach (var part in OpenParts()) DeleteGoods(part);
        if (isUncovered) Change(Look with { StockMaterial = _coveredStock });
    }

    public void ResetAll() => Change(_stored);

    /// <summary>Reverts one change.</summary>
    public void DeleteGoods(CustomizationPart part) => Change(Look.With(part, _stored));

    private void Change(Customize look)
    {
        // A look that equals the stored one must not count as a change: "nothing" is stored in several ways.
        if (string.IsNullOrEmpty(look.PaintColor) && string.IsNullOrEmpty(_stored.PaintColor)) look.PaintColor = _stored.PaintColor;
        if (string.IsNullOrEmpty(look.UnderglowColor) && string.IsNullOrEmpty(_stored.UnderglowColor)) look.UnderglowColor = _stored.UnderglowColor;
        if (IsWhite(look.SmokeColor) && IsWhite(_stored.SmokeColor)) look.SmokeColor = _stored.SmokeColor;
        // A stock colour under custom paint is not charged for.
        if (!string.IsNullOrEmpty(look.PaintColor) || EffectiveStock(look) == EffectiveStock(_stored)) look.StockMaterial = _stored.StockMaterial;
        if (look.PaintColor == _stored.PaintColor && IsNormal(look.PaintMaterial) && IsNormal(_stored.PaintMaterial)) look.PaintMaterial = _stored.PaintMaterial;
        foreach (var part in BodyKitGroups)
        {
            if (KitOf(look, part) != KitOf(_stored, part)) continue;
            var kits = look.BodyKits;
            kits.SetBodyKit(part, _stored.BodyKits.GetBodyKit(part));
            look.BodyKits = kits;
        }
        CurrentCar!.Customization = look;
        UpdateGoods();
    }

    private static CustomizationVariant KitOf(Customize look, CarPart part) => look.BodyKits.GetBodyKit(part) ?? CustomizationVariant.S;

    private CustomizationVariant EffectiveStock(Customize look) => look.StockMaterial ?? _carCustomizer.GetDefaultVariant();
    private static bool IsNormal(PaintFinishType? finish) => finish is null or PaintFinishType.NORMAL;
    private static bool IsWhite(string? smoke) => string.IsNullOrEmpty(smoke) || smoke == DefaultSmokeColorHex;
}
