using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Aggregate.Events;

/// <summary>The result of the search for an opponent.</summary>
[Record]
public sealed class PvpInitializedEvent : IAggregateEvent<PvpAggregate>
{
    /// <summary>The error for a player whose last duel is still running. It continues for a while after the player has left it.</summary>
    public const string LastDuelRuns = "The player's last duel is not over.";

    public bool Success { get; set; }
    public string? ErrorMessage { get; set; }

    /// <summary>The players' details, not only their ids.</summary>
    public OpponentMatchingDetails[]? MatchedPlayerIds { get; set; }

    public string? MatchId { get; set; }
    public string? Region { get; set; }
    public string? Ip { get; set; }
    public string? Port { get; set; }
    public string? ClientKey { get; set; }
    public MatchStakesPod? StakesPod { get; set; }
    public TrackRotationBalance? Balance { get; set; }

    /// <summary>The number of the player's search that has this result; 0 from an older back end.</summary>
    public long SearchNumber { get; set; }

    public static PvpInitializedEvent Failed(OpponentMatchingDetails[]? matchedPlayerIds, string? errorMessage) =>
        new() { MatchedPlayerIds = matchedPlayerIds, ErrorMessage = errorMessage };

    public static PvpInitializedEvent Succeeded(
        OpponentMatchingDetails[] matchedPlayerIds, string matchId, string? region, string? ip, string? port, string? clientKey,
        TrackRotationBalance? balance, MatchStakesPod? stakesPod) => new()
        {
            Success = true,
            MatchedPlayerIds = matchedPlayerIds,
            MatchId = matchId,
            Region = region,
            Ip = ip,
            Port = port,
            ClientKey = clientKey,
            Balance = balance,
            StakesPod = stakesPod,
        };

    public override string ToString()
    {
        var players = string.Join(',', (MatchedPlayerIds ?? []).Select(player => player.PlayerId));
        return $"Success: {Success}, matchId: {MatchId}, players {players}, error: {ErrorMessage}";
    }
}

/// <summary>The race server of a duel is ready.</summary>
[Record]
public sealed record PvpServerStartedEvent(string? Ip, string? Port, string? ClientKey) : IAggregateEvent<PvpAggregate>
{
    public static readonly PvpServerStartedEvent Empty = new("", "", "");

    // The generated text would show the key in logs.
    public override string ToString() => $"{nameof(PvpServerStartedEvent)} {Ip}:{Port}";
}

/// <summary>A turn of the betting, or the reason why it failed.</summary>
[Record]
public sealed class PvpStakesStatusEvent : IAggregateEvent<PvpAggregate>
{
    public PvpStakesStatusEvent() { }
    public PvpStakesStatusEvent(MatchStakesPod stakes) => Stakes = stakes;

    public MatchStakesPod? Stakes { get; set; }
    public bool Error { get; set; }
    public string? ErrorMessage { get; set; }

    public static PvpStakesStatusEvent Fail(string? message) => new() { Error = true, ErrorMessage = message };
}

/// <summary>The betting is over.</summary>
[Record]
public sealed record FinishStakesEvent : IAggregateEvent<PvpAggregate>;
