using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>What commands do with amounts.</summary>
internal static class ItemExtensions
{
    /// <summary>Amounts that travelled know their items by name only.</summary>
    /// <returns>False when there is no such item.</returns>
    public static bool Bind(this ItemAmount amount, GameBalance balance)
    {
        amount.Initialize(balance);
        return amount.Item is not null;
    }

    /// <returns>False when one of the items does not exist.</returns>
    public static bool Bind(this IEnumerable<ItemAmount> amounts, GameBalance balance) => amounts.All(amount => amount.Bind(balance));

    /// <summary>For whoever holds another copy of the balance.</summary>
    public static ItemArray BoundCopy(this ItemArray amounts, GameBalance balance)
    {
        var copy = amounts.DeepCopy();
        foreach (var amount in copy) amount.Initialize(balance);
        return copy;
    }

    /// <summary>Takes a cost that the check found to be there; <see cref="ItemAmount.None"/> is no cost.</summary>
    public static void Charge(this IInventory inventory, ItemAmount cost, ItemSourceType reason, string sender)
    {
        if (!cost.Equals(ItemAmount.None)) inventory.AddItem(cost.Negate(), reason, sender);
    }

    /// <inheritdoc cref="Charge(IInventory, ItemAmount, ItemSourceType, string)"/>
    public static void Charge(this IInventory inventory, ItemArray cost, ItemSourceType reason, string sender) =>
        inventory.AddItems(cost.Negate(), reason, sender);
}
