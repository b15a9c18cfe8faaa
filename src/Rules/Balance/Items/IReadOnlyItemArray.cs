using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Items;

public interface IReadOnlyItemArray : IReadOnlyList<ItemAmount>
{
    bool IsEmpty();

    int IndexOf(Item? item);
    int IndexOf(ItemAmount amount);
    int IndexOf(string name);

    bool Contains(Item? item);
    bool Contains(ItemAmount? amount);
    bool Contains(string name);

    /// <summary>Returns the sum of all entries of the item.</summary>
    decimal GetAmount(Item? item);

    /// <inheritdoc cref="GetAmount(Item)"/>
    decimal GetAmount(string name);

    bool ContainsAmount(ItemAmount amount);

    /// <summary>Whether this array contains at least as much of every item as the other one. All entries of an item are summed.</summary>
    bool ContainsAmount(IReadOnlyItemArray other);

    string ToStringTrimmedAmount();
}
