/*
 * Checks that the campaign can be played from start to end. CheckCampaign goes down from campaigns
 * to chapters to races, testing order, completeness, matching car classes and payouts, and finally
 * calls CheckUnlocks. That method compares the unlocks granted by races with those that race modes
 * and clubs require.
 */
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>Prefix of unlocks that nothing grants yet: they belong to planned features.</summary>
    private const string Later = "later_";

    private void CheckCampaign()
    {
        var races = Balance.CampaignRaces;
        var chapters = _database.GetAll<CampaignChapterBalance>();
        RequireGapless(Balance.CampaignClasses, campaign => campaign.Order);
        foreach (var campaign in Balance.CampaignClasses)
        {
            // Chapters are passed one campaign at a time, so Order is judged within a campaign and
            // not across all of them. Races are handled the same way within their chapter.
            RequireGapless(chapters.Where(chapter => chapter.CampaignClass == campaign), chapter => chapter.Order);
            Require(chapters.Any(chapter => chapter.CampaignClass == campaign), campaign, "has no chapter");
            Require(Balance.CarDealerCars.Any(offer => offer.Car.CarClass == campaign.AllowedCarClass), campaign, "none of its cars is for sale");
        }
        foreach (var chapter in chapters)
        {
            RequireGapless(races.Where(race => race.CampaignChapter == chapter), race => race.Order);
            Require(races.Any(race => race.CampaignChapter == chapter), chapter, "has no race");
            // Without a CompletionReward the count is null, and null > 0 is false, so the chapter
            // then depends on a race with a GrantedUnlock.
            Require(chapter.CompletionReward?.GetRewardDescription().GuaranteedRewards.Items.Count > 0 || races.Any(race => race.CampaignChapter == chapter && !string.IsNullOrWhiteSpace(race.GrantedUnlock)),
                chapter, "needs a CompletionReward, or a race with a GrantedUnlock");
        }
        // The races are put in the order that CampaignRace defines, and their names are checked
        // against it.
        RequireSortedNames(races.OrderBy(race => new CampaignRace(race)), "the campaign");

        var soft = Balance.ItemMapping.SoftCurrencyItem;
        foreach (var race in races)
        {
            Require(race.Opponent.Car.CarClass == race.CampaignChapter.CampaignClass.AllowedCarClass, race, "its opponent drives a car of another class");
            // Only guaranteed items count here, and the amount must be above 0.
            Require(race.RecurringReward.GetRewardDescription().GuaranteedRewards.Items.GetAmount(soft) > 0, race,
                $"its RecurringReward gives no {soft.Name}: a player without money could not continue");
        }
        CheckUnlocks();
    }

    private void CheckUnlocks()
    {
        // Keyed by unlock, so that duplicates show up as groups with more than one race, and the
        // check below can ask for a key.
        var granted = Balance.CampaignRaces.Where(race => !string.IsNullOrWhiteSpace(race.GrantedUnlock)).ToLookup(race => race.GrantedUnlock!);
        foreach (var races in granted.Where(races => races.Count() > 1)) Error(races.Last(), $"{races.First().Name} already grants {races.Key}");

        // The cast to IBalance lets race modes and the optional club settings share one list.
        var required = Balance.RaceModes.Select(mode => (Record: (IBalance)mode, mode.UnlockRequired)).ToList();
        if (Balance.ClubSettings is { } clubs) required.Add((clubs, clubs.UnlockRequired));
        // An empty unlock means no requirement. The prefix is case-sensitive: later_x passes
        // without a race that grants it, Later_x does not.
        foreach (var (record, unlock) in required)
            Require(string.IsNullOrEmpty(unlock) || unlock.StartsWith(Later, StringComparison.Ordinal) || granted.Contains(unlock), record,
                $"no campaign race grants {unlock}");
    }
}
