using QVX.Serialization;

namespace QVX.Cloud.Shared.Data;

/// <summary>An opponent found for a race between players.</summary>
[Record]
public sealed class OpponentMatchingDetails(
    string? playerId, string? ticketId, string? carId, string? externalCarId, string? matchMode, int eloRating, int gearScore)
{
    public string? PlayerId { get; set; } = playerId;
    public string? TicketId { get; set; } = ticketId;
    public string? CarId { get; set; } = carId;

    /// <summary>The id of the car's model.</summary>
    public string? ExternalCarId { get; set; } = externalCarId;

    public string? PlayerName { get; set; }
    public string? CountryCode { get; set; }
    public string? MatchMode { get; set; } = matchMode;
    public int EloRating { get; set; } = eloRating;
    public int GearScore { get; set; } = gearScore;
}

/// <summary>A player's settings for the matchmaking.</summary>
[Record]
public sealed record MatchMakingSettings(string? MatchMakingMode, string? CarId, string? TicketId);
