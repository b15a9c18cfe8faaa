using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;
using Server.Remote.Calls.RaceValidation;

namespace QVX.BackEnd;

/// <summary>What the back end stores about a player besides the game state. No command changes it.</summary>
[Record(StoredRecord.Module)]
public sealed class PlayerRecord
{
    private const int KeptIds = 64;

    /// <summary>The session that may act for the player.</summary>
    public string? SessionId { get; set; }

    /// <summary>The latest ids of commands and requests for races, so that none is executed twice: a retry may arrive much later.</summary>
    public List<string> CommandIds { get; set; } = [];

    /// <summary>The latest ids of orders, for the same reason.</summary>
    public List<string> OrderIds { get; set; } = [];

    /// <summary>The latest result, returned again when its order is retried: the first answer may have been lost.</summary>
    public FinalizeOrderResult? LastOrder { get; set; }

    /// <summary>Paid for and not settled yet.</summary>
    public OpenRace? OpenRace { get; set; }

    public SettledRace? SettledRace { get; set; }

    /// <summary>The player's current duel.</summary>
    public PlayerMatch? Match { get; set; }

    public List<WorkshopSlot> Slots { get; set; } = [];
    public List<OwnedToken> Tokens { get; set; } = [];

    /// <summary>Lifetime counters of everything that missions ask for.</summary>
    public Dictionary<MissionTriggerType, int> Counters { get; set; } = [];

    /// <summary>Whether the counter of purchases leaves out cars, as the missions do. Older versions counted them.</summary>
    public bool LeavesOutCars { get; set; }

    /// <summary>The day for which the missions were assigned.</summary>
    public DateTime MissionsDay { get; set; }

    /// <summary>The counter value of each mission when it was assigned.</summary>
    public Dictionary<string, int> MissionStarts { get; set; } = [];

    /// <summary>Numbers of purchases of limited offers, by their keys.</summary>
    public Dictionary<string, int> Purchases { get; set; } = [];

    /// <summary>The season in which the player last played; 0 before the first.</summary>
    public int Season { get; set; }

    public SeasonResults Results { get; set; } = new();

    /// <summary>What was deducted and reset at the ends of the latest seasons.</summary>
    public List<EndedSeason> EndedSeasons { get; set; } = [];

    /// <summary>The AI drivers of the latest duels.</summary>
    public List<string> LastRivals { get; set; } = [];

    /// <summary>The id of the club whose founding fee is paid.</summary>
    public string? PaidClub { get; set; }

    /// <summary>Adds an id to the <see cref="CommandIds"/>.</summary>
    public void RememberCommand(string id)
    {
        CommandIds.Add(id);
        if (CommandIds.Count > KeptIds) CommandIds.RemoveAt(0);
    }
}

/// <param name="Replay">The result of the replay; null if none was requested.</param>
/// <param name="Campaign">The campaign race that was selected when the race was opened; null in all other modes.</param>
/// <param name="HasBegun">Whether the player has started to drive.</param>
/// <param name="Band">The subdivision, which determines strip and rival; null in all other modes.</param>
/// <param name="RequestId">The id under which the client has asked for the race, to recognise a retry.</param>
/// <param name="Car">The player's car at the start, for the replay; they may have tuned it since. Null without a replay, and in older files.</param>
[Record(StoredRecord.Module)]
public sealed record OpenRace(
    RaceDetails Details, DateTime StartedAt, ValidateRaceCallResult? Replay = null, CampaignRace? Campaign = null, bool HasBegun = false, string? Band = null,
    string? RequestId = null, CarState? Car = null);

/// <param name="Campaign">The campaign race that it was; null in all other modes.</param>
/// <param name="IsFinished">Whether the player has received the campaign's reward for it.</param>
[Record(StoredRecord.Module)]
public sealed record SettledRace(string RaceId, bool IsWon, CampaignRace? Campaign, bool IsFinished);

[Record(StoredRecord.Module)]
public enum MatchPhase
{
    /// <summary>The entry stake, or the ticket, is paid.</summary>
    Entered = 0,

    /// <summary>The player's half of the bank is paid, too.</summary>
    Confirmed = 1,

    Racing = 2,
}

/// <param name="Price">What the player paid to enter.</param>
/// <param name="IsAmongPlayers">Whether the opponent is a player, not an AI driver.</param>
[Record(StoredRecord.Module)]
public sealed record PlayerMatch(string MatchId, MatchPhase Phase, bool IsForStakes, ItemAmount Price, bool IsAmongPlayers = false);

/// <param name="Id">Identifies this instance.</param>
/// <param name="Name">The kind of token.</param>
[Record(StoredRecord.Module)]
public sealed record OwnedToken(string Id, string Name, int SerialNumber, DateTime CreatedAt);

/// <param name="Points">The division points that were deducted at its end, by car class.</param>
/// <param name="Levels">The subdivisions that were finished in it.</param>
[Record(StoredRecord.Module)]
public sealed record EndedSeason(int Season, Dictionary<string, int> Points, List<string> Levels, SeasonResults Results);

/// <summary>A season's results in duels for stakes.</summary>
/// <param name="QuarterMileCar">The record id of the car that the time was driven in.</param>
[Record(StoredRecord.Module)]
public sealed record SeasonResults(decimal Soft = 0, decimal Hard = 0, double? QuarterMileTime = null, string? QuarterMileCar = null);
