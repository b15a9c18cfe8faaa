using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Extensions;
using QVX.SerializationData.Items;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>Items with a fixed amount and items with a range.</summary>
public sealed class RewardItems
{
    private readonly ItemArray _items;
    private readonly List<ItemRange> _itemRanges;

    public RewardItems() : this([], []) { }
    public RewardItems(ItemArray items) : this(items, []) { }
    public RewardItems(List<ItemRange> itemRanges) : this([], itemRanges) { }
    public RewardItems(ItemArray items, List<ItemRange> itemRanges) => (_items, _itemRanges) = (items, itemRanges);

    public IReadOnlyItemArray Items => _items;
    public IReadOnlyList<ItemRange> ItemRanges => _itemRanges;

    /// <summary>Adds items and sums those of the same item.</summary>
    public void Merge(RewardItems other)
    {
        _items.Merge(other._items);
        _itemRanges.Merge(other._itemRanges);
    }

    public void Add(RewardItems other)
    {
        _items.Add((IEnumerable<ItemAmount>)other._items);
        _itemRanges.AddRange(other._itemRanges);
    }
}

/// <summary>The items that a reward always grants, and those that it may grant.</summary>
public sealed class RewardDescription
{
    public RewardItems GuaranteedRewards { get; } = new();
    public RewardItems PossibleRewards { get; } = new();

    public void MergeGuaranteed(RewardDescription description)
    {
        GuaranteedRewards.Merge(description.GuaranteedRewards);
        PossibleRewards.Add(description.PossibleRewards);
    }

    /// <summary>Adds a reward that is only possible, so its guaranteed items are only possible as well.</summary>
    public void MergePossible(RewardDescription description)
    {
        PossibleRewards.Add(description.GuaranteedRewards);
        PossibleRewards.Add(description.PossibleRewards);
    }
}
