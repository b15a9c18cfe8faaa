using Newtonsoft.Json;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Game.Items;

/// <summary>A player's tickets of one type. Missing tickets are restored one by one, even while the game is closed.</summary>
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

    /// <summary>The time until the next ticket; zero if none is missing.</summary>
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

    /// <summary>Adds the tickets that were restored since the last call, and sets a timer for the next one.</summary>
    private void CountNewTicketsByTimer()
    {
        var duration = TicketConfig!.TicketRestoreDuration;
        if (Amount >= Capacity || duration <= TimeSpan.Zero) return;

        // If the clock was set back by more than the duration, the number is negative, and the start of the wait moves back as well.
        var restored = (long)Math.Min(decimal.Truncate(Capacity - Amount), decimal.Truncate((decimal)(_timers.Now - _lastUpdateTime).Ticks / duration.Ticks));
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

        // No time accumulates while the storage is full: the wait begins when the first ticket is spent.
        if (Amount - amount.Amount >= Capacity) _lastUpdateTime = _timers.Now;
        CountNewTicketsByTimer();
    }
}
