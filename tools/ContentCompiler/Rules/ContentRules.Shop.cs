/*
 * Checks car offers, missions, daily rewards, daily deals and the rating prompt. The main step in
 * CheckShop works out how many points a day's missions give at the least, and holds the daily
 * reward steps against it.
 */
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class ContentRules
{
    private void CheckShop()
    {
        foreach (var offer in Balance.CarDealerCars) Require(offer.Cost.Item is not null, offer, "needs a Cost");

        Require(Balance.Missions.Length > 0, "there must be a MissionBalance");
        var points = Balance.ItemMapping.DailyActivityCurrencyItem;
        foreach (var mission in Balance.Missions)
        {
            Require(mission.TargetAmount > 0, mission, "TargetAmount must be above 0");
            // A mission may give no progress item, but any other item than the daily points is
            // refused.
            Require(mission.ProgressReward.Item is null || mission.ProgressReward.Item == points, mission, $"ProgressReward must be in {points.Name}");
        }

        // Each day has the missions of one queue.
        var days = Balance.Missions.Where(mission => mission.MissionType == MissionType.Daily).GroupBy(mission => mission.Queue)
            .Select(queue => queue.Sum(mission => mission.ProgressReward.Amount)).ToArray();
        // The poorest queue decides, because the steps must be reachable on any day: with queues
        // of 100 and 80 points, a step at 90 fails. Without daily missions the result is 0, and
        // only steps that need no points pass.
        var daily = days.DefaultIfEmpty().Min();
        RequireSortedNames(Balance.DailyMissionsRewards.OrderBy(step => step.CurrencyRequired), "CurrencyRequired");
        foreach (var step in Balance.DailyMissionsRewards)
            Require(step.CurrencyRequired <= daily, step, $"needs {step.CurrencyRequired} points, but a day's missions give {daily}");

        // Deals and the rating prompt are optional, and are checked only if their record exists.
        if (Balance.DailyDeals is { } deals)
        {
            Require(deals.RefreshInterval > TimeSpan.Zero, deals, "needs a RefreshInterval");
            Require(deals.RefreshCostMin.Item == deals.RefreshCostMax.Item, deals, "both costs must be in the same item");
        }
        // The race is referred to by name, so renaming a campaign race must be followed here.
        if (Balance.RateUsSettings is { } rating)
            Require(Balance.CampaignRaces.Any(race => race.Name == rating.FirstShowRaceRequirement), rating, $"there is no race {rating.FirstShowRaceRequirement}");
    }
}
