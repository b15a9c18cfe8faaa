using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>All that a back end needs to run a race again.</summary>
[Record]
public sealed class RaceValidationDetails
{
    public CarRaceDetails PlayerRaceDetails { get; set; }
    public CarRaceDetails OpponentRaceDetails { get; set; }
    public TrackSettings TrackSettings { get; set; }

    /// <summary>Of campaign races only.</summary>
    public CampaignDetails CampaignDetails { get; set; }

    /// <summary>Of division races only.</summary>
    public DivisionsDetails DivisionsDetails { get; set; }

    public string? PlayerCarAssetName { get; set; }
    public string? OpponentCarAssetName { get; set; }
}

/// <param name="CampaignRace">The race's record.</param>
[Record]
public record struct CampaignDetails(string? CampaignRace);

/// <param name="Subdivision">The subdivision's record.</param>
/// <param name="RandomSeed">What the bot's car was drawn from.</param>
[Record]
public record struct DivisionsDetails(string? Subdivision, ulong RandomSeed);

/// <summary>The car that a player races with.</summary>
[Record]
public sealed class RacePlayerCar
{
    public string? PlayerId { get; set; }
    public string? CarObjectId { get; set; }
    public CarState? CarState { get; set; }
}
