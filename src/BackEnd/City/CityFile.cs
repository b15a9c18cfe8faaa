using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Items;
using YK.Auth.Core;

namespace QVX.BackEnd;

/// <summary>The stored data that players share.</summary>
[Record(StoredRecord.Module)]
public sealed record CityFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>Identities on sign-in platforms, by internal id. Users without one are not listed.</summary>
    public Dictionary<string, List<UserIdentifier>> Users { get; set; } = [];

    /// <summary>Ids of players who have lost their internal ids, by the new internal ids that replace them.</summary>
    public Dictionary<string, string> Readmitted { get; set; } = [];

    /// <summary>Which game belongs to a publisher account, by account id.</summary>
    public Dictionary<string, AccountGame> Accounts { get; set; } = [];

    /// <summary>By player id.</summary>
    public Dictionary<string, PlayerCard> Cards { get; set; } = [];

    /// <summary>The clubs that players have founded, and the changes to the city's own clubs, by tag.</summary>
    public Dictionary<string, StoredClub> Clubs { get; set; } = [];

    /// <summary>Who has left a club, and when.</summary>
    public Dictionary<string, DateTime> ClubLeavers { get; set; } = [];

    /// <summary>Only in older files; see <see cref="ChatFile"/>.</summary>
    public Dictionary<string, List<ChatMessage>>? Rooms { get; set; }

    /// <summary>Only in older files; see <see cref="DuelsFile"/>.</summary>
    public Dictionary<string, StoredOutcome>? Outcomes { get; set; }

    /// <summary>Returns the tag of a player's club; null for none.</summary>
    public string? FindClubOf(string playerId) => Clubs.FirstOrDefault(club => club.Value.Members.Exists(member => member.Id == playerId)).Key;

    public bool IsValid(string name) => Users is not null && Cards is not null && Clubs is not null;
}

/// <param name="User">The internal id that signs in to the game. A secret, sent only to clients that have signed in to the account.</param>
[Record(StoredRecord.Module)]
public sealed record AccountGame(string User);

/// <summary>The stored messages of the clubs' chat rooms.</summary>
[Record(StoredRecord.Module)]
public sealed class ChatFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>The latest messages of each room, by club tag.</summary>
    public Dictionary<string, List<ChatMessage>> Rooms { get; set; } = [];

    public bool IsValid(string name) => Rooms is not null;
}

/// <summary>Duels that are over, but not settled by both players yet.</summary>
[Record(StoredRecord.Module)]
public sealed class DuelsFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>By match id.</summary>
    public Dictionary<string, StoredOutcome> Outcomes { get; set; } = [];

    public bool IsValid(string name) => Outcomes is not null;
}

/// <summary>What others see of a player. It can be rebuilt from the player's file.</summary>
[Record(StoredRecord.Module)]
public sealed record PlayerCard
{
    public string Name { get; set; } = "";
    public string Country { get; set; } = "";
    public int Rating { get; set; }

    /// <summary>The car's record id.</summary>
    public string? Car { get; set; }

    public int Season { get; set; }

    /// <summary>Division points by car class.</summary>
    public Dictionary<string, int> Points { get; set; } = [];

    public SeasonResults Results { get; set; } = new();

    /// <summary>The card at the end of the previous season.</summary>
    public PlayerCard? Before { get; set; }

    /// <summary>Returns the card as it was in a season, or is now; null if that is no longer known.</summary>
    public PlayerCard? In(int season) => season == Season ? this
        : season < Season ? Before?.In(season)
        : this with { Season = season, Results = new SeasonResults(), Before = null, Points = Halve(Points, season - Season) };

    /// <summary>Halves division points once for each season that has ended.</summary>
    public static int Halve(int points, int seasons) => seasons > 30 ? 0 : points >> seasons;

    private static Dictionary<string, int> Halve(Dictionary<string, int> points, int seasons) =>
        points.ToDictionary(entry => entry.Key, entry => Halve(entry.Value, seasons));
}

[Record(StoredRecord.Module)]
public sealed class StoredClub
{
    private const int KeptSeasons = 8;

    /// <summary>Null for one of the city's own clubs, whose details come from the content.</summary>
    public ClubDetails? Details { get; set; }

    /// <summary>Differs between clubs that use the same tag one after the other, so that each is paid for. Null in older files, whose id is the tag.</summary>
    public string? Id { get; set; }

    /// <summary>The players in it.</summary>
    public List<ClubMemberDetails> Members { get; set; } = [];

    /// <summary>AI drivers who have joined a club that a player has founded.</summary>
    public List<ClubMemberDetails> Drivers { get; set; } = [];

    /// <summary>AI drivers who were kicked. They never rejoin.</summary>
    public List<string> Refused { get; set; } = [];

    /// <summary>When players were kicked, by player id. They may join other clubs at once, but this one only after the join timeout.</summary>
    public Dictionary<string, DateTime> SentAway { get; set; } = [];

    /// <summary>Races that its players have won in the season.</summary>
    public int Victories { get; set; }

    public int Season { get; set; }

    /// <summary>The victories of previous seasons, needed when a clock that was ahead is corrected.</summary>
    public Dictionary<int, int> Before { get; set; } = [];

    /// <summary>Slots that hold members' cars. One may remain for a while after its job has ended.</summary>
    public List<WorkshopSlot> CarSlots { get; set; } = [];

    /// <summary>Places that hold a member's workshop.</summary>
    public List<NftWorkshopSlot> NftSlots { get; set; } = [];

    /// <summary>When places become free whose workshop is being removed; by slot id.</summary>
    public Dictionary<string, DateTime> Removals { get; set; } = [];

    public int GetVictories(int season) => season == Season ? Victories : Before.GetValueOrDefault(season);

    /// <summary>Switches to the current season. Victories of future seasons, counted while a clock was ahead, are discarded.</summary>
    public void Enter(int season)
    {
        if (season == Season) return;
        if (season > Season) Before[Season] = Victories;
        (Season, Victories) = (season, GetVictories(season));
        foreach (var other in Before.Keys.Where(other => other >= season).Concat(Before.Keys.Order().SkipLast(KeptSeasons)).ToArray()) Before.Remove(other);
    }

    public IEnumerable<NftWorkshopSlot> GetInstalled(DateTime now) =>
        NftSlots.Where(slot => !(Removals.TryGetValue(slot.SlotId!, out var end) && end <= now));
}

/// <param name="Race">The race, with its result unless a player left before it.</param>
/// <param name="Ratings">Both ratings before the race, by player id.</param>
/// <param name="Open">The players for whom the duel is not settled yet.</param>
/// <param name="Leaver">The player who left during the betting, and so lost; null after a race.</param>
[Record(StoredRecord.Module)]
public sealed record StoredOutcome(RaceDetails Race, Dictionary<string, int> Ratings, ItemAmount? Bank, List<string> Open, bool IsQuarterMile = false, string? Leaver = null);
