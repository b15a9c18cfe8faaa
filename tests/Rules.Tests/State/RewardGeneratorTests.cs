/*
 * Pins down how RewardGenerator merges, draws and previews rewards, including the exact limits of
 * its ranges and weights. The tests draw from a Rand with a fixed seed, so their results are the
 * same in every run.
 */
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl.Rewards;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class RewardGeneratorTests
{
    private readonly Rand _random = new(7);

    /// <summary>
    /// Soft adds up to 5 + 2 = 7. The merge must not write into the reward, which is shared
    /// configuration, so its own list still has one item.
    /// </summary>
    [Fact]
    public void NestedRewardsAreMergedWithoutRandomNumbers()
    {
        var before = _random.State;
        var reward = Give("all", Of(Soft, 5));
        reward.RewardsToGrant = [Give("more", Of(Soft, 2), Of(Hard, 1))];

        Assert.Equal("Count:2,Items:soft_x7,hard_x1", Generate(reward));
        Assert.Equal("NoItems", Generate(null));
        Assert.Equal(before, _random.State);
        Assert.Single(reward.ItemsToGrant);
    }

    /// <summary>
    /// The range 1 to 5 yields 2, 3, 4 or 5, and 10 to 10 yields 11, above its own upper bound.
    /// </summary>
    [Fact]
    public void RangesStartOneAboveTheirLowerBound()
    {
        var reward = new RangeRewardBalance { RangeItems = [new(Soft, 1, 5), new(Hard, 10, 10)] };
        var drawn = Enumerable.Range(0, 200).Select(_ => new RewardGenerator(_random).Generate(reward)).ToArray();

        Assert.Equal([2, 3, 4, 5], drawn.Select(items => items[0].Amount).Distinct().Order());
        Assert.All(drawn, items => Assert.Equal(11, items[1].Amount));
    }

    /// <summary>
    /// Weights 3, 4 and 3 of 10 act as 4, 4 and 2, so 10000 draws give about 4000, 4000 and 2000,
    /// with 200 allowed either way.
    /// </summary>
    [Fact]
    public void TheFirstEntryHasOneChanceMoreThanItsWeightAndTheLastOneLess()
    {
        var reward = new WeightItemRewardBalance { Count = 1, WeightItems = [new(Of(Soft, 1), 3), new(Of(Hard, 1), 4), new(Of(Activity, 1), 3)] };
        var counts = Enumerable.Range(0, 10000).Select(_ => new RewardGenerator(_random).Generate(reward)[0].ItemName).CountBy(name => name).ToDictionary();

        Assert.InRange(counts["soft"], 3800, 4200);
        Assert.InRange(counts["hard"], 3800, 4200);
        Assert.InRange(counts["activity"], 1800, 2200);
    }

    /// <summary>
    /// Three draws from two entries stop after two. With Repeatable set all three are made, and
    /// equal items stay separate instead of being merged.
    /// </summary>
    [Fact]
    public void EntriesThatMustNotRepeatRunOut()
    {
        var reward = new WeightItemRewardBalance { Count = 3, WeightItems = [new(Of(Soft, 1), 100), new(Of(Hard, 1), 100)] };
        Assert.Equal(["hard", "soft"], new RewardGenerator(_random).Generate(reward).Select(item => item.ItemName).Order());
        reward.Repeatable = true;
        Assert.Equal(3, new RewardGenerator(_random).Generate(reward).Count);
    }

    [Fact]
    public void PreviewingARewardDoesNotChangeIt()
    {
        var generator = new RewardGenerator(_random);
        // The wide range makes an equal result by chance unlikely. Generate comes last because it
        // moves the random state on.
        var reward = new RangeRewardBalance { RangeItems = [new(Soft, 0, 100000)] };
        Assert.Equal(generator.Preview(reward).ToString(), generator.Preview(reward).ToString());
        Assert.Equal(generator.Preview(reward).ToString(), generator.Generate(reward).ToString());
    }

    private string Generate(RewardBalance? reward) => new RewardGenerator(_random).Generate(reward).ToString();
}
