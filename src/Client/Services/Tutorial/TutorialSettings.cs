using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tutorial;

public sealed record TutorialSettings
{
    public bool TutorialIsEnabled { get; init; } = true;

    /// <summary>A new player begins with a race that teaches him.</summary>
    public bool RaceEnabled { get; init; } = true;

    /// <summary>For developers: everything comes again each time.</summary>
    public bool AlwaysStart { get; init; }
}

/// <summary>The strip of the first race.</summary>
public sealed record SettingsRace
{
    public string SceneName { get; init; } = "RaceDownTownDay";
    public Distance Distance { get; init; } = Distance.Distance14;
    public bool HasBurnout { get; init; }
    public bool ItsRain { get; init; }
}

/// <summary>The car that is lent for the first race.</summary>
public sealed record SettingsCar
{
    /// <summary>The name of its model.</summary>
    public required string CarAsset { get; init; }
    public CustomizationVariant StockPaint { get; init; } = CustomizationVariant.S;

    /// <summary>Parts that are not the car's usual ones; null takes a part off.</summary>
    public IReadOnlyDictionary<CarPart, CustomizationVariant?> Parts { get; init; } = new Dictionary<CarPart, CustomizationVariant?>();
    public RaceCarUpgradeParams Upgrades { get; init; }

    public Customize Customization
    {
        get
        {
            var kits = new CustomizeBodyKits();
            foreach (var (part, variant) in Parts) kits.SetBodyKit(part, variant);
            return new() { BodyKits = kits, StockMaterial = StockPaint };
        }
    }
}
