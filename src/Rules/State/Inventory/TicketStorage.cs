using Newtonsoft.Json;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>One kind of ticket of a player. While some are missing they come back one by one, also with the game closed.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class TicketStorage : ItemsStorage
{
    [JsonProperty] private string _ticketConfigName = "";

    /// <summary>When the wait for the next ticket began.</summary>
    [JsonProperty] private DateTime _lastUpdateTime;

    private IGameTimers _timers = null!;

    public TicketStorage() { }

    public TicketStorage(IInventory inventory, TicketConfigBalance config)
    {
        Inventory = inventory;
        TicketConfig = config;
        _ticketConfigName = config.Name;
    }

    /// <summary>Null when the balance no longer knows this kind of ticket; the storage does nothing then.</summary>
    public TicketConfigBalance? TicketConfig { get; private set; }

    /// <summary>Until the next ticket; zero when none is missing.</summary>
    public TimeSpan RemainingTime => Amount >= Capacity ? TimeSpan.Zero : NextTicketTime - _timers.Now;

    private DateTime NextTicketTime => _lastUpdateTime + TicketConfig!.TicketRestoreDuration;

    public void Initialize(IGameTimers timers, IInventory inventory, GameBalance balance)
    {
        _timers = timers;
        TicketConfig = Array.Find(balance.TicketConfigs, config => config.Name == _ticketConfigName);
        if (TicketConfig is null)
        {
            Log.Error($"Missing TicketConfig with name {_ticketConfigName} for existing storage");
            return;
        }

        Inventory = inventory;
        StorableItems = [TicketConfig.TicketItem];
        if (_lastUpdateTime == default) _lastUpdateTime = _timers.Now;
        Log.Debug($"Init ticket storage: {_ticketConfigName} = {Amount}/{Capacity} from {_lastUpdateTime} to {_timers.Now}, "
            + $"delta time: {_timers.Now - _lastUpdateTime}, restore: {TicketConfig.TicketRestoreDuration}");

        Inventory.ItemChanged += HandleItemChanged;
        CountNewTicketsByTimer();
    }

    protected override decimal CalculateCapacity() => TicketConfig!.MaxTickets;

    /// <summary>Gives the tickets that have come back since the last look, and waits for the next.</summary>
    private void CountNewTicketsByTimer()
    {
        var duration = TicketConfig!.TicketRestoreDuration;
        if (Amount >= Capacity || duration <= TimeSpan.Zero) return;

        // A clock that was set back counts below zero, and so takes the start of the wait back with it.
        var restored = (long)Math.Min(decimal.Truncate(Capacity - Amount), decimal.Floor((decimal)(_timers.Now - _lastUpdateTime).Ticks / duration.Ticks));
        if (restored > 0)
            Inventory.AddItem(new ItemAmount(TicketConfig.TicketItem, restored), ItemSourceType.TicketsRestore, nameof(TicketStorage));

        if (Amount >= Capacity)
        {
            _lastUpdateTime = _timers.Now;
            return;
        }
        _lastUpdateTime += duration * restored;
        _timers.AddTimer(this, NextTicketTime, CountNewTicketsByTimer);
    }

    private void HandleItemChanged(ItemAmount amount, ItemSource source)
    {
        if (amount.Amount >= 0 || !StorableItems.Contains(amount.Item)) return;

        // A full storage saves up no time: the wait begins with the first ticket spent.
        if (Amount - amount.Amount >= Capacity) _lastUpdateTime = _timers.Now;
        CountNewTicketsByTimer();
    }
}
