using Newtonsoft.Json;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.SerializationData.Balance.Impl.Rewards;

/// <summary>Grants a number of entries, which are drawn by their weights.</summary>
public sealed class WeightItemRewardBalance : RewardBalance
{
    public int Count { get; set; }

    /// <summary>Whether an entry may be drawn more than once.</summary>
    public bool Repeatable { get; set; }

    [JsonProperty("_weightItems")] public List<ItemAmountWeight> WeightItems { get; set; } = [];

    public override void Initialize(GameBalance balance) => WeightItems.ForEach(entry => entry.Initialize(balance));

    public override RewardItems GetPossibleRewardItems() => new(new ItemArray(WeightItems.Select(entry => entry.ItemAmount)));

    protected override void Import()
    {
        base.Import();
        var items = this.ImportItemArray(nameof(WeightItems));
        var weights = this.ImportIntArray("Weight") ?? [];
        if (weights.Length < items.Count) throw new FormatException($"{Name}: every entry of WeightItems needs a Weight");
        WeightItems = [.. items.Zip(weights, (amount, weight) => new ItemAmountWeight(amount, weight))];
    }
}

[Record(RecordModule.Data)]
public sealed class ItemAmountWeight
{
    public ItemAmountWeight() { }
    public ItemAmountWeight(ItemAmount itemAmount, int weight) => (ItemAmount, Weight) = (itemAmount, weight);

    public ItemAmount ItemAmount { get; set; } = ItemAmount.None;
    public int Weight { get; set; }

    public void Initialize(GameBalance balance) => ItemAmount.Initialize(balance);
}
