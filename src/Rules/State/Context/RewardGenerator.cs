using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game;

/// <summary>
/// Turns a reward into items. Client and back end must make the same draws in the same order, or they give different
/// things from then on.
/// </summary>
public sealed class RewardGenerator(Rand random)
{
    /// <summary>Nothing for no reward.</summary>
    public ItemArray Generate(RewardBalance? reward) => reward switch
    {
        GrantRewardBalance grant => Generate(grant),
        WeightItemRewardBalance weights => Generate(weights),
        RangeRewardBalance ranges => [.. ranges.RangeItems.Select(range => new ItemAmount(range.Item, Draw(range) + 1))],
        _ => [],
    };

    /// <summary>What <see cref="Generate(RewardBalance)"/> would give now. Looking changes nothing.</summary>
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
    /// Walks down from the top of the draw's range, one value early: the first entry is as likely as if it weighed one
    /// more, the last as if one less. Peers count the same way.
    /// </summary>
    private ItemAmountWeight? Pick(List<ItemAmountWeight> entries, int total)
    {
        var limit = random.Next(total) + 1;
        var remaining = total;
        return entries.Find(entry => (remaining -= entry.Weight) <= limit);
    }

    private int Draw(ItemRange range) => random.Next((int)range.MinValue, (int)range.MaxValue);
}
