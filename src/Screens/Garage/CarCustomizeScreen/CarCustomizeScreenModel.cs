using Q2X;
using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>
/// A look that the player tries on a copy of his car. Whatever shows the copy shows each change at once. What a change is, is
/// for the rules to say: the basket holds exactly what the workshop would be paid for.
/// </summary>
public sealed partial class CarCustomizeScreenModel
{
    public const string DefaultSmokeColorHex = CustomizationExtensions.DefaultSmokeColor;

    public static readonly Color DefaultSmokeColor = Color.Parse(DefaultSmokeColorHex);

    private CarCustomizer _carCustomizer = null!;
    private Customize _stored;

    public CarCustomizePart CustomizePart { get; private set; }
    public string CarObjectId { get; private set; } = "";
    public IWorkshopService Workshop { get; private set; } = null!;

    /// <summary>The copy. Null before a car was chosen.</summary>
    public CarState? CurrentCar { get; private set; }
    public bool ShopIsVisible { get; set; }

    /// <summary>The basket asks what becomes of its lines: the player wants to go.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>The order is on its way.</summary>
    public bool IsSending { get; set; }

    /// <summary>The car is being styled: nothing can be changed now.</summary>
    public bool IsUiLocked { get; private set; }

    public IReadOnlyList<CustomizationVariant> StockColors { get; private set; } = [];
    public IReadOnlyList<CarPart> BodyKitGroups { get; private set; } = [];
    public CarPart? CurrentBodyKitGroup { get; private set; }

    /// <summary>Empty while the player chooses one.</summary>
    public string CurrentRimBrand { get; private set; } = "";

    public Customize Look => CurrentCar!.Customization;

    // What the copy wears, and what the real car does.
    public string? SelectedRim => Look.Rim;
    public string? InstalledRim => _stored.Rim;
    public CustomizationVariant? SelectedBodyKit => CurrentBodyKitGroup is { } group ? KitOf(Look, group) : null;
    public CustomizationVariant? InstalledBodyKit => CurrentBodyKitGroup is { } group ? KitOf(_stored, group) : null;
    public PaintFinishType? InstalledMaterial => _stored.PaintMaterial;

    public CustomizationVariant CurrentStockColor => EffectiveStock(Look);
    public Color? StockColor => _carCustomizer.GetStockColor(CurrentStockColor);
    public Color? PaintColor => Look.PaintColor.ToColor();
    public Color? UnderglowColor => Look.UnderglowColor.ToColor();
    public Color SmokeColor => Look.SmokeColor.ToColor() ?? DefaultSmokeColor;
    public bool HasOwnPaint => !string.IsNullOrEmpty(Look.PaintColor) || Look.PaintMaterial is not null;

    /// <summary>Where the picker stands.</summary>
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

    /// <summary>Of the chosen brand, as far as this car may have them.</summary>
    public IEnumerable<CarCustomizeRimBalance> Rims => Services.Balance.Rims.Where(rim => rim.Brand.BrandName == CurrentRimBrand && CheckRimEdition(rim) && CheckHiddenRims(rim));

    public IReadOnlyList<CustomizationVariant> BodyKits => CurrentBodyKitGroup is { } group ? _carCustomizer.GetVariantsOfPart(group) : [];

    public void Setup(CarStateObject car, IWorkshopService workshop)
    {
        (CarObjectId, Workshop, CurrentCar) = (car.Id, workshop, car.State.Copy());
        _carCustomizer = CarCustomizer.From(CurrentCar);
        var usual = _carCustomizer.GetDefaultVariant();
        StockColors = [.. _carCustomizer.AvailableMaterials.OrderByDescending(variant => variant == usual), .. _carCustomizer.AvailableLimitedMaterials];
        BodyKitGroups = [.. _carCustomizer.GetCustomizableParts().Where(part => part.GetCustomizationPartByBodyKit() is not null)];
        ShopIsVisible = IsLeaving = false;
        SetupPrices();
        SetCustomizePart(CarCustomizePart.None);
        Update();
    }

    /// <summary>Reads what the real car wears now.</summary>
    public void Update()
    {
        if (CurrentCar is null || Services.User.GetUserCarByServerId(CarObjectId) is not { } car) return;
        (_stored, IsUiLocked) = (car.State.Customization, car.State.CustomizationState.IsInstalling());
        UpdateGoods();
    }

