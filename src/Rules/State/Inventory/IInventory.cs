using QVX.Cloud.Shared.Data;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>What a player owns. Every change says why it happens and is announced.</summary>
public interface IInventory
{
    ItemAmount GetItemAmount(Item item);
    decimal GetAmount(Item item);

    /// <summary>Whether there is room for more of the item.</summary>
    bool CanAddItem(Item item);

    /// <summary>True for null: nothing is always there.</summary>
    bool ContainsItemAmount(ItemAmount? amount);

    /// <inheritdoc cref="ContainsItemAmount"/>
    bool ContainsItemsArray(IReadOnlyItemArray? items);

    /// <summary>
    /// Adds up to the item's limit, and returns true when that cut the amount. A negative amount is removed; then
    /// true says that all of it was there. Otherwise what was there is gone all the same: ask before.
    /// </summary>
    bool AddItem(ItemAmount item, ItemSourceType sourceType, string senderObject);

    bool AddItems(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject);

    /// <summary>Adds beyond any limit.</summary>
    void AddItemWithOverflow(ItemAmount item, ItemSourceType sourceType, string senderObject);

    void AddItemsWithOverflow(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject);

    /// <summary>Takes over the balances that the publisher keeps.</summary>
    void OrvaneStateUpdated(OrvanePlayerState state);

    /// <summary>Carries the amount asked for, even when a limit cut it.</summary>
    event Action<ItemAmount, ItemSource>? ItemChanged;
}

/// <summary>Why an inventory changed, and by which command or service.</summary>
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

/// <summary>The game around an inventory.</summary>
public interface IInventoryContext
{
    GameBalance GameBalance { get; }
    IInventory Inventory { get; }
    IGameTimers TimeManager { get; }

    /// <summary>Stored with the player; the inventory adds what is missing.</summary>
    List<TicketStorage> TicketStorages { get; }
}

/// <summary>The clock that the rules go by, and its timers.</summary>
public interface IGameTimers
{
    /// <summary>In UTC.</summary>
    DateTime Now { get; }

    /// <summary>One timer for each parent: a new one replaces the old. A time that has passed arms nothing.</summary>
    void AddTimer(object parent, DateTime time, Action action);
}
