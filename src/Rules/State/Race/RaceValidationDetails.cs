using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>Everything that a back end needs to replay a race.</summary>
[Record]
public sealed class RaceValidationDetails
{
    public CarRaceDetails PlayerRaceDetails { get; set; }
    public CarRaceDetails OpponentRaceDetails { get; set; }
    public TrackSettings TrackSettings { get; set; }

    /// <summary>Only for campaign races.</summary>
    public CampaignDetails CampaignDetails { get; set; }

    /// <summary>Only for division races.</summary>
    public DivisionsDetails DivisionsDetails { get; set; }

    public string? PlayerCarAssetName { get; set; }
    public string? OpponentCarAssetName { get; set; }
}

/// <param name="CampaignRace">The name of the race's record.</param>
[Record]
public record struct CampaignDetails(string? CampaignRace);

/// <param name="Subdivision">The name of the subdivision's record.</param>
/// <param name="RandomSeed">The seed for the bot's car.</param>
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
