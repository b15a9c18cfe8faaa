using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Items;
using YK.Auth.Core;

namespace QVX.BackEnd;

/// <summary>What is stored of the city: all that players have in common.</summary>
[Record(StoredRecord.Module)]
public sealed record CityFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>Identities at sign-in platforms, by internal id. Whoever has none is not here.</summary>
    public Dictionary<string, List<UserIdentifier>> Users { get; set; } = [];

    /// <summary>Players who have lost their internal ids, by those that they got instead.</summary>
    public Dictionary<string, string> Readmitted { get; set; } = [];

    /// <summary>Whose game goes with an account at the publisher; by the account's id.</summary>
    public Dictionary<string, AccountGame> Accounts { get; set; } = [];

    /// <summary>By player id.</summary>
    public Dictionary<string, PlayerCard> Cards { get; set; } = [];

    /// <summary>Those that players have founded, and what has happened to those of the city; by tag.</summary>
    public Dictionary<string, StoredClub> Clubs { get; set; } = [];

    /// <summary>Who has left a club, and when.</summary>
    public Dictionary<string, DateTime> ClubLeavers { get; set; } = [];

    /// <summary>Only in older files; see <see cref="ChatFile"/>.</summary>
    public Dictionary<string, List<ChatMessage>>? Rooms { get; set; }

    /// <summary>Only in older files; see <see cref="DuelsFile"/>.</summary>
    public Dictionary<string, StoredOutcome>? Outcomes { get; set; }

    /// <summary>The tag of a player's club; null for none.</summary>
    public string? FindClubOf(string playerId) => Clubs.FirstOrDefault(club => club.Value.Members.Exists(member => member.Id == playerId)).Key;

    public bool IsWhole(string name) => Users is not null && Cards is not null && Clubs is not null;
}

/// <param name="User">The internal id that opens the game: it is told only to those who have signed in to the account.</param>
[Record(StoredRecord.Module)]
public sealed record AccountGame(string User);

/// <summary>What is said in the clubs.</summary>
[Record(StoredRecord.Module)]
public sealed class ChatFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>The latest messages of each room, by club tag.</summary>
    public Dictionary<string, List<ChatMessage>> Rooms { get; set; } = [];

    public bool IsWhole(string name) => Rooms is not null;
}

/// <summary>Duels that are over, but not settled by both players yet.</summary>
[Record(StoredRecord.Module)]
public sealed class DuelsFile : IStoredFile
{
    public int? Format { get; set; }

    /// <summary>By match id.</summary>
    public Dictionary<string, StoredOutcome> Outcomes { get; set; } = [];

    public bool IsWhole(string name) => Outcomes is not null;
}

/// <summary>What others see of a player. It can be made anew from his file.</summary>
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

    /// <summary>As it was at the end of the season before.</summary>
    public PlayerCard? Before { get; set; }

    /// <summary>How the player stood in a season, or stands now; null when nobody remembers.</summary>
    public PlayerCard? In(int season) => season == Season ? this
        : season < Season ? Before?.In(season)
        : this with { Season = season, Results = new SeasonResults(), Before = null, Points = Halve(Points, season - Season) };

    /// <summary>Each end of a season takes half of the points.</summary>
    public static int Halve(int points, int seasons) => seasons > 30 ? 0 : points >> seasons;

    private static Dictionary<string, int> Halve(Dictionary<string, int> points, int seasons) =>
        points.ToDictionary(entry => entry.Key, entry => Halve(entry.Value, seasons));
}

[Record(StoredRecord.Module)]
public sealed class StoredClub
{
    private const int KeptSeasons = 8;

    /// <summary>Null for a club of the city: its details follow from the content.</summary>
    public ClubDetails? Details { get; set; }

    /// <summary>Another one for the next club of its tag, so that each is paid for. Null for older ones: it is the tag.</summary>
    public string? Id { get; set; }

    /// <summary>The players in it.</summary>
    public List<ClubMemberDetails> Members { get; set; } = [];

    /// <summary>Drivers who have joined a club that a player has founded.</summary>
    public List<ClubMemberDetails> Drivers { get; set; } = [];

    /// <summary>Drivers who were sent away. They don't come back.</summary>
    public List<string> Refused { get; set; } = [];

    /// <summary>Players who were sent away, and when. This club takes them only after the time that others wait for any.</summary>
    public Dictionary<string, DateTime> SentAway { get; set; } = [];

    /// <summary>Races that its players have won in the season.</summary>
    public int Victories { get; set; }

    public int Season { get; set; }

    /// <summary>Victories of the last seasons, for a clock that was ahead and is put right.</summary>
    public Dictionary<int, int> Before { get; set; } = [];

    /// <summary>Those that were ever used.</summary>
    public List<WorkshopSlot> CarSlots { get; set; } = [];

    /// <summary>Places that hold a member's workshop.</summary>
    public List<NftWorkshopSlot> NftSlots { get; set; } = [];

    /// <summary>When places become free whose workshop is being removed; by slot id.</summary>
    public Dictionary<string, DateTime> Removals { get; set; } = [];

    public int GetVictories(int season) => season == Season ? Victories : Before.GetValueOrDefault(season);

    /// <summary>What was won in a future that has not come counts for none of its seasons.</summary>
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

/// <param name="Race">With its result, unless somebody has left before it.</param>
/// <param name="Ratings">Of both before the race.</param>
/// <param name="Open">Players who have not got what is theirs yet.</param>
/// <param name="Leaver">Who has left the betting, and so lost; null after a race.</param>
[Record(StoredRecord.Module)]
public sealed record StoredOutcome(RaceDetails Race, Dictionary<string, int> Ratings, ItemAmount? Bank, List<string> Open, bool IsQuarterMile = false, string? Leaver = null);
