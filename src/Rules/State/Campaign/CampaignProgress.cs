using QVX.Serialization;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Cloud.Shared.Data;

/// <summary>A place on the ladder of campaign races, ordered by class, chapter and race. All count from 1.</summary>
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

/// <summary>How far a player has come in the campaign.</summary>
[Record]
public sealed class CampaignProgress
{
    /// <summary>The furthest race won; before the first, the place in front of it.</summary>
    public CampaignRace LatestPassedRace { get; set; } = new(1, 1, 0);

    /// <summary>The race being driven.</summary>
    public CampaignRace CurrentRace { get; set; }

    public bool IsReplaying => CurrentRace <= LatestPassedRace;
}
