using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>Grants a random amount of each item, between two bounds.</summary>
public sealed class RangeRewardBalance : RewardBalance
{
    public List<ItemRange> RangeItems { get; set; } = [];

    public override void Initialize(GameBalance balance) => RangeItems.ForEach(range => range.Initialize(balance));

    public override RewardItems GetGuaranteedRewardItems() => new(RangeItems);

    protected override void Import()
    {
        base.Import();
        var items = this.ImportBalanceArray<Item>("RangeItem");
        var bounds = this.ImportFloatTwoDimensionalArray("Range");
        if (items is null || bounds is null || bounds.Length < items.Length)
            throw new FormatException($"{Name}: every RangeItem needs a Range");
        RangeItems = [.. items.Zip(bounds, (item, range) => new ItemRange(item, (decimal)range[0], (decimal)range[1]))];
    }
}
