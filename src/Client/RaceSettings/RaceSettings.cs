using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Race;

/// <summary>Settings of one race, shared by everything that takes part in it.</summary>
public sealed class RaceSettings
{
    public RaceModeBalance? RaceBalance { get; set; }

    /// <summary>Set for campaign races only.</summary>
    public CampaignRaceBalance? CampaignRace { get; set; }

    /// <summary>Set for division races only.</summary>
    public SubdivisionBalance? Subdivision { get; set; }

    /// <summary>The id of the duel's match; null for other races.</summary>
    public string? DuelId { get; set; }

    /// <summary>Seed for the opponent's driver and, in a division race, their car: see <see cref="RaceRival"/>. 0 picks a new one.</summary>
    public ulong UpgradesRandomSeed { get; set; }

    public Distance RaceDistance { get; set; }
    public Surface RaceSurface { get; set; }
    public string? OwnerCar { get; set; }

    /// <summary>Null for a race without an opponent.</summary>
    public string? OpponentCar { get; set; }
    public string? OpponentName { get; set; }
    public int OpponentEloRating { get; set; }
    public int OpponentGearscore { get; set; }
    public RaceCarUpgradeParams PlayerUpgrades { get; set; }

    /// <summary>Null for the look of the player's current car.</summary>
    public Customize? PlayerCustomization { get; set; }
    public RaceCarUpgradeParams OpponentUpgrades { get; set; }
    public bool HasBurnout { get; set; }

    /// <summary>Whether the player launches the car themselves. For solo races, where they practise it.</summary>
    public bool IsManualStart { get; set; }
    public TrafficLightBalance? TrafficLightBalance { get; set; }
    public RaceFeatureSettings? FeatureSettings { get; set; }

    /// <summary>Whether the throttle is a slider instead of a button; the burnout is then graded more finely.</summary>
    public bool IsAccelerometerSlider { get; set; } = true;
}

/// <summary>The opponent and track of a race that runs on the device.</summary>
public sealed record RaceEssentials(CarBalance OpponentCar, RaceCarUpgradeParams Upgrades, Distance Distance, string SceneName, Surface Surface);

/// <summary>The result of a race, for event listeners.</summary>
public sealed class RaceEndEssentials
{
    /// <summary>The back end's race id; empty for a race that it did not grant.</summary>
    public string RaceId { get; set; } = "";
    public RaceSettings Settings { get; set; } = null!;

    /// <summary>Seconds; 0 after a false start.</summary>
    public float PlayerTime { get; set; }
    public float OpponentTime { get; set; }
    public CarRaceStats RaceStats { get; set; } = CarRaceStats.Empty;

    /// <summary>Whether the player has won, according to the party that validated the race.</summary>
    public bool IsWin { get; set; }

    /// <summary>The race scene's name.</summary>
    public string RaceLocation { get; set; } = "";
}
