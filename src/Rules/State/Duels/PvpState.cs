using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Data;

/// <summary>A duel, from the moment that its players are matched.</summary>
[Record]
public sealed class PvpState
{
    public OpponentMatchingDetails[]? MatchedPlayerDetails { get; set; }
    public string? Region { get; set; }
    public string? MatchId { get; set; }

    // The race server. The client's key is valid for this match only.
    public string? Ip { get; set; }
    public string? Port { get; set; }
    public string? ServerKey { get; set; }
    public string? ClientKey { get; set; }

    /// <summary>The error of the last stake that failed.</summary>
    public string? ErrorMessage { get; set; }

    /// <summary>The track of the duel.</summary>
    public TrackRotationBalance? Balance { get; set; }

    public MatchStakesPod? StakesPod { get; set; }

    public void SetMatchInfo(OpponentMatchingDetails[]? details, string? matchId, string? region) =>
        (MatchedPlayerDetails, MatchId, Region) = (details, matchId, region);

    public void SetStakesPod(MatchStakesPod? pod) => StakesPod = pod;
    public void SetConnectionData(string? ip, string? port, string? clientKey) => (Ip, Port, ClientKey) = (ip, port, clientKey);
    public void SetBalance(TrackRotationBalance? balance) => Balance = balance;
    public void SetErrorMessage(string? error) => ErrorMessage = error;

    /// <summary>Returns null before the players are matched.</summary>
    public PlayerMatchPod[]? GetPlayersPods() =>
        MatchedPlayerDetails?.Select(player => new PlayerMatchPod(player.PlayerId, player.TicketId, player.CarId)).ToArray();

    public IEnumerable<string?> GetPlayers() => MatchedPlayerDetails!.Select(player => player.PlayerId);
}

[Record]
public sealed record PlayerMatchPod(string? PlayerId, string? TicketId, string? CarId);

/// <summary>The betting before a duel: players take turns to call or to raise.</summary>
[Record]
public sealed class MatchStakesPod
{
    public ItemAmount? CurrentlyConfirmedBank { get; set; }

    /// <summary>Whether the betting is over.</summary>
    public bool Finished { get; set; }

    /// <summary>The stake that the current player can call.</summary>
    public ItemAmount? PendingStake { get; set; }

    public DateTime EndOfTurn { get; set; }
    public string? PlayerIdTurn { get; set; }

    /// <summary>The highest stake of each currency.</summary>
    public ItemArray? MaxStakes { get; set; }

    public int Turn { get; set; }
}

/// <summary>A duel as its back end keeps it.</summary>
[Record]
public sealed record MatchPod(string? MatchId, PlayerMatchPod[] Players, MatchStakesPod? Stakes)
{
    public string? RaceId => MatchId;
    public IEnumerable<string?> PlayerIds => Players.Select(player => player.PlayerId);
}

/// <summary>A player's search for an opponent.</summary>
[Record]
public sealed class MatchingState
{
    public string? TicketId { get; set; }
    public OpponentMatchingDetails[]? MatchedPlayerIds { get; set; }
    public string? MatchId { get; set; }

    public void AddMatchInfo(OpponentMatchingDetails[]? details, string? matchId) => (MatchedPlayerIds, MatchId) = (details, matchId);
    public void AddTicketId(string? ticketId) => TicketId = ticketId;
}
