using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX;

/// <summary>
/// Counts what the player does towards his missions. Which he has, and until when, the back end says; his state holds them, and
/// this list follows it.
/// </summary>
public sealed class MissionsProcessor : IMissionsProcessor
{
    private readonly List<MissionData> _missions = [];
    private readonly HashSet<(string Player, string? Mission, DateTime ValidUntil)> _launched = [];
    private readonly PlayerLoad _load;
    private DateTime _end = DateTime.MaxValue;

    public MissionsProcessor()
    {
        _load = new(FetchMissions, _missions.Clear);
        Services.User.OnInitialized += InvalidateMissionsState;
        new MissionEventsProcessor().OnMissionTriggered += (type, _) => MissionTriggered(type).Forget();
        GameLoop.Current.Register(FrameStage.FixedStep, 0, RenewWhenOver);
    }

    private sealed class Listeners
    {
        public Action<string>? Completed, RewardClaimed;
    }

    /// <summary>With the mission's name.</summary>
    public static event Action<string>? MissionCompleted
    {
        add => Told.Completed += value;
        remove => Told.Completed -= value;
    }

    /// <inheritdoc cref="MissionCompleted"/>
    public static event Action<string>? MissionRewardClaimed
    {
        add => Told.RewardClaimed += value;
        remove => Told.RewardClaimed -= value;
    }

    public event Action? MissionProcessorReady;
    public bool IsReady { get; private set; }
    public IReadOnlyList<MissionData> Missions => _missions;

    private static Listeners Told => GameLoop.Current.Part<Listeners>();
    private static MissionsState State => Services.User.Game.PlayerState.MissionsState;

    public void InvalidateMissionsState() => _load.Request(Services.User.Game.PlayerId);

    public bool TryClaimReward(MissionData mission)
    {
        if (!mission.Progress.IsDone || mission.Claimed || !TryExecute(new ClaimMissionRewardCommand(mission.Name))) return false;
        mission.Claimed = true;
        Told.RewardClaimed.TryInvoke(mission.Name);
        return true;
    }

    /// <summary>The points that he still sees are those of the day that his missions are of.</summary>
    public bool TryClaimDailyReward(DailyMissionsRewardBalance dailyMissionsReward) =>
        _missions.TrueForAll(static mission => mission.Type != MissionType.Daily || mission.IsValid)
        && !State.ClaimedDailyRewards.Contains(dailyMissionsReward.Name) && TryExecute(new ClaimDailyRewardCommand(dailyMissionsReward.Name));

    private async Task<Action> FetchMissions(string playerId)
    {
        var (known, asked) = (State.Missions.ToArray(), Services.GetTime());
        var answer = await Services.Server.MethodExecutor.FetchPlayerMissions(playerId);
        return () =>
        {
            Log.Debug("Missions state received");
            // Where the news came as events, too, the player's state is at least as new as the answer.
            if (answer.Missions is { } missions && !AreSame(missions, known) && AreSame(State.Missions, known))
                (State.Missions, State.ClaimedDailyRewards) = (missions, answer.ClaimedDailyRewards ?? []);
            InitMissions(asked);
            CountLaunch();
            if (IsReady) return;
            IsReady = true;
            MissionProcessorReady?.Invoke();
        };
    }

    /// <summary>However far they are.</summary>
    private static bool AreSame(IReadOnlyList<MissionProgressState> missions, IReadOnlyList<MissionProgressState> others) =>
        missions.Select(Identify).SequenceEqual(others.Select(Identify));

    private static (string?, DateTime) Identify(MissionProgressState mission) => (mission.MissionName, mission.ValidUntil);

    /// <summary>Whoever plays on past midnight finds the new day's missions, wherever he looks.</summary>
    private void RenewWhenOver()
    {
        if (!Services.User.IsReady || Services.GetTime() < _end) return;
        _end = DateTime.MaxValue; // the answer brings the next one
        InvalidateMissionsState();
    }

    private void InitMissions(DateTime asked)
    {
        var known = _missions.ToArray();
        _missions.Clear();
        foreach (var state in State.Missions)
        {
            if (Array.Find(Services.Balance.Missions, record => record.Name == state.MissionName) is not { } record) continue;
            // The answer may be older than what was counted meanwhile, and what was counted may still be refused.
            var progress = Array.Find(known, mission => mission.Name == record.Name && mission.ValidUntil == state.ValidUntil)?.Progress ?? MissionProgress.Create(record, 0);
            progress.CurrentValue = Math.Max(progress.CurrentValue, state.Progress);
            _missions.Add(new()
            {
                Name = record.Name,
                Description = record.DescriptionKey,
                Type = record.MissionType,
                TriggerType = record.TriggerType,
                Progress = progress,
                ProgressReward = record.ProgressReward,
                Reward = record.Reward,
                ValidUntil = state.ValidUntil,
                Claimed = state.Claimed,
            });
        }
        // A second later the day is over at the back end, too. It may have ended while the answer was on its way.
        _end = _missions.Where(mission => mission.Type != MissionType.Regular && mission.ValidUntil > asked)
            .Select(static mission => mission.ValidUntil.AddSeconds(1)).DefaultIfEmpty(DateTime.MaxValue).Min();
    }

    /// <summary>Once a run for each mission of each player: whoever plays on past midnight has launched the game for the new day's, too.</summary>
    private void CountLaunch()
    {
        foreach (var mission in _missions.FindAll(static mission => mission is { TriggerType: MissionTriggerType.LaunchGame, Progress.IsDone: false }))
            if (_launched.Add((Services.User.Game.PlayerId, mission.Name, mission.ValidUntil))) DoProgress(mission).Forget();
    }

    private async Task MissionTriggered(MissionTriggerType triggerType)
    {
        // The list may be made anew meanwhile.
        var open = _missions.FindAll(mission => mission.TriggerType == triggerType && !mission.Progress.IsDone);
        if (open.Exists(mission => !mission.IsValid)) InvalidateMissionsState();
        await Task.WhenAll(open.FindAll(mission => mission.IsValid).Select(DoProgress));
    }

    private static async Task DoProgress(MissionData mission)
    {
        mission.DoProgress();
        try
        {
            await Services.User.Execute(new UpdateMissionProgressCommand(mission.Name, mission.Progress.CurrentValue));
        }
        catch (Exception e)
        {
            Log.Error(e);
            mission.Progress.CurrentValue = State.Find(mission.Name)?.Progress ?? 0;
            return;
        }
        if (!mission.Progress.IsDone) return;
        Told.Completed.TryInvoke(mission.Name);
        Log.Debug($"Mission completed: {mission.Name}");
    }

    /// <summary>The rules have said their no when <see cref="UserData.Execute"/> returns.</summary>
    private static bool TryExecute(Command command)
    {
        var execution = Services.User.Execute(command);
        execution.Forget();
        return !execution.IsFaulted;
    }
}
