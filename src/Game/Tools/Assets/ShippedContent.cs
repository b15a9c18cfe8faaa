using QVX;
using QVX.Presentation;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Tools;

/// <summary>What there is to prepare and to check, read from the content. For tools; the balance must have been loaded.</summary>
public static class ShippedContent
{
    /// <summary>Cars that may be shipped.</summary>
    public static string[] Cars => [.. Balance.Cars.Where(car => !car.Hide).Select(car => car.AssetName)];

    /// <summary>Scenes that races take place in.</summary>
    public static string[] Tracks => [.. Catalogue.Entries.Select(entry => entry.Address)
        .Where(address => address.StartsWith("Race", StringComparison.Ordinal) && !address.Contains('/')).Order(StringComparer.Ordinal)];

    public static string[] Rims => [.. Balance.Rims.Select(rim => rim.Template)];

    /// <summary>The two colours in which a car leaves the factory, by its name and the letter of that look.</summary>
    public static IReadOnlyDictionary<string, string[]> FactoryColors => Cars
        .Select(asset => (Asset: asset, Source: CarSource.Of(asset))).Where(car => car.Source is not null)
        .ToDictionary(car => $"{car.Asset}{CustomizationVariant.S}", car => (string[])[ToHex(car.Source!.Blueprint.Colours.Paint), ToHex(car.Source.Blueprint.Colours.Second)]);

    private static string ToHex(string color) => color.TrimStart('#').ToUpperInvariant();

    private static GameBalance Balance => GameContent.Balance ?? throw new InvalidOperationException("The balance has not been loaded yet.");
}
