using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Race;

/// <summary>Which race is run. Everybody who takes part in it shares this one record.</summary>
public sealed class RaceSettings
{
    public RaceModeBalance? RaceBalance { get; set; }

    /// <summary>Only of campaign races.</summary>
    public CampaignRaceBalance? CampaignRace { get; set; }

    /// <summary>Only of division races.</summary>
    public SubdivisionBalance? Subdivision { get; set; }

    /// <summary>From which the opponent's driver is drawn, and in a division race his car: see <see cref="RaceRival"/>. 0 draws anew.</summary>
    public ulong UpgradesRandomSeed { get; set; }

    public Distance RaceDistance { get; set; }
    public Surface RaceSurface { get; set; }
    public string? OwnerCar { get; set; }

    /// <summary>None for a race alone.</summary>
    public string? OpponentCar { get; set; }
    public string? OpponentName { get; set; }
    public int OpponentEloRating { get; set; }
    public int OpponentGearscore { get; set; }
    public RaceCarUpgradeParams PlayerUpgrades { get; set; }

    /// <summary>None takes the look of the player's current car.</summary>
    public Customize? PlayerCustomization { get; set; }
    public RaceCarUpgradeParams OpponentUpgrades { get; set; }
    public bool HasBurnout { get; set; }

    /// <summary>The player launches his car himself. For races alone, where he practises it.</summary>
    public bool IsManualStart { get; set; }
    public TrafficLightBalance? TrafficLightBalance { get; set; }
    public RaceFeatureSettings? FeatureSettings { get; set; }

    /// <summary>The throttle is pulled, not tapped; the burnout is then judged more finely.</summary>
    public bool IsAccelerometerSlider { get; set; } = true;
}

/// <summary>What a race on the device needs to know of its opponent and track.</summary>
public sealed record RaceEssentials(CarBalance OpponentCar, RaceCarUpgradeParams Upgrades, Distance Distance, string SceneName, Surface Surface);

/// <summary>How a race ended, for those who listen for it.</summary>
public sealed class RaceEndEssentials
{
    /// <summary>The back end's; empty for a race that it did not grant.</summary>
    public string RaceId { get; set; } = "";
    public RaceSettings Settings { get; set; } = null!;

    /// <summary>Seconds.</summary>
    public float PlayerTime { get; set; }
    public float OpponentTime { get; set; }
    public CarRaceStats RaceStats { get; set; } = CarRaceStats.Empty;

    /// <summary>As whoever validated the race saw it.</summary>
    public bool IsWin { get; set; }

    /// <summary>The race scene's name.</summary>
    public string RaceLocation { get; set; } = "";
}
