using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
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

    /// <summary>The ids of races on this device whose tickets were counted. Either the confirmation of their start or their report may be missing.</summary>
    private readonly HashSet<string> _countedTickets = [];

    public MissionEventsProcessor()
    {
        Services.RaceEvents.RaceBegun += (raceId, race) => CountTicketAfterRace(raceId, race).Forget();
        Services.RaceEvents.RaceEnd += OnRaceEnd;
        Services.User.ServerEvent += OnServerEvent;
        ShopService.OnPurchaseCompleted += OnPurchaseCompleted;
    }

    public event Action<MissionTriggerType, string>? OnMissionTriggered;

    private void OnRaceEnd(RaceEndEssentials race)
    {
        var mode = race.Settings.RaceBalance?.Mode;
        if (IsDuel(mode))
        {
            CountDuel(race.Settings.DuelId, race.IsWin, race.Settings.RaceBalance);
            return;
        }
        CountTicket(race.RaceId, race.Settings);
        if (race.IsWin && mode is not (RaceMode.Tuning or RaceMode.Free)) Trigger(MissionTriggerType.WinRace); // solo races are always won
    }

    private void OnServerEvent(IAggregateEvent evt)
    {
        if (evt is GameCommandExecutedEvent { CommandExecuted: InboxRaceEndCommand { RaceDetails: var race } }
            && Array.Find(Services.Balance.RaceModes, mode => mode.Name == race.RaceBalanceName) is { } mode && IsDuel(mode.Mode)) CountSettledDuel(race, mode).Forget();
    }

    /// <summary>Counts a duel that the back end has settled: the player may have left after the finish, without waiting for the rival.</summary>
    private async Task CountSettledDuel(RaceDetails race, RaceModeBalance mode)
    {
        var isWin = race.RaceResult?.Winner == Services.User.Game.PlayerId;
        await Frame.Next(); // the stakes are paid by the next events; a command before them would cause a reload of the player
        CountDuel(race.RaceId, isWin, mode);
    }

    /// <summary>Counts a duel, and its ticket, which is refunded if the duel does not take place.</summary>
    private void CountDuel(string? id, bool isWin, RaceModeBalance? mode)
    {
        if (!_countedDuels.Add(id ?? "")) return;
        if (isWin) Trigger(MissionTriggerType.WinRace);
        Trigger(MissionTriggerType.CompletePvpDuels);
        if (HasTicket(mode)) Trigger(MissionTriggerType.SpendTicket);
    }

    /// <summary>Also counts the ticket of a race that the player leaves. Not while they drive: a command for each mission could cost a frame.</summary>
    private async Task CountTicketAfterRace(string raceId, RaceSettings race)
    {
        await Wait.Until(static () => Services.RaceEvents.RunningRace is null);
        CountTicket(raceId, race);
    }

    private void CountTicket(string raceId, RaceSettings race)
    {
        if (HasTicket(race.RaceBalance) && _countedTickets.Add(raceId)) Trigger(MissionTriggerType.SpendTicket);
    }

    private static bool HasTicket(RaceModeBalance? mode) =>
        mode is not null && Services.User.CurrentCarBalance is { } car && !RaceHelper.GetRaceCost(car, mode).Equals(ItemAmount.None);

    private static bool IsDuel(RaceMode? mode) => mode is RaceMode.PvP or RaceMode.PvPAnte;

    private void OnPurchaseCompleted(bool purchaseResult, IssuedInventory? issuedInventory)
    {
        if (purchaseResult) Trigger(MissionTriggerType.BuyAnyItem);
    }

    private void Trigger(MissionTriggerType type) => OnMissionTriggered?.Invoke(type, "");
}
