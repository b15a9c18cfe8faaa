using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>Manages the player's ticket storages, and provides the limits of all items.</summary>
public sealed class TicketProvider(IInventoryContext context)
{
    private readonly Dictionary<TicketConfigBalance, TicketStorage> _storages = [];
    private readonly Dictionary<string, IItemStorage> _storagesByItem = [];

    /// <summary>Initialises the stored ticket storages, and adds one for each new type of ticket.</summary>
    public void Initialize()
    {
        foreach (var storage in context.TicketStorages) Register(storage);
        foreach (var config in context.GameBalance.TicketConfigs)
        {
            if (_storages.ContainsKey(config)) continue;
            var storage = new TicketStorage(context.Inventory, config);
            context.TicketStorages.Add(storage);
            Register(storage);
        }
    }

    public TicketStorage GetStorage(TicketConfigBalance config) => _storages[config];

    public IItemStorage? GetStorageFor(Item item) => _storagesByItem.Values.FirstOrDefault(storage => storage.StorableItems.Contains(item));

    public decimal GetStorageAmount(Item item) =>
        _storagesByItem.TryGetValue(item.Name, out var storage) ? storage.Amount : context.Inventory.GetAmount(item);

    public decimal GetStorageLimit(Item item) =>
        _storagesByItem.TryGetValue(item.Name, out var storage) ? storage.Capacity
        : item.MaxInventoryAmount == 0 ? decimal.MaxValue
        : item.MaxInventoryAmount;

    private void Register(TicketStorage storage)
    {
        storage.Initialize(context.TimeManager, context.Inventory, context.GameBalance);
        if (storage.TicketConfig is null) return;

        _storages.TryAdd(storage.TicketConfig, storage);
        foreach (var item in storage.StorableItems)
        {
            if (_storagesByItem.ContainsKey(item.Name)) Log.Error($"Storage for ({item.Name}) will override.");
            _storagesByItem[item.Name] = storage;
        }
    }
}
