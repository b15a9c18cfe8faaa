using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Methods that commands use for item amounts.</summary>
internal static class ItemExtensions
{
    /// <summary>Resolves the item of an amount that was sent, because such an amount contains only the item's name.</summary>
    /// <returns>False if the item does not exist.</returns>
    public static bool TryResolve(this ItemAmount amount, GameBalance balance)
    {
        amount.Initialize(balance);
        return amount.Item is not null;
    }

    /// <returns>False when one of the items does not exist.</returns>
    public static bool TryResolve(this IEnumerable<ItemAmount> amounts, GameBalance balance) => amounts.All(amount => amount.TryResolve(balance));

    /// <summary>Returns a copy whose items are resolved in another copy of the balance, or for the first time.</summary>
    public static ItemArray GetResolvedCopy(this ItemArray amounts, GameBalance balance) =>
        [.. amounts.Select(amount => new ItemAmount(balance.GetItem(amount.ItemName), amount.Amount))];

    /// <summary>
    /// Adds an amount, or removes a negative one. Removes no more than there is,
    /// because an inventory raises no event when an item runs short.
    /// </summary>
    public static void Adjust(this IInventory inventory, ItemAmount change, ItemSourceType reason, string? sender)
    {
        var missing = -(change.Amount + inventory.GetAmount(change.Item!));
        inventory.AddItem(missing > 0 ? new ItemAmount(change.Item, change.Amount + missing) : change, reason, sender ?? "");
    }

    /// <summary>Charges a cost that the check has found to be affordable. Does nothing for <see cref="ItemAmount.None"/>.</summary>
    public static void Charge(this IInventory inventory, ItemAmount cost, ItemSourceType reason, string sender)
    {
        if (!cost.Equals(ItemAmount.None)) inventory.AddItem(cost.Negate(), reason, sender);
    }

    /// <inheritdoc cref="Charge(IInventory, ItemAmount, ItemSourceType, string)"/>
    public static void Charge(this IInventory inventory, ItemArray cost, ItemSourceType reason, string sender) =>
        inventory.AddItems(cost.Negate(), reason, sender);
}
