using QVX;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;

/// <summary>What there is to prepare and to check, read from the content. For tools; the balance must have been loaded.</summary>
public static class AssetsConfig
{
    private const int CarsForTesting = 5;

    /// <summary>Cars that may be shipped.</summary>
    public static string[] STOCK_CARS_WHITELIST => [.. Balance.Cars.Where(car => !car.Hide).Select(car => car.AssetName)];

    public static string[] STOCK_CARS_FOR_TESTING => STOCK_CARS_WHITELIST[..Math.Min(CarsForTesting, STOCK_CARS_WHITELIST.Length)];

    /// <summary>Scenes that races take place in.</summary>
    public static string[] TRACKS_WHITELIST => [.. Catalogue.Entries.Select(entry => entry.Address).Where(address => address.StartsWith("Race", StringComparison.Ordinal) && !address.Contains('/')).Order(StringComparer.Ordinal)];

    public static string[] RIMS_WHITELIST => [.. Balance.Rims.Select(rim => rim.Template)];

    /// <summary>The two colours in which a car leaves the factory, by its name and the letter of that look.</summary>
    public static IReadOnlyDictionary<string, string[]> CARS_COLORS => STOCK_CARS_WHITELIST
        .Select(asset => (Asset: asset, Source: CarSource.Of(asset))).Where(car => car.Source is not null)
        .ToDictionary(car => $"{car.Asset}{CustomizationVariant.S}", car => (string[])[ToHex(car.Source!.Blueprint.Colours.Paint), ToHex(car.Source.Blueprint.Colours.Second)]);

    private static string ToHex(string color) => color.TrimStart('#').ToUpperInvariant();

    private static GameBalance Balance => GameContent.Balance ?? throw new InvalidOperationException("The balance has not been loaded yet.");
}
