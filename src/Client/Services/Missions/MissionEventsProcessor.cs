using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;
using Vantra;

namespace QVX;

/// <summary>Translates game events into triggers that count towards missions.</summary>
internal sealed class MissionEventsProcessor
{
    /// <summary>The ids of duels that were counted. A duel's end is reported by the race and by the back end, but either report may be late or missing.</summary>
    private readonly HashSet<string> _countedDuels = [];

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
        if (IsDuel(mode)) CountDuel(race.Settings.DuelId, race.IsWin);
        else if (race.IsWin && mode is not (RaceMode.Tuning or RaceMode.Free)) Trigger(MissionTriggerType.WinRace); // solo races are always won
    }

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is GameCommandExecutedEvent { CommandExecuted: InboxRaceEndCommand { RaceDetails: var race } }
            && IsDuel(Array.Find(Services.Balance.RaceModes, mode => mode.Name == race.RaceBalanceName)?.Mode)) CountSettledDuel(race).Forget();
    }

    /// <summary>Counts a duel that the back end has settled: the player may have left after the finish, without waiting for the rival.</summary>
    private async Task CountSettledDuel(RaceDetails race)
    {
        var isWin = race.RaceResult?.Winner == Services.User.Game.PlayerId;
        await Frame.Next(); // the stakes are paid by the next events; a command before them would cause a reload of the player
        CountDuel(race.RaceId, isWin);
    }

    private void CountDuel(string? id, bool isWin)
    {
        if (!_countedDuels.Add(id ?? "")) return;
        if (isWin) Trigger(MissionTriggerType.WinRace);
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
