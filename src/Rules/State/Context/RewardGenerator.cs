using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game;

/// <summary>
/// Draws the items of a reward. Client and back end must make the same draws in the same order; otherwise all later rewards differ.
/// </summary>
public sealed class RewardGenerator(Rand random)
{
    /// <summary>Returns no items if the reward is null.</summary>
    public ItemArray Generate(RewardBalance? reward) => reward switch
    {
        GrantRewardBalance grant => Generate(grant),
        WeightItemRewardBalance weights => Generate(weights),
        RangeRewardBalance ranges => [.. ranges.RangeItems.Select(range => new ItemAmount(range.Item, Draw(range) + 1))],
        _ => [],
    };

    /// <summary>Returns what <see cref="Generate(RewardBalance)"/> would return now, without affecting later draws.</summary>
    public ItemArray Preview(RewardBalance? reward) => new RewardGenerator(random.Clone()).Generate(reward);

    private ItemArray Generate(GrantRewardBalance grant)
    {
        var items = grant.ItemsToGrant.Clone();
        foreach (var reward in grant.RewardsToGrant ?? []) items.Merge(Generate(reward));
        return items;
    }

    private ItemArray Generate(WeightItemRewardBalance reward)
    {
        var items = new ItemArray();
        var entries = reward.WeightItems.ToList();
        var total = entries.Sum(entry => entry.Weight);
        for (var i = 0; i < reward.Count; i++)
        {
            if (Pick(entries, total) is not { } picked) break;
            items.Add(picked.ItemAmount);
            if (reward.Repeatable) continue;
            total -= picked.Weight;
            entries.Remove(picked);
        }
        return items;
    }

    /// <summary>
    /// Picks an entry by its weight. The comparison is off by one: the first entry is as likely as if its weight were one
    /// higher, the last as if it were one lower. Peers calculate it the same way, so it must not be corrected.
    /// </summary>
    private ItemAmountWeight? Pick(List<ItemAmountWeight> entries, int total)
    {
        var limit = random.Next(total) + 1;
        var remaining = total;
        return entries.Find(entry => (remaining -= entry.Weight) <= limit);
    }

    private int Draw(ItemRange range) => random.Next((int)range.MinValue, (int)range.MaxValue);
}
