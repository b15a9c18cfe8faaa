/*
 * Checks that prices can be paid. CheckPrices collects the earnable items once with FindEarned,
 * then passes the costs of cars, looks, upgrades, stakes and deals to CheckPrice, which compares
 * each with that set and with the inventory limit.
 */
using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;

namespace QVX.Content;

public sealed partial class ContentRules
{
    /// <summary>Players must be able to earn every currency that something costs.</summary>
    private void CheckPrices()
    {
        var earned = FindEarned();
        foreach (var offer in Balance.CarDealerCars) CheckPrice(offer, offer.Cost, earned);
        foreach (var price in Balance.CustomizePrices) CheckPrice(price, price.Price, earned);
        foreach (var step in Balance.Cars.SelectMany(car => car.Upgrades))
            foreach (var cost in step.InstallCost) CheckPrice(step, cost, earned);
        if (Balance.Stakes is { } stakes) CheckPrice(stakes, stakes.EntryStake, earned);
        // RefreshCostMax also speaks for the currency of RefreshCostMin, since CheckShop requires
        // both to use the same item.
        if (Balance.DailyDeals is { } deals) CheckPrice(deals, deals.RefreshCostMax, earned);
    }

    /// <summary>
    /// Counts guaranteed items of rewards and the Reward of missions, in amounts above 0. An item
    /// that players only own from the start does not count as earned.
    /// </summary>
    private HashSet<Item> FindEarned() =>
    [
        .. Balance.Rewards.SelectMany(reward => reward.GetRewardDescription().GuaranteedRewards.Items)
            .Concat(Balance.Missions.SelectMany(mission => mission.Reward))
            .Where(amount => amount is { Item: not null, Amount: > 0 }).Select(amount => amount.Item!),
    ];

    private void CheckPrice(IBalance record, ItemAmount price, HashSet<Item> earned)
    {
        // A price without an item or with an amount of 0 costs nothing and needs no source.
        if (price is not { Item: { } item, Amount: > 0 }) return;
        Require(earned.Contains(item), record, $"costs {item.Name}, which no reward gives");
        // A MaxInventoryAmount of 0 means no limit. With a limit of 100, a price of 100 passes and
        // 101 could never be saved up.
        Require(item.MaxInventoryAmount == 0 || price.Amount <= item.MaxInventoryAmount, record, $"costs {price}, but players can have at most {item.MaxInventoryAmount}");
    }
}
