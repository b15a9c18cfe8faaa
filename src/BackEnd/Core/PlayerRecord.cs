using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;
using Server.Remote.Calls.RaceValidation;

namespace QVX.BackEnd;

/// <summary>What the back end keeps of a player beside his game. No command changes it.</summary>
[Record(StoredRecord.Module)]
public sealed class PlayerRecord
{
    /// <summary>The run of the game that may act for him.</summary>
    public string? SessionId { get; set; }

    /// <summary>The last ones, so that a command or an order that is sent again is not done again.</summary>
    public List<string> CommandIds { get; set; } = [];

    /// <inheritdoc cref="CommandIds"/>
    public List<string> OrderIds { get; set; } = [];

    /// <summary>Answered again when its order comes a second time: the first answer may have been lost.</summary>
    public FinalizeOrderResult? LastOrder { get; set; }

    /// <summary>Paid for and not settled yet.</summary>
    public OpenRace? OpenRace { get; set; }

    public SettledRace? SettledRace { get; set; }

    /// <summary>The duel he is in.</summary>
    public PlayerMatch? Match { get; set; }

    public List<WorkshopSlot> Slots { get; set; } = [];
    public List<OwnedToken> Tokens { get; set; } = [];

    /// <summary>What he has ever done of the things that missions ask for.</summary>
    public Dictionary<MissionTriggerType, int> Counters { get; set; } = [];

    /// <summary>The day that his missions are of.</summary>
    public DateTime MissionsDay { get; set; }

    /// <summary>The counter of each of his missions when it came.</summary>
    public Dictionary<string, int> MissionStarts { get; set; } = [];

    /// <summary>Purchases of offers that have a limit, by their keys.</summary>
    public Dictionary<string, int> Purchases { get; set; } = [];

    /// <summary>The season he last played in; 0 before the first.</summary>
    public int Season { get; set; }

    public SeasonResults Results { get; set; } = new();

    /// <summary>What the ends of the last seasons have taken.</summary>
    public List<EndedSeason> EndedSeasons { get; set; } = [];

    /// <summary>The drivers he met last in duels.</summary>
    public List<string> LastRivals { get; set; } = [];

    /// <summary>The id of the club whose fee he has paid.</summary>
    public string? PaidClub { get; set; }
}

/// <param name="Replay">What driving it again has shown; null when nobody has asked.</param>
/// <param name="Campaign">The race of the ladder that was chosen when it was granted; null in all other modes.</param>
/// <param name="HasBegun">The player has driven in it.</param>
/// <param name="Band">The level of the division, which gives strip and rival; null in all other modes.</param>
[Record(StoredRecord.Module)]
public sealed record OpenRace(
    RaceDetails Details, DateTime StartedAt, ValidateRaceCallResult? Replay = null, CampaignRace? Campaign = null, bool HasBegun = false, string? Band = null);

/// <param name="Campaign">Where it was driven on the ladder; null in all other modes.</param>
/// <param name="IsFinished">The player has taken what the campaign gives for it.</param>
[Record(StoredRecord.Module)]
public sealed record SettledRace(string RaceId, bool IsWon, CampaignRace? Campaign, bool IsFinished);

[Record(StoredRecord.Module)]
public enum MatchPhase
{
    /// <summary>The entry stake, or the ticket, is paid.</summary>
    Entered = 0,

    /// <summary>Half of the bank is paid, too.</summary>
    Confirmed = 1,

    Racing = 2,
}

/// <param name="Price">What he has paid to enter.</param>
/// <param name="IsAmongPlayers">The other is no driver of the city.</param>
[Record(StoredRecord.Module)]
public sealed record PlayerMatch(string MatchId, MatchPhase Phase, bool IsForStakes, ItemAmount Price, bool IsAmongPlayers = false);

/// <param name="Id">Of this one piece.</param>
/// <param name="Name">Its kind.</param>
[Record(StoredRecord.Module)]
public sealed record OwnedToken(string Id, string Name, int SerialNumber, DateTime CreatedAt);

/// <param name="Points">The division points that were taken at its end, by car class.</param>
/// <param name="Levels">That were finished in it.</param>
[Record(StoredRecord.Module)]
public sealed record EndedSeason(int Season, Dictionary<string, int> Points, List<string> Levels, SeasonResults Results);

/// <summary>A season's results in duels for stakes.</summary>
/// <param name="QuarterMileCar">The record id of the car that the time was driven in.</param>
[Record(StoredRecord.Module)]
public sealed record SeasonResults(decimal Soft = 0, decimal Hard = 0, double? QuarterMileTime = null, string? QuarterMileCar = null);
