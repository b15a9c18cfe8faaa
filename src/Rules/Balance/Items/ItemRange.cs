/*
 * Stores two bounds and the name of an item, which Initialize resolves to the Item reference that
 * merging compares.
 */
using Newtonsoft.Json;
using QVX.Serialization;

namespace QVX.SerializationData.Balance.Impl.Items;

/// <summary>An amount of an item between two bounds.</summary>
[Record(RecordModule.Data)]
[JsonObject(MemberSerialization.OptIn)]
public sealed class ItemRange
{
    [JsonProperty] private string _itemName = "";

    [JsonConstructor]
    private ItemRange() { }

    public ItemRange(string itemName, decimal minValue, decimal maxValue) =>
        (_itemName, MinValue, MaxValue) = (itemName, minValue, maxValue);

    public ItemRange(Item item, decimal minValue, decimal maxValue) : this(item.Name, minValue, maxValue) => Item = item;

    public Item? Item { get; private set; }
    [JsonProperty] public decimal MinValue { get; private set; }
    [JsonProperty] public decimal MaxValue { get; private set; }

    public void Initialize(GameBalance balance) => Item = balance.GetItem(_itemName);

    public ItemRange Clone() => Add(0, 0);

    /// <summary>
    /// Shifts each bound by its own operand: 1 to 3 plus 2 to 5 gives 3 to 8. Item is copied
    /// separately, because the constructor called here sets only the name.
    /// </summary>
    public ItemRange Add(decimal minValue, decimal maxValue) =>
        new(_itemName, MinValue + minValue, MaxValue + maxValue) { Item = Item };
}
