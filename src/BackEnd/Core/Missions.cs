using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Assigns a player's missions and counts the progress that can be verified.</summary>
internal sealed class Missions(PlayerRequest request)
{
    private const int WeeklyQueues = 4;

    /// <summary>A Monday. Counted from it, the weeks of 2026 have the same queues as in older versions, which used the week of the year.</summary>
    private static readonly DateTime FirstWeek = new(1, 1, 15);

    private PlayerRecord Record => request.Record;

    public void Count(MissionTriggerType trigger)
    {
        Record.Counters[trigger] = Record.Counters.GetValueOrDefault(trigger) + 1;
        request.Save();
    }

    /// <summary>Takes back a count, because the ticket was refunded.</summary>
    public void Uncount(MissionTriggerType trigger)
    {
        Record.Counters[trigger] = Math.Max(0, Record.Counters.GetValueOrDefault(trigger) - 1);
        request.Save();
    }

    /// <summary>Whether the progress that the client reports is possible. Older clients count a ticket before its race begins.</summary>
    public bool IsPossible(UpdateMissionProgressCommand update) =>
        Array.Find(request.Balance.Missions, mission => mission.Name == update.MissionName) is { } mission
        && update.Progress <= Record.Counters.GetValueOrDefault(mission.TriggerType) - Record.MissionStarts.GetValueOrDefault(mission.Name);

    /// <summary>
    /// Counts what the client has not reported, for example because it was closed right after a purchase, or before a duel was settled. Call it
    /// only before the client has loaded the player, because it would count the same again.
    /// </summary>
    public void CountMissing()
    {
        if (!Record.LeavesOutCars) LeaveOutCars();
        foreach (var mission in request.Balance.Missions)
        {
            // Launches are counted by each new client itself.
            if (mission.TriggerType == MissionTriggerType.LaunchGame || !Record.MissionStarts.ContainsKey(mission.Name)) continue;
            var progress = Math.Min(GetCount(mission.TriggerType) - Record.MissionStarts[mission.Name], mission.TargetAmount);
            if (request.Game.PlayerState.MissionsState.Find(mission.Name) is { } own && own.IsValid(request.Now) && own.Progress < progress)
                request.Run(new UpdateMissionProgressCommand(mission.Name, progress));
        }
    }

    /// <summary>Lets purchases count only as far as the client has reported them: how many of the others were cars is unknown.</summary>
    private void LeaveOutCars()
    {
        foreach (var mission in request.Balance.Missions.Where(static mission => mission.TriggerType == MissionTriggerType.BuyAnyItem))
            if (request.Game.PlayerState.MissionsState.Find(mission.Name) is { } own) Record.MissionStarts[mission.Name] = Record.Counters.GetValueOrDefault(mission.TriggerType) - (int)own.Progress;
        Record.LeavesOutCars = true;
        request.Save();
    }

    /// <param name="isAskedFor">Whether the player views the missions. If not, the day begins a bit late, to let in claims from before midnight.</param>
    public void RenewIfDue(bool isAskedFor = false)
    {
        // Also renews when a clock that was ahead is corrected; otherwise there would be no missions until that day.
        if (request.Now.Date != Record.MissionsDay && (isAskedFor || (request.Now - BackEndCore.MaxTransitTime).Date != Record.MissionsDay)) Renew();
    }

    /// <summary>Assigns today's missions. Weekly and one-time missions stay while they are valid.</summary>
    public void Renew()
    {
        var (today, state) = (request.Now.Date, request.Game.PlayerState.MissionsState);
        var isFirst = Record.MissionsDay == default;
        Record.MissionsDay = today;
        if (!isFirst) request.Run(new ResetDailyMissionsCurrencyCommand());

        var present = state.Missions.Where(mission => mission.IsValid(request.Now) && mission.ValidUntil <= GetEnd(mission.MissionName, today)).ToList();
        var coming = SelectFor(today).Where(coming => !present.Exists(mission => mission.MissionName == coming.Mission.Name)).ToList();
        foreach (var (mission, _) in coming) Record.MissionStarts[mission.Name] = GetStartValue(mission);
        request.Run(new UpdateMissionsStateCommand([.. present, .. coming.Select(entry => MissionProgressState.Create(entry.Mission.Name, entry.End))]));

        if (state.ClaimedDailyRewards is []) return;
        state.ClaimedDailyRewards.Clear();
        request.ReloadClient();
    }

    /// <summary>Returns how often something has happened. A ticket counts once it can no longer be refunded.</summary>
    private int GetCount(MissionTriggerType trigger) =>
        Record.Counters.GetValueOrDefault(trigger) - (trigger == MissionTriggerType.SpendTicket ? new LocalRaces(request).RefundableTickets : 0);

    /// <summary>Returns the counter value from which a mission's progress is measured. The launch that assigns a mission counts towards it.</summary>
    private int GetStartValue(MissionBalance mission) =>
        GetCount(mission.TriggerType) - (mission.TriggerType == MissionTriggerType.LaunchGame ? 1 : 0);

    private IEnumerable<(MissionBalance Mission, DateTime End)> SelectFor(DateTime today)
    {
        var balance = request.Balance;
        var hasDuels = Array.Find(balance.RaceModes, mode => mode.Mode == RaceMode.PvP) is { } duels && Unlocks.IsUnlocked(request.Game, duels.UnlockRequired);
        return balance.Missions
            .Where(mission => mission.MissionType switch
            {
                MissionType.Daily => mission.Queue == (hasDuels ? GetWeekday(today) : 0),
                MissionType.Weekly => mission.Queue == GetWeek(today) % WeeklyQueues,
                _ => true,
            })
            .Select(mission => (mission, GetEnd(mission.Name, today)));
    }

    private DateTime GetEnd(string? name, DateTime today) => Array.Find(request.Balance.Missions, mission => mission.Name == name)?.MissionType switch
    {
        MissionType.Daily => today.AddDays(1),
        MissionType.Weekly => today.AddDays(8 - GetWeekday(today)),
        _ => DateTime.MaxValue,
    };

    /// <summary>Counts the weeks continuously. With the numbers of the calendar, a queue would repeat after a year of 53 weeks.</summary>
    private static int GetWeek(DateTime day) => (day - FirstWeek).Days / 7;

    /// <summary>Returns 1 for Monday to 7 for Sunday.</summary>
    private static int GetWeekday(DateTime day) => day.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)day.DayOfWeek;
}
