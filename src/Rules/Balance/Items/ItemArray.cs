using System.Collections.ObjectModel;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Items;

/// <summary>
/// A list of item amounts, such as a cost, a reward or a player's items. Several entries can be of the same item;
/// only merging combines them. Entries are immutable and may be shared with other lists.
/// </summary>
public sealed class ItemArray : Collection<ItemAmount>, IReadOnlyItemArray
{
    public ItemArray() { }
    public ItemArray(ItemAmount amount) => Add(amount);
    public ItemArray(IEnumerable<ItemAmount> amounts) => Add(amounts);

    public decimal TotalAmount => this.Sum(entry => entry.Amount);

    public bool IsEmpty() => Count == 0;

    /// <summary>Appends without merging.</summary>
    public void Add(IEnumerable<ItemAmount> amounts) => Insert(Count, amounts);

    /// <summary>Inserts without merging.</summary>
    public void Insert(int index, IEnumerable<ItemAmount> amounts)
    {
        foreach (var amount in amounts.ToArray()) Insert(index++, amount);
    }

    public void Remove(IEnumerable<ItemAmount> amounts)
    {
        foreach (var amount in amounts.ToArray()) Remove(amount);
    }

    /// <returns>The number of removed entries.</returns>
    public int RemoveAll(string name)
    {
        var before = Count;
        for (var i = Count - 1; i >= 0; i--)
            if (this[i].Item?.Name == name)
                RemoveAt(i);
        return before - Count;
    }

    /// <summary>Adds to the first entry of the same item, or appends a new one.</summary>
    public void Merge(ItemAmount amount)
    {
        var index = IndexOf(amount.Item);
        if (index < 0) Add(amount.Clone());
        else this[index] = this[index].Add(amount.Amount);
    }

    public void Merge(IEnumerable<ItemAmount> amounts)
    {
        foreach (var amount in amounts) Merge(amount);
    }

    /// <summary>Merges an amount. Does nothing if it is null, zero or has no item.</summary>
    public void SafeMerge(ItemAmount? amount)
    {
        if (amount is { Item: not null, Amount: not 0 }) Merge(amount);
    }

    /// <inheritdoc cref="SafeMerge(ItemAmount)"/>
    public void SafeMerge(IEnumerable<ItemAmount>? amounts)
    {
        foreach (var amount in amounts ?? []) SafeMerge(amount);
    }

    public void Multiply(decimal factor)
    {
        for (var i = 0; i < Count; i++) this[i] = this[i].Multiply(factor);
    }

    public void Multiply(float factor) => Multiply((decimal)factor);

    public int IndexOf(Item? item) => IndexOf(entry => ReferenceEquals(entry.Item, item));
    public int IndexOf(string name) => IndexOf(entry => entry.Item is not null && entry.Item.Name == name);

    public bool Contains(Item? item) => IndexOf(item) >= 0;
    public bool Contains(string name) => IndexOf(name) >= 0;

    /// <summary>Whether the array holds at least this much of the item.</summary>
    public new bool Contains(ItemAmount? amount) => amount is not null && ContainsAmount(amount);

    public decimal GetAmount(Item? item) => this.Where(entry => ReferenceEquals(entry.Item, item)).Sum(entry => entry.Amount);
    public decimal GetAmount(string name) => this.Where(entry => entry.Item?.Name == name).Sum(entry => entry.Amount);

    public bool ContainsAmount(ItemAmount amount) => GetAmount(amount.Item) >= amount.Amount;
    public bool ContainsAmount(IReadOnlyItemArray other) => other.All(entry => GetAmount(entry.Item) >= other.GetAmount(entry.Item));

    /// <summary>
    /// Removes an entry that equals the amount. Otherwise subtracts the amount
    /// from the last entries of the item, whatever its sign.
    /// </summary>
    /// <returns>False if there was less. All of it is removed then.</returns>
    public bool RemoveAmount(ItemAmount amount)
    {
        if (Remove(amount)) return true;

        var remaining = Math.Abs(amount.Amount);
        for (var i = Count - 1; i >= 0 && remaining > 0; i--)
        {
            var entry = this[i];
            if (!ReferenceEquals(entry.Item, amount.Item)) continue;
            if (entry.Amount <= remaining) RemoveAt(i);
            else this[i] = new ItemAmount(entry.Item, entry.Amount - remaining);
            remaining -= Math.Min(entry.Amount, remaining);
        }
        return remaining == 0;
    }

    /// <returns>False when there was less of any of them.</returns>
    public bool RemoveAmount(IEnumerable<ItemAmount> amounts) =>
        amounts.ToArray().Aggregate(true, (complete, amount) => RemoveAmount(amount) && complete);

    /// <summary>Whether both hold equal entries in the same order.</summary>
    public bool Equals(ItemArray? other) => other is not null && this.SequenceEqual(other);

    public void Sort()
    {
        var sorted = this.Order().ToArray();
        for (var i = 0; i < sorted.Length; i++) this[i] = sorted[i];
    }

    /// <summary>Returns a new list with the same entries.</summary>
    public ItemArray Clone() => new(this);

    public ItemArray DeepCopy() => new(this.Select(entry => entry.Clone()));

    public override string ToString() => ToString(ToStringItems);
    public string ToStringTrimmedAmount() => ToString(ToStringItemsTrimmedAmount);

    public string ToString(Func<IEnumerable<ItemAmount>, string> formatter) =>
        IsEmpty() ? "NoItems" : $"Count:{Count},Items:{formatter(this)}";

    public static string ToStringItems(IEnumerable<ItemAmount> items) => string.Join(',', items);

    public static string ToStringItemsTrimmedAmount(IEnumerable<ItemAmount> items) =>
        string.Join(',', items.Select(item => item.ToStringTrimmedAmount()));

    /// <summary>Replaces a null entry of a stored list by an empty amount.</summary>
    protected override void InsertItem(int index, ItemAmount? item) => base.InsertItem(index, item ?? new ItemAmount());

    private int IndexOf(Predicate<ItemAmount> match)
    {
        for (var i = 0; i < Count; i++)
            if (match(this[i]))
                return i;
        return -1;
    }
}