    public void SetCustomizePart(CarCustomizePart part) => (CustomizePart, CurrentBodyKitGroup, CurrentRimBrand) = (part, null, "");

    /// <summary>Back to the brands, and from there to the list of parts.</summary>
    public void ResetRimBrand()
    {
        if (CurrentRimBrand.Length == 0) SetCustomizePart(CarCustomizePart.None);
        CurrentRimBrand = "";
    }

    /// <summary>Back to the groups, and from there to the list of parts.</summary>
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

    /// <summary>A dealer's colour takes the player's own off.</summary>
    public void SelectStockColor(CustomizationVariant variant) => Change(Look with { StockMaterial = variant, PaintColor = null, PaintMaterial = null });

    public Color? GetStockColor(CustomizationVariant variant) => _carCustomizer.GetStockColor(variant);

    /// <summary>Of what is open. The first own paint is of the normal finish.</summary>
    public void ChangeColor(Color color)
    {
        var text = color.ToHexString();
        if (CustomizePart == CarCustomizePart.CustomPaint) Change(Look with { PaintColor = text, PaintMaterial = Look.PaintMaterial ?? PaintFinishType.NORMAL });
        else if (CustomizePart == CarCustomizePart.UnderglowLight) Change(Look with { UnderglowColor = text });
        else if (CustomizePart == CarCustomizePart.Smoke) Change(Look with { SmokeColor = text });
    }

    public void ChangeMaterial(PaintFinishType? material) => Change(Look with { PaintMaterial = material });
    public void RemoveUnderglowColor() => Change(Look with { UnderglowColor = null });
    public void SelectRimBrand(string brand) => CurrentRimBrand = brand;
    public void SelectRim(string rim) => Change(Look with { Rim = rim });

    public void SelectBodyKitGroup(CarPart part) => CurrentBodyKitGroup = part;

    public void SelectBodyKit(CustomizationVariant variant)
    {
        var kits = Look.BodyKits;
        kits.SetBodyKit(CurrentBodyKitGroup, variant);
        Change(Look with { BodyKits = kits });
    }

    /// <summary>Takes back what was changed in the open part.</summary>
    public void Reset()
    {
        foreach (var part in OpenParts()) DeleteGoods(part);
    }

    public void ResetAll() => Change(_stored);

    /// <summary>Takes one change back.</summary>
    public void DeleteGoods(CustomizationPart part) => Change(Look.With(part, _stored));

    private void Change(Customize look)
    {
        // What looks like the car as it is must not be taken for a change: stored looks have several ways to say "nothing".
        if (string.IsNullOrEmpty(look.PaintColor) && string.IsNullOrEmpty(_stored.PaintColor)) look.PaintColor = _stored.PaintColor;
        if (string.IsNullOrEmpty(look.UnderglowColor) && string.IsNullOrEmpty(_stored.UnderglowColor)) look.UnderglowColor = _stored.UnderglowColor;
        if (IsWhite(look.SmokeColor) && IsWhite(_stored.SmokeColor)) look.SmokeColor = _stored.SmokeColor;
        // Nor does anybody pay for a dealer's colour below his own paint.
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

    private bool CheckRimEdition(CarCustomizeRimBalance rim) =>
        string.IsNullOrEmpty(rim.Edition) || CurrentCar!.Edition?.Contains(rim.Edition, StringComparison.Ordinal) == true;

    private bool CheckHiddenRims(CarCustomizeRimBalance rim) => !rim.HiddenInCars.Contains(CurrentCar!.Balance.AssetName);

    private static CustomizationVariant KitOf(Customize look, CarPart part) => look.BodyKits.GetBodyKit(part) ?? CustomizationVariant.S;

    private CustomizationVariant EffectiveStock(Customize look) => look.StockMaterial ?? _carCustomizer.GetDefaultVariant();
    private static bool IsNormal(PaintFinishType? finish) => finish is null or PaintFinishType.NORMAL;
    private static bool IsWhite(string? smoke) => string.IsNullOrEmpty(smoke) || smoke == DefaultSmokeColorHex;
}
