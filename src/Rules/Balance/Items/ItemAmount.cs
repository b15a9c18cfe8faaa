using System.Globalization;
using Newtonsoft.Json;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.Serialization;

namespace QVX.SerializationData.Items;

/// <summary>
/// An amount of an item, such as a price, a reward or a balance. Immutable: every operation returns a new amount. Amounts from
/// a file or a message contain only the name of their item, until <see cref="Initialize"/> resolves it.
/// </summary>
[Record(RecordModule.Data), SerializationKnownAs(RecordModule.Rules, "QVX.Cloud.Shared.Game.Items.ItemAmount")]
[JsonObject(MemberSerialization.OptIn)]
public sealed class ItemAmount : IEquatable<ItemAmount>, IComparable<ItemAmount>
{
    /// <summary>Stands for "no item": an absent price, an empty cell.</summary>
    public static readonly ItemAmount None = new();

    [JsonProperty] private string _itemName = "";

    public ItemAmount() { }

    public ItemAmount(Item? item, decimal amount)
    {
        Item = item;
        Amount = amount;
        _itemName = item?.Name ?? "";
    }

    /// <summary>Two amounts are of the same item when they refer to the same record.</summary>
    public Item? Item { get; private set; }

    [JsonProperty] public decimal Amount { get; private set; }

    public string ItemName => _itemName;

    /// <summary>Resolves the item by its stored name. It stays null if the item does not exist any more.</summary>
    public void Initialize(GameBalance balance) => Item = balance.GetItem(_itemName);

    /// <summary>Adds an amount. If the item is not dividable, only the integer part is added.</summary>
    public ItemAmount Add(decimal operand) => new(Item, Amount + TruncateIfNeeded(operand));

    /// <inheritdoc cref="Add"/>
    public ItemAmount Subtract(decimal operand) => new(Item, Amount - TruncateIfNeeded(operand));

    /// <summary>
    /// Multiplies the amount. If the item is not dividable, the result is rounded to the nearest whole number, half away from zero.
    /// </summary>
    public ItemAmount Multiply(decimal factor)
    {
        if (Item is null) return None;
        var product = Amount * factor;
        return new ItemAmount(Item, Item.Dividable ? product : Math.Round(product, MidpointRounding.AwayFromZero));
    }

    /// <inheritdoc cref="Multiply(decimal)"/>
    public ItemAmount Multiply(float factor) => Multiply((decimal)factor);

    public ItemAmount Clone() => new(Item, Amount);

    public bool Equals(ItemAmount? other) => other is not null && ReferenceEquals(Item, other.Item) && Amount == other.Amount;
    public override bool Equals(object? obj) => Equals(obj as ItemAmount);
    public override int GetHashCode() => Item is null ? 0 : Item.GetHashCode() ^ Amount.GetHashCode();

    public int CompareTo(ItemAmount? other) => ReferenceEquals(Item, other?.Item)
        ? Amount.CompareTo(other?.Amount ?? 0)
        : string.CompareOrdinal(Item?.Name, other?.Item?.Name);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Item?.Name ?? _itemName}_x{Amount}");
    public string ToStringTrimmedAmount() => string.Create(CultureInfo.InvariantCulture, $"{Item?.Name ?? _itemName}_x{Amount:F2}");

    private decimal TruncateIfNeeded(decimal operand) => Item!.Dividable ? operand : decimal.Truncate(operand);
}

public static class ItemAmountExtensions
{
    /// <summary>Converts a cost to a negative amount, which removes it. Amounts of zero or less are returned unchanged.</summary>
    public static ItemAmount Negate(this ItemAmount amount) => amount.Amount <= 0 ? amount : new ItemAmount(amount.Item, -amount.Amount);

    public static ItemArray Negate(this ItemArray amounts) => [.. amounts.Select(Negate)];
}
