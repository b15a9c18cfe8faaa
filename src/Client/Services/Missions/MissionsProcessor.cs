using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX;

/// <summary>
/// Tracks the player's progress in their missions. The back end decides which missions there are and until when; the player's state
/// stores them, and this list follows it. Progress is counted twice: here, from events of the game, and by the back end, which refuses any
/// progress beyond its own count and adds what is missing when the player starts the game again.
/// </summary>
public sealed class MissionsProcessor : IMissionsProcessor
{
    private readonly List<MissionData> _missions = [];
    private readonly HashSet<(string Player, string? Mission, DateTime ValidUntil)> _countedLaunches = [];
    private readonly PlayerDataLoader _load;
    private DateTime _expiresAt = DateTime.MaxValue;

    public MissionsProcessor()
    {
        _load = new(FetchMissions, () =>
        {
            _missions.Clear();
            IsReady = false;
        });
        Services.User.OnInitialized += InvalidateMissionsState;
        Services.User.ServerEvent += OnServerEvent;
        new MissionEventsProcessor().OnMissionTriggered += (type, _) => MissionTriggered(type).Forget();
        GameLoop.Current.Register(FrameStage.FixedStep, 0, ReloadExpired);
    }

    private sealed class EventHandlers
    {
        public Action<string>? Completed, RewardClaimed;
    }

    /// <summary>Argument: the mission's name.</summary>
    public static event Action<string>? MissionCompleted
    {
        add => Events.Completed += value;
        remove => Events.Completed -= value;
    }

    /// <inheritdoc cref="MissionCompleted"/>
    public static event Action<string>? MissionRewardClaimed
    {
        add => Events.RewardClaimed += value;
        remove => Events.RewardClaimed -= value;
    }

    public event Action? MissionProcessorReady;
    public bool IsReady { get; private set; }
    public IReadOnlyList<MissionData> Missions => _missions;

    private static EventHandlers Events => GameLoop.Current.Part<EventHandlers>();
    private static MissionsState State => Services.User.Game.PlayerState.MissionsState;

    public void InvalidateMissionsState() => _load.Request(Services.User.Game.PlayerId);

    public bool TryClaimReward(MissionData mission)
    {
        if (!mission.IsValid || !mission.Progress.IsDone || mission.Claimed || !TryExecute(new ClaimMissionRewardCommand(mission.Name))) return false;
        Events.RewardClaimed.TryInvoke(mission.Name);
        return true;
    }

    /// <summary>Refuses when a daily mission has expired, since the points on screen are then those of the day before.</summary>
    public bool TryClaimDailyReward(DailyMissionsRewardBalance dailyMissionsReward) =>
        _missions.TrueForAll(static mission => mission.Type != MissionType.Daily || mission.IsValid)
        && !State.ClaimedDailyRewards.Contains(dailyMissionsReward.Name) && TryExecute(new ClaimDailyRewardCommand(dailyMissionsReward.Name));

    /// <summary>Shows the missions of a new day at once: the response to the request for them may be lost.</summary>
    private void OnServerEvent(IAggregateEvent evt)
    {
        if (!_load.IsDone || evt is not GameCommandExecutedEvent { CommandExecuted: UpdateMissionsStateCommand }) return;
        InitMissions(Services.GetTime());
        CountLaunchAfterEvents().Forget();
    }

    private async Task CountLaunchAfterEvents()
    {
        await Frame.Next(); // a command before the day's other events would cause a reload of the player
        CountLaunch();
    }

    private async Task<Action> FetchMissions(string playerId)
    {
        var (known, requestedAt) = (State.Missions.ToArray(), Services.GetTime());
        var answer = await Services.Server.MethodExecutor.FetchPlayerMissions(playerId);
        return () =>
        {
            Log.Debug("Missions state received");
            // If the changes also arrived as events, the player's state is at least as new as the answer.
            if (answer.Missions is { } missions && !AreSame(missions, known) && AreSame(State.Missions, known))
            {
                foreach (var mission in missions) // may have been counted during the request
                    if (State.Missions.Find(own => Identify(own) == Identify(mission)) is { } own) mission.Progress = Math.Max(mission.Progress, own.Progress);
                (State.Missions, State.ClaimedDailyRewards) = (missions, answer.ClaimedDailyRewards ?? []);
            }
            InitMissions(requestedAt);
            CountLaunch();
            if (IsReady) return;
            IsReady = true;
            MissionProcessorReady?.Invoke();
        };
    }

