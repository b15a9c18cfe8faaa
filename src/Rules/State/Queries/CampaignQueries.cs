using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Cloud.Shared.Extensions;

public static partial class GameBalanceExtensions
{
    public static CampaignRaceBalance? GetCurrentCampaignRace(this GameBalance balance, CampaignProgress progress) =>
        balance.FindRace(progress.CurrentRace);

    public static CampaignRaceBalance? GetLatestPassedRace(this GameBalance balance, CampaignProgress progress) =>
        balance.FindRace(progress.LatestPassedRace);

    public static int GetPassedRacesInChapter(this GameBalance balance, CampaignChapterBalance chapter, CampaignRace latestPassed) =>
        balance.CampaignRaces.Count(race => race.CampaignChapter == chapter && new CampaignRace(race) <= latestPassed);

    /// <summary>In the order of their first races; a chapter without races is none.</summary>
    public static IEnumerable<CampaignChapterBalance> GetAllCampaignClassChapters(this GameBalance balance, CampaignClassBalance campaignClass) =>
        balance.CampaignRaces.Select(race => race.CampaignChapter).Distinct().Where(chapter => chapter.CampaignClass == campaignClass);

    /// <summary>Whether a race already won grants the unlock.</summary>
    public static bool HasUnlockFromCampaignRace(this GameBalance balance, CampaignProgress progress, string? unlock) =>
        Array.Find(balance.CampaignRaces, race => race.GrantedUnlock == unlock) is { } granting
        && new CampaignRace(granting) <= progress.LatestPassedRace;

    /// <summary>The next race to win: in the same chapter, else in the next one, else in the next class. At the end, the last.</summary>
    public static CampaignRaceBalance? GetLatestUnlockedCampaignRace(this GameBalance balance, CampaignProgress progress)
    {
        var passed = progress.LatestPassedRace;
        var later = balance.CampaignRaces.Select(race => new CampaignRace(race)).Where(race => race > passed).ToArray();
        var sameClass = later.Where(race => race.ClassOrder == passed.ClassOrder).ToArray();

        return balance.FindRace(
            sameClass.Any(race => race.ChapterOrder == passed.ChapterOrder) ? passed with { RaceOrder = passed.RaceOrder + 1 }
            : sameClass.Length > 0 ? new CampaignRace(passed.ClassOrder, passed.ChapterOrder + 1, 1)
            : later.Length > 0 ? new CampaignRace(passed.ClassOrder + 1, 1, 1)
            : passed);
    }

    /// <summary>
    /// The race that must be won before the dealer sells cars of a class: the last of the classes below. Else whoever saves would
    /// drive through all campaigns in one of the fastest cars. Null when the class is open.
    /// </summary>
    public static CampaignRaceBalance? GetRaceBeforeSale(this GameBalance balance, CarClassBalance carClass, CampaignProgress progress) =>
        Array.FindLast(balance.CampaignRaces, race => race.CampaignChapter.CampaignClass.AllowedCarClass.Order < carClass.Order) is { } last
        && new CampaignRace(last) > progress.LatestPassedRace ? last : null;

    private static CampaignRaceBalance? FindRace(this GameBalance balance, CampaignRace place) =>
        Array.Find(balance.CampaignRaces, race => new CampaignRace(race) == place);
}
