using System.Globalization;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Brings a player his missions, and knows what he has really done for them.</summary>
internal sealed class Missions(PlayerRequest request)
{
    private const int WeeklyQueues = 4;

    private PlayerRecord Record => request.Record;

    public void Count(MissionTriggerType trigger)
    {
        Record.Counters[trigger] = Record.Counters.GetValueOrDefault(trigger) + 1;
        request.Save();
    }

    /// <summary>Whether the player can have come as far as his client says.</summary>
    public bool IsPossible(UpdateMissionProgressCommand update) =>
        Array.Find(request.Balance.Missions, mission => mission.Name == update.MissionName) is { } mission
        && update.Progress <= Record.Counters.GetValueOrDefault(mission.TriggerType) - Record.MissionStarts.GetValueOrDefault(mission.Name);

    /// <param name="isAskedFor">The player wants to see them. Else the day begins for him a little later: what he has claimed before midnight may still be on its way.</param>
    public void RenewIfDue(bool isAskedFor = false)
    {
        // Also when a clock that was ahead is put right, or there would be none until its time comes.
        if (request.Now.Date != Record.MissionsDay && (isAskedFor || (request.Now - BackEndCore.LongestWay).Date != Record.MissionsDay)) Renew();
    }

    /// <summary>The missions of today. Those of the week and those that come once stay while they are valid.</summary>
    public void Renew()
    {
        var (today, state) = (request.Now.Date, request.Game.PlayerState.MissionsState);
        var isFirst = Record.MissionsDay == default;
        Record.MissionsDay = today;
        if (!isFirst) request.Run(new ResetDailyMissionsCurrencyCommand());

        var present = state.Missions.Where(mission => mission.IsValid(request.Now) && mission.ValidUntil <= GetEnd(mission.MissionName, today)).ToList();
        var coming = Coming(today).Where(coming => !present.Exists(mission => mission.MissionName == coming.Mission.Name)).ToList();
        foreach (var (mission, _) in coming) Record.MissionStarts[mission.Name] = Begin(mission);
        request.Run(new UpdateMissionsStateCommand([.. present, .. coming.Select(entry => MissionProgressState.Create(entry.Mission.Name, entry.End))]));

        if (state.ClaimedDailyRewards is []) return;
        state.ClaimedDailyRewards.Clear();
        request.TellToReload();
    }

    /// <summary>The start of the game that brings a mission counts for it.</summary>
    private int Begin(MissionBalance mission) =>
        Record.Counters.GetValueOrDefault(mission.TriggerType) - (mission.TriggerType == MissionTriggerType.LaunchGame ? 1 : 0);

    private IEnumerable<(MissionBalance Mission, DateTime End)> Coming(DateTime today)
    {
        var balance = request.Balance;
        var hasDuels = Array.Find(balance.RaceModes, mode => mode.Mode == RaceMode.PvP) is { } duels && Locks.IsOpen(request.Game, duels.UnlockRequired);
        return balance.Missions
            .Where(mission => mission.MissionType switch
            {
                MissionType.Daily => mission.Queue == (hasDuels ? GetWeekday(today) : 0),
                MissionType.Weekly => mission.Queue == ISOWeek.GetWeekOfYear(today) % WeeklyQueues,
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

    /// <summary>1 for Monday to 7 for Sunday.</summary>
    private static int GetWeekday(DateTime day) => day.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)day.DayOfWeek;
}
