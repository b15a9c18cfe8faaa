using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Tutorial;

/// <summary>
/// The car that is lent for the first race. To lend another, set <see cref="CarAsset"/>, call <see cref="OnCarNameValueChanged"/>, and
/// then choose among its paints and parts.
/// </summary>
public sealed record SettingsCar
{
    /// <summary>Folder of the car models.</summary>
    public const string CarsPath = "cars";

    private CarCustomizer? _carCustomizer;

    /// <summary>The name of its model.</summary>
    public required string CarAsset { get; set; }
    public CustomizationVariant StockPaint { get; set; } = CustomizationVariant.S;

    /// <summary>Parts that differ from the car's standard ones.</summary>
    public IReadOnlyList<CarParts> Parts { get; set; } = [];
    public RaceCarUpgradeParams Upgrades { get; init; }

    public Customize Customization
    {
        get
        {
            var kits = new CustomizeBodyKits();
            foreach (var entry in Parts) kits.SetBodyKit(entry.Part, entry.Variant);
            return new() { BodyKits = kits, StockMaterial = StockPaint };
        }
    }

    public static bool IsCarsPathExist => GetCarNames().Length > 0;
    public static bool CarsPathIsNotExist => !IsCarsPathExist;

    /// <summary>Whether the car's model is loaded, and with it the available paints and parts.</summary>
    public bool IsCarSetup => CarAsset.Length > 0 && _carCustomizer is not null;

    public static string[] GetCarNames() => Assets.NamesIn(CarsPath);

    public IReadOnlyList<CustomizationVariant> GetStockPaintMaterials() => _carCustomizer?.AvailableMaterials ?? [];

    public void OnCarNameValueChanged() => SelectCar();

    /// <summary>Loads the model and selects the paint and parts of a new car.</summary>
    private void SelectCar()
    {
        var customizer = _carCustomizer = new(CarBuilder.LoadCarPrefab(CarAsset), null);
        StockPaint = customizer.GetDefaultVariant();
        Parts = [.. customizer.GetCustomizableParts().Select(part => new CarParts(part, StockPaint, customizer.GetVariantsOfPart(part)))];
    }

    /// <summary>The variant chosen for one part.</summary>
    public sealed class CarParts(CarPart part, CustomizationVariant? current, IEnumerable<CustomizationVariant> available)
    {
        public const string None = "none";

        public CarPart Part => part;

        /// <summary>One of <see cref="Variants"/>.</summary>
        public string VariantName { get; set; } = current?.ToString() ?? None;

        /// <summary>Names of the available variants.</summary>
        public IReadOnlyList<string> Variants { get; } = [.. current is null ? [None] : Array.Empty<string>(), .. available.Select(static variant => variant.ToString())];

        /// <summary>Null removes the part.</summary>
        public CustomizationVariant? Variant => Enum.TryParse<CustomizationVariant>(VariantName, out var variant) ? variant : null;

        public IEnumerable<CarPart> GetPart() => [part];
    }
}