    /// <summary>Compares the missions without their progress.</summary>
    private static bool AreSame(IReadOnlyList<MissionProgressState> missions, IReadOnlyList<MissionProgressState> others) =>
        missions.Select(Identify).SequenceEqual(others.Select(Identify));

    private static (string?, DateTime) Identify(MissionProgressState mission) => (mission.MissionName, mission.ValidUntil);

    /// <summary>Loads the next day's missions when the current ones expire, whatever screen is open.</summary>
    private void ReloadExpired()
    {
        if (!Services.User.IsReady || Services.GetTime() < _expiresAt) return;
        _expiresAt = DateTime.MaxValue; // set again by the answer
        InvalidateMissionsState();
    }

    private void InitMissions(DateTime requestedAt)
    {
        _missions.Clear();
        foreach (var state in State.Missions)
            if (Array.Find(Services.Balance.Missions, record => record.Name == state.MissionName) is { } record) _missions.Add(new(record, state.ValidUntil));
        // One second later, so that the day is over at the back end, too. Missions that expired during the request count as well.
        _expiresAt = _missions.Where(mission => mission.Type != MissionType.Regular && mission.ValidUntil > requestedAt)
            .Select(static mission => mission.ValidUntil.AddSeconds(1)).DefaultIfEmpty(DateTime.MaxValue).Min();
    }

    /// <summary>Counts a launch of the game once per run for each mission, also for the next day's missions when the player plays past midnight.</summary>
    private void CountLaunch()
    {
        foreach (var mission in _missions.FindAll(static mission => mission is { TriggerType: MissionTriggerType.LaunchGame, Progress.IsDone: false }))
            CountLaunch(mission, (Services.User.Game.PlayerId, mission.Name, mission.ValidUntil)).Forget();
    }

    private async Task CountLaunch(MissionData mission, (string, string?, DateTime) key)
    {
        if (_countedLaunches.Add(key) && !await TryCount(mission)) _countedLaunches.Remove(key);
    }

    /// <summary>
    /// Reports progress in one mission after the other, those first that the player sees. There can be over twenty: if all were sent at once,
    /// the player's next action would have to wait for them.
    /// </summary>
    private async Task MissionTriggered(MissionTriggerType triggerType)
    {
        // Copied, since the list may be rebuilt in the meantime.
        var open = _missions.FindAll(mission => mission.TriggerType == triggerType && !mission.Progress.IsDone);
        if (open.Exists(mission => !mission.IsValid)) InvalidateMissionsState();
        var player = Services.User.Id;
        foreach (var mission in open.OrderBy(static mission => (mission.Type, mission.Progress.TargetValue)))
        {
            if (Services.User.Id != player) return;
            if (mission is { IsValid: true, Progress.IsDone: false } && !await TryCount(mission)) return; // the back end counts the others when the player signs in again
        }
    }

    /// <returns>False if the report was lost.</returns>
    private static async Task<bool> TryCount(MissionData mission)
    {
        var report = mission.DoProgress();
        var isDone = mission.Progress.IsDone; // more may be counted before the answer
        try
        {
            await report;
        }
        catch (Exception e)
        {
            Log.Error(e);
            return !e.IsReported();
        }
        if (isDone)
        {
            Events.Completed.TryInvoke(mission.Name);
            Log.Debug($"Mission completed: {mission.Name}");
        }
        return true;
    }

    /// <summary>Relies on the rules refusing a command before <see cref="UserData.Execute"/> returns its task.</summary>
    private static bool TryExecute(Command command)
    {
        var execution = Services.User.Execute(command);
        execution.Forget();
        return !execution.IsFaulted;
    }
}
