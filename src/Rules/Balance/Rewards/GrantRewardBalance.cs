/*
 * Grants a list of items, resolved by Initialize, together with nested rewards that are returned
 * separately.
 */
using QVX.SerializationData.Items;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>Grants fixed items and further rewards.</summary>
public sealed class GrantRewardBalance : RewardBalance
{
    public ItemArray ItemsToGrant { get; set; } = [];
    [Column(null)] public RewardBalance[]? RewardsToGrant { get; set; }

    public override void Initialize(GameBalance balance)
    {
        foreach (var amount in ItemsToGrant) amount.Initialize(balance);
    }

    public override IEnumerable<RewardBalance> GetGuaranteedRewards() => RewardsToGrant ?? [];
    /// <summary>
    /// Hands out a new list, so that merging into it or multiplying it replaces entries there and
    /// not in ItemsToGrant.
    /// </summary>
    public override RewardItems GetGuaranteedRewardItems() => new(ItemsToGrant.Clone());

    protected override void Import()
    {
        base.Import();
        RewardsToGrant = this.ImportBalanceArray<RewardBalance>(nameof(RewardsToGrant));
    }
}
