using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>The player's items, stored with the player. They are changed only here. Not thread-safe.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class ItemInventory : IInventory
{
    /// <summary>The largest amount that can be stored, because files keep 15 digits.</summary>
    private const decimal MaxStoredAmount = 999_999_999_999_999;

    [JsonProperty("_inventoryItems")] private ItemArray _items = [];

    private GameBalance? _balance;

    public event Action<ItemAmount, ItemSource>? ItemChanged;

    public IReadOnlyItemArray Items => _items;

    /// <summary>Null until <see cref="Initialize"/>.</summary>
    public TicketProvider TicketProvider { get; private set; } = null!;

    /// <summary>The currencies gained and spent since <see cref="Initialize"/>.</summary>
    public ItemArray ChangedCurrencies { get; } = [];

    /// <summary>Resolves the items of the stored amounts and drops those that do not exist any more. Can only be called once.</summary>
    public void Initialize(IInventoryContext context, GameBalance balance, OrvanePlayerState state)
    {
        if (_balance is not null) throw new InvalidOperationException("Item Inventory can't be initialized twice");
        _balance = balance;
        ChangedCurrencies.Clear();

        var stored = _items;
        foreach (var amount in stored) amount.Initialize(balance);
        _items = new ItemArray(stored.Where(amount => amount.Item is not null));
        Log.Debug($"Initializing inventory {_items.Count}/{stored.Count}, removed unknown items: {stored.Count - _items.Count}");

        OrvaneStateUpdated(state);
        TicketProvider = new TicketProvider(context);
        TicketProvider.Initialize();
    }

    public ItemAmount GetItemAmount(Item item) => new(item, GetAmount(item));
    public ItemAmount? GetItemAmount(string name) => _items.FirstOrDefault(amount => amount.ItemName == name);
    public decimal GetAmount(Item item) => _items.GetAmount(item);

    public bool CanAddItem(Item item) => TicketProvider.GetStorageAmount(item) < TicketProvider.GetStorageLimit(item);
    public bool ContainsItemAmount(ItemAmount? amount) => amount is null || _items.ContainsAmount(amount);
    public bool ContainsItemsArray(IReadOnlyItemArray? items) => items is null || _items.ContainsAmount(items);

    public bool AddItem(ItemAmount item, ItemSourceType sourceType, string senderObject)
    {
        if (item?.Item is null)
            throw new ArgumentException(
                $"Item is null or unknown, item: {(item is null ? "{}" : Serializer.SerializeToJson(item))} sourceType: {sourceType}, senderObject: {senderObject}",
                nameof(item));
        if (item.Amount < 0) return RemoveItem(item, new ItemSource(sourceType, senderObject));

        var room = Math.Min(TicketProvider.GetStorageLimit(item.Item), MaxStoredAmount) - TicketProvider.GetStorageAmount(item.Item);
        var isCapped = item.Amount > room;
        var added = isCapped ? new ItemAmount(item.Item, room) : item;
        if (added.Amount > 0)
        {
            _items.Merge(added);
            RaiseItemChanged(item, new ItemSource(sourceType, senderObject), $"Item added: {item}");
        }
        return isCapped;
    }

    public bool AddItems(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject)
    {
        ArgumentNullException.ThrowIfNull(items);
        var isCapped = false;
        foreach (var amount in items)
            if (!amount.Equals(ItemAmount.None))
                isCapped |= AddItem(amount, sourceType, senderObject);
        return isCapped;
    }

    public void AddItemWithOverflow(ItemAmount item, ItemSourceType sourceType, string senderObject)
    {
        if (item?.Item is null) throw new ArgumentException("Item is null or unknown", nameof(item));
        _items.Merge(new ItemAmount(item.Item, Math.Min(item.Amount, MaxStoredAmount - GetAmount(item.Item))));
        RaiseItemChanged(item, new ItemSource(sourceType, senderObject), $"Item added: {item}");
    }

    public void AddItemsWithOverflow(IReadOnlyItemArray items, ItemSourceType sourceType, string senderObject)
    {
        ArgumentNullException.ThrowIfNull(items);
        foreach (var amount in items) AddItemWithOverflow(amount, sourceType, senderObject);
    }

    public void OrvaneStateUpdated(OrvanePlayerState state)
    {
        if (state.IsDummy) return;
        foreach (var currency in state.Currencies ?? []) Synchronize(currency);
    }

    private void Synchronize(OrvaneCurrency currency)
    {
        var entry = _items.FirstOrDefault(amount => amount.ItemName.Equals(currency.CurrencyCode, StringComparison.OrdinalIgnoreCase));
        if (entry?.Amount == currency.Amount) return;

        if ((entry?.Item ?? _balance!.GetItemByCode(currency.CurrencyCode)) is not { } item)
        {
            Log.Debug($"Skip process of unknown currency: {currency.CurrencyCode}x{currency.Amount}!");
            return;
        }

        var balance = new ItemAmount(item, currency.Amount);
        if (entry is null) _items.Add(balance);
        else _items[_items.IndexOf(entry)] = balance;
        ItemChanged.TryInvoke(balance, new ItemSource(ItemSourceType.Shop, nameof(OrvanePlayerState)));
    }

    private bool RemoveItem(ItemAmount amount, ItemSource source)
    {
        var isComplete = _items.RemoveAmount(amount);
        if (isComplete) RaiseItemChanged(amount, source, $"ItemChanged invoked: {amount} ({amount.Item})");
        Log.Debug($"Item removed: {amount} ({source.SourceType})");
        return isComplete;
    }

    private void RaiseItemChanged(ItemAmount amount, ItemSource source, string message)
    {
        if (amount.Item is CurrencyItem) ChangedCurrencies.SafeMerge(amount);
        ItemChanged.TryInvoke(amount, source);
        Log.Debug(message);
    }
}
