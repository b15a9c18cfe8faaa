using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.UI;

/// <summary>
/// The campaign as the player sees it: what is won, open or still locked. All of it follows from the content and from the
/// last race that the player won.
/// </summary>
public sealed class CampaignOverview(GameBalance balance, CampaignProgress progress)
{
    private readonly CampaignRace _passed = progress.LatestPassedRace;
    private readonly CampaignRace _open = balance.GetLatestUnlockedCampaignRace(progress) is { } next ? new(next) : default;

    public static CampaignOverview OfPlayer => new(Services.Balance, Services.User.CampaignProgress!);

    /// <summary>The next race to win; the last one once all are won.</summary>
    public CampaignRaceBalance? NextRace => Array.Find(balance.CampaignRaces, race => new CampaignRace(race) == _open);

    public IReadOnlyList<CampaignClassTileModel> GetClasses() =>
    [
        .. balance.CampaignClasses.OrderBy(static campaign => campaign.Order).Select(campaign => new CampaignClassTileModel
        {
            Balance = campaign, Locked = _open.ClassOrder < campaign.Order,
            RacesWon = RacesOf(campaign).Count(IsPassed), RacesCount = RacesOf(campaign).Count(),
        }),
    ];

    public IReadOnlyList<CampaignChapterTileModel> GetChapters(CampaignClassBalance campaign)
    {
        var chapters = balance.GetAllCampaignClassChapters(campaign).ToArray();
        return [.. chapters.Select((chapter, index) => GetChapter(chapter, (float)index / chapters.Length))];
    }

    public IReadOnlyList<CampaignRaceTileModel> GetRaces(CampaignChapterBalance chapter) =>
    [
        .. RacesOf(chapter).Select(race => new CampaignRaceTileModel { Balance = race, Locked = new CampaignRace(race) > _open, Passed = IsPassed(race) }),
    ];

    /// <summary>Returns the race that is selected when the chapter opens: its next one, or the last one when all are won.</summary>
    public CampaignRaceBalance? GetDefaultRace(CampaignChapterBalance chapter) =>
        NextRace is { } next && next.CampaignChapter == chapter ? next : RacesOf(chapter).MaxBy(static race => race.Order);

    public float GetPercent(CampaignClassBalance campaign) => GetPercent(RacesOf(campaign));
    public float GetPercent(CampaignChapterBalance chapter) => GetPercent(RacesOf(chapter));

    private CampaignChapterTileModel GetChapter(CampaignChapterBalance chapter, float offset)
    {
        if (chapter.CampaignClass.Order < _open.ClassOrder)
            return new() { Balance = chapter, Offset = offset, Passed = true, ProgressPercent = 100 };
        var (won, last) = (balance.GetPassedRacesInChapter(chapter, _passed), RacesOf(chapter).Max(static race => race.Order));
        return new()
        {
            Balance = chapter, Offset = offset, Passed = won == last, ProgressPercent = 100f * won / last,
            Locked = (chapter.CampaignClass.Order, chapter.Order).CompareTo((_open.ClassOrder, _open.ChapterOrder)) > 0,
        };
    }

    private IEnumerable<CampaignRaceBalance> RacesOf(CampaignClassBalance campaign) =>
        balance.CampaignRaces.Where(race => race.CampaignChapter.CampaignClass == campaign);

    private IEnumerable<CampaignRaceBalance> RacesOf(CampaignChapterBalance chapter) => balance.CampaignRaces.Where(race => race.CampaignChapter == chapter);
    private bool IsPassed(CampaignRaceBalance race) => new CampaignRace(race) <= _passed;

    private float GetPercent(IEnumerable<CampaignRaceBalance> races)
    {
        var all = races.ToArray();
        return all is [] ? 0 : 100f * all.Count(IsPassed) / all.Length;
    }
}
