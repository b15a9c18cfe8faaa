using QVX.Serialization;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Cloud.Shared.Data;

/// <summary>The position of a race in the campaign, ordered by class, chapter and race, which all start at 1.</summary>
[Record]
public readonly record struct CampaignRace(int ClassOrder, int ChapterOrder, int RaceOrder) : IComparable<CampaignRace>
{
    public CampaignRace(CampaignRaceBalance race)
        : this(race.CampaignChapter.CampaignClass.Order, race.CampaignChapter.Order, race.Order) { }

    public int CompareTo(CampaignRace other) =>
        (ClassOrder, ChapterOrder, RaceOrder).CompareTo((other.ClassOrder, other.ChapterOrder, other.RaceOrder));

    public static bool operator <(CampaignRace left, CampaignRace right) => left.CompareTo(right) < 0;
    public static bool operator <=(CampaignRace left, CampaignRace right) => left.CompareTo(right) <= 0;
    public static bool operator >(CampaignRace left, CampaignRace right) => left.CompareTo(right) > 0;
    public static bool operator >=(CampaignRace left, CampaignRace right) => left.CompareTo(right) >= 0;
}

/// <summary>The player's progress in the campaign.</summary>
[Record]
public sealed class CampaignProgress
{
    /// <summary>The furthest race that the player has won. Initially, the position before the first race.</summary>
    public CampaignRace LatestPassedRace { get; set; } = new(1, 1, 0);

    /// <summary>The race being driven.</summary>
    public CampaignRace CurrentRace { get; set; }

    public bool IsReplaying => CurrentRace <= LatestPassedRace;
}
