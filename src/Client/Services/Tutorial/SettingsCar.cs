using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Tutorial;

/// <summary>
/// The car that is lent for the first race. Whoever lends another names it, calls <see cref="OnCarNameValueChanged"/>, and then
/// chooses among its paints and parts.
/// </summary>
public sealed record SettingsCar
{
    /// <summary>Where the models of cars lie.</summary>
    public const string CarsPath = "cars";

    private CarCustomizer? _carCustomizer;

    /// <summary>The name of its model.</summary>
    public required string CarAsset { get; set; }
    public CustomizationVariant StockPaint { get; set; } = CustomizationVariant.S;

    /// <summary>Those that are not the car's usual ones.</summary>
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

    /// <summary>The car's model is here, and with it what there is to choose.</summary>
    public bool IsCarSetup => CarAsset.Length > 0 && _carCustomizer is not null;

    public static string[] GetCarNames() => Assets.NamesIn(CarsPath);

    public IReadOnlyList<CustomizationVariant> GetStockPaintMaterials() => _carCustomizer?.AvailableMaterials ?? [];

    public void OnCarNameValueChanged() => SelectCar();

    /// <summary>Begins with what the car wears when it is new.</summary>
    private void SelectCar()
    {
        var customizer = _carCustomizer = new(CarBuilder.LoadCarPrefab(CarAsset), null);
        StockPaint = customizer.GetDefaultVariant();
        Parts = [.. customizer.GetCustomizableParts().Select(part => new CarParts(part, StockPaint, customizer.GetVariantsOfPart(part)))];
    }

    /// <summary>What stands in the place of one part.</summary>
    public sealed class CarParts(CarPart part, CustomizationVariant? current, IEnumerable<CustomizationVariant> available)
    {
        public const string None = "none";

        public CarPart Part => part;

        /// <summary>One of <see cref="Variants"/>.</summary>
        public string VariantName { get; set; } = current?.ToString() ?? None;

        /// <summary>Names to choose from.</summary>
        public IReadOnlyList<string> Variants { get; } = [.. current is null ? [None] : Array.Empty<string>(), .. available.Select(static variant => variant.ToString())];

        /// <summary>Null takes the part off.</summary>
        public CustomizationVariant? Variant => Enum.TryParse<CustomizationVariant>(VariantName, out var variant) ? variant : null;

        public IEnumerable<CarPart> GetPart() => [part];
    }
}
