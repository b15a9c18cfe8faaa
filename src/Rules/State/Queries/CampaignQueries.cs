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

    /// <summary>Returns the chapters in the order of their first races. Chapters without races are left out.</summary>
    public static IEnumerable<CampaignChapterBalance> GetAllCampaignClassChapters(this GameBalance balance, CampaignClassBalance campaignClass) =>
        balance.CampaignRaces.Select(race => race.CampaignChapter).Distinct().Where(chapter => chapter.CampaignClass == campaignClass);

    /// <summary>Whether a race that the player has won grants the unlock.</summary>
    public static bool HasUnlockFromCampaignRace(this GameBalance balance, CampaignProgress progress, string? unlock) =>
        Array.Find(balance.CampaignRaces, race => race.GrantedUnlock == unlock) is { } granting
        && new CampaignRace(granting) <= progress.LatestPassedRace;

    /// <summary>Returns the next race to win, which may be in the next chapter or class. After the last race, returns the last race.</summary>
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
    /// Returns the race that must be won before the dealer sells cars of a class: the last race of the classes below. Otherwise
    /// players could save up for one of the fastest cars and win all campaigns with it. Returns null if the class is available.
    /// </summary>
    public static CampaignRaceBalance? GetRequiredRaceForSale(this GameBalance balance, CarClassBalance carClass, CampaignProgress progress) =>
        Array.FindLast(balance.CampaignRaces, race => race.CampaignChapter.CampaignClass.AllowedCarClass.Order < carClass.Order) is { } last
        && new CampaignRace(last) > progress.LatestPassedRace ? last : null;

    private static CampaignRaceBalance? FindRace(this GameBalance balance, CampaignRace place) =>
        Array.Find(balance.CampaignRaces, race => new CampaignRace(race) == place);
}
