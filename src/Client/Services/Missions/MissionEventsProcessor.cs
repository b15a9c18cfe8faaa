using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Cloud.Shared.Game.Items;
using Server.Data.Orvane;

namespace QVX;

/// <summary>Translates game events into triggers that count towards missions.</summary>
internal sealed class MissionEventsProcessor
{
    public MissionEventsProcessor()
    {
        Services.RaceEvents.RaceEnd += OnRaceEnd;
        ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
        Services.User.ItemChanged += OnItemChanged;
    }

    public event Action<MissionTriggerType, string>? OnMissionTriggered;

    private void OnRaceEnd(RaceEndEssentials race)
    {
        var mode = race.Settings.RaceBalance?.Mode;
        // Solo races are always won.
        if (race.IsWin && mode is not (RaceMode.Tuning or RaceMode.Free)) Trigger(MissionTriggerType.WinRace);
        if (mode is RaceMode.PvP or RaceMode.PvPAnte) Trigger(MissionTriggerType.CompletePvpDuels);
    }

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
