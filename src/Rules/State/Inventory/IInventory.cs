using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>A player's items. Every change has a reason and raises an event.</summary>
public interface IInventory
{
    ItemAmount GetItemAmount(Item item);
    decimal GetAmount(Item item);

    /// <summary>Whether there is room for more of the item.</summary>
    bool CanAddItem(Item item);

    /// <summary>Whether the player has at least this much; true for null.</summary>
    bool ContainsItemAmount(ItemAmount? amount);

    /// <inheritdoc cref="ContainsItemAmount"/>
    bool ContainsItemsArray(IReadOnlyItemArray? items);

    /// <summary>
    /// Adds an item up to its limit, and returns true if the limit has reduced the amount. A negative amount is removed; true then
    /// means that all of it was available. If it was not, everything available is still removed, so check first.
    /// </summary>
    bool AddItem(ItemAmount item, ItemSourceType sourceType, string senderObject);

    bool AddItems(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject);

    /// <summary>Adds an item without a limit.</summary>
    void AddItemWithOverflow(ItemAmount item, ItemSourceType sourceType, string senderObject);

    void AddItemsWithOverflow(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject);

    /// <summary>Updates the balances that the publisher manages.</summary>
    void OrvaneStateUpdated(OrvanePlayerState state);

    /// <summary>Raised with the requested amount, even if a limit has reduced it.</summary>
    event Action<ItemAmount, ItemSource>? ItemChanged;
}

/// <summary>The reason for a change of an inventory, and the command or service that made it.</summary>
public readonly record struct ItemSource(ItemSourceType SourceType, string SenderObject);

[Record]
public enum ItemSourceType
{
    Admin = 0,
    TicketsRestore = 1,
    Inbox = 2,
    RaceCost = 3,
    RaceReward = 4,
    InitialItems = 5,
    CarUpgradeCost = 6,
    CarMaintenanceCost = 7,
    CarCustomizationCost = 8,
    CarDealer = 9,
    CarTuningCost = 10,
    Stakes = 11,
    Purchase = 12,
    TestPurchase = 13,
    Shop = 14,
    DailyQuest = 15,
    TimerSkipUpgrade = 16,
    TimerSkipCustomization = 17,
    TimerSkipMaintenance = 18,
    TimerSkipWorkshop = 19,
    TimerSkipDailyDeals = 20,
    TimerSkip = 21,
}

/// <summary>The parts of the game that an inventory needs.</summary>
public interface IInventoryContext
{
    GameBalance GameBalance { get; }
    IInventory Inventory { get; }
    IGameTimers TimeManager { get; }

    /// <summary>Stored with the player; the inventory adds what is missing.</summary>
    List<TicketStorage> TicketStorages { get; }
}

/// <summary>The clock that the rules use, and its timers.</summary>
public interface IGameTimers
{
    /// <summary>In UTC.</summary>
    DateTime Now { get; }

    /// <summary>Sets the timer of a parent and replaces any previous one. Does nothing if the time has already passed.</summary>
    void AddTimer(object parent, DateTime time, Action action);
}
