using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Tests;

public sealed class CampaignRoadTests
{
    /// <summary>In each state of the campaign, earlier races are won, one race is open, and all others are locked.</summary>
    [Fact]
    public void AllLocksDependOnTheLastRaceWon()
    {
        var balance = TestContent.Balance.Get<GameBalance>();
        CampaignRaceBalance[] races = [.. balance.CampaignRaces.OrderBy(race => new CampaignRace(race))];
        for (var won = 0; won <= races.Length; won++)
        {
            var progress = new CampaignProgress { LatestPassedRace = won == 0 ? new(1, 1, 0) : new(races[won - 1]) };
            var road = new CampaignOverview(balance, progress);
            Assert.Same(races[Math.Min(won, races.Length - 1)], road.NextRace);

            foreach (var campaign in road.GetClasses())
            {
                var (first, last) = Bounds(race => race.CampaignChapter.CampaignClass == campaign.Balance);
                Assert.Equal((first > won, Math.Clamp(won - first, 0, last - first + 1)), (campaign.Locked, campaign.RacesWon));
                foreach (var chapter in road.GetChapters(campaign.Balance)) Check(chapter);
            }

            void Check(CampaignChapterTileModel chapter)
            {
                var (first, last) = Bounds(race => race.CampaignChapter == chapter.Balance);
                var (count, done) = (last - first + 1, Math.Clamp(won - first, 0, last - first + 1));
                Assert.Equal((first > won, last < won), (chapter.Locked, chapter.Passed));
                Assert.Equal(100f * done / count, chapter.ProgressPercent, .01f);
                Assert.Equal(chapter.ProgressPercent, road.GetPercent(chapter.Balance), .01f);
                Assert.Equal(races[done < count && first <= won ? won : last], road.GetDefaultRace(chapter.Balance));
                Assert.Equal(Enumerable.Range(first, count).Select(i => (i > won, i < won)), road.GetRaces(chapter.Balance).Select(race => (race.Locked, race.Passed)));
            }
        }

        (int First, int Last) Bounds(Predicate<CampaignRaceBalance> match) => (Array.FindIndex(races, match), Array.FindLastIndex(races, match));
    }

    [Fact]
    public void TheChaptersOfAClassAreOnOneStreet()
    {
        var balance = TestContent.Balance.Get<GameBalance>();
        var road = new CampaignOverview(balance, new());
        Assert.Equal([0, .25f, .5f, .75f], road.GetChapters(balance.CampaignClasses[0]).Select(chapter => chapter.Offset));
    }
}
