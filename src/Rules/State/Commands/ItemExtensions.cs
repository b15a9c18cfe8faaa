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

    /// <summary>For whoever holds another copy of the balance, or got amounts that nobody has bound yet.</summary>
    public static ItemArray BoundCopy(this ItemArray amounts, GameBalance balance) =>
        [.. amounts.Select(amount => new ItemAmount(balance.GetItem(amount.ItemName), amount.Amount))];

    /// <summary>Adds an amount or, below zero, takes it away, as far as it is there: an inventory tells nobody of an item that ran short.</summary>
    public static void Adjust(this IInventory inventory, ItemAmount change, ItemSourceType reason, string? sender)
    {
        var missing = -(change.Amount + inventory.GetAmount(change.Item!));
        inventory.AddItem(missing > 0 ? new ItemAmount(change.Item, change.Amount + missing) : change, reason, sender ?? "");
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
