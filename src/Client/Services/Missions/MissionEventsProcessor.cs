using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;

namespace QVX;

/// <summary>Translates game events into triggers that count towards missions.</summary>
internal sealed class MissionEventsProcessor
{
    public MissionEventsProcessor()
    {
        Services.RaceEvents.RaceEnd += OnRaceEnd;
        Services.User.ServerEvent += OnServerEvent;
        ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
        Services.User.ItemChanged += OnItemChanged;
    }

    public event Action<MissionTriggerType, string>? OnMissionTriggered;

    private void OnRaceEnd(RaceEndEssentials race)
    {
        var mode = race.Settings.RaceBalance?.Mode;
        // Solo races are always won.
        if (race.IsWin && !IsDuel(mode) && mode is not (RaceMode.Tuning or RaceMode.Free)) Trigger(MissionTriggerType.WinRace);
    }

    /// <summary>Counts a duel when the back end has settled it. The player may have left after the finish, without waiting for the rival.</summary>
    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is not GameCommandExecutedEvent { CommandExecuted: InboxRaceEndCommand { RaceDetails: var race } }) return;
        if (!IsDuel(Array.Find(Services.Balance.RaceModes, mode => mode.Name == race.RaceBalanceName)?.Mode)) return;
        if (race.RaceResult?.Winner == Services.User.Game.PlayerId) Trigger(MissionTriggerType.WinRace);
        Trigger(MissionTriggerType.CompletePvpDuels);
    }

    private static bool IsDuel(RaceMode? mode) => mode is RaceMode.PvP or RaceMode.PvPAnte;

    private void OnPurchaseCompleted(bool purchaseResult, IssuedInventory? issuedInventory)
    {
        if (purchaseResult) Trigger(MissionTriggerType.BuyAnyItem);
    }

    private void OnItemChanged(ItemAmount item, ItemSource source)
    {
        if (item.Amount >= 0) return;
        var tickets = Services.Balance.TicketConfigs;
        if (Array.Exists(tickets, ticket => ticket.TicketItem.Name == item.ItemName)) Trigger(MissionTriggerType.SpendTicket);
    }

    private void Trigger(MissionTriggerType type) => OnMissionTriggered?.Invoke(type, "");
}
