using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Sets the player's progress in a mission.</summary>
[ClientCommand]
public sealed class UpdateMissionProgressCommand(string? missionName, float progress) : Command
{
    [JsonProperty("_name")] public string? MissionName { get; private set; } = missionName;
    [JsonProperty("_progress")] public float Progress { get; private set; } = progress;

    protected override bool Check() => Context.FindValidMission(MissionName) is not null;

    protected override void Execute() => Context.PlayerState.MissionsState.Find(MissionName)!.Progress = Progress;
}

/// <summary>Sets the missions of a new day.</summary>
public sealed class UpdateMissionsStateCommand(List<MissionProgressState> missions) : Command
{
    [JsonProperty] private List<MissionProgressState> _missions = missions;

    /// <summary>If a mission were null or had no name, the player could not be loaded again.</summary>
    protected override bool Check() => _missions is not null && _missions.TrueForAll(static mission => mission?.MissionName is not null);

    protected override void Execute() => Context.PlayerState.MissionsState.Missions = _missions;
}

[ClientCommand]
public sealed class ClaimMissionRewardCommand(string? missionName) : Command
{
    [JsonProperty] private string? _name = missionName;

    private MissionBalance _mission = null!;

    protected override bool Check()
    {
        if (Context.FindValidMission(_name) is not { } found) return false;
        _mission = found.Mission;
        return found.Progress.Progress >= _mission.TargetAmount && !found.Progress.Claimed;
    }

    protected override void Execute()
    {
        Context.PlayerState.MissionsState.Find(_name)!.SetClaimed();
        ItemArray payment = [.. _mission.Reward, _mission.ProgressReward];
        Context.Inventory.AddItems(payment, ItemSourceType.DailyQuest, nameof(ClaimMissionRewardCommand));
    }
}

/// <summary>Claims the reward for reaching a number of daily points. The points are kept.</summary>
[ClientCommand]
public sealed class ClaimDailyRewardCommand(string? rewardBalanceName) : Command
{
    [JsonProperty] private string? _name = rewardBalanceName;

    private DailyMissionsRewardBalance _reward = null!;

    protected override bool Check()
    {
        _reward = Array.Find(Context.GameBalance.DailyMissionsRewards, reward => reward.Name == _name)!;
        return _reward is not null
            && Context.Inventory.GetAmount(Context.GameBalance.ItemMapping.DailyActivityCurrencyItem) >= _reward.CurrencyRequired
            && !Context.PlayerState.MissionsState.ClaimedDailyRewards.Contains(_reward.Name);
    }

    protected override void Execute()
    {
        Context.PlayerState.MissionsState.ClaimedDailyRewards.Add(_reward.Name);
        Context.Inventory.AddItems(_reward.Reward, ItemSourceType.DailyQuest, nameof(ClaimDailyRewardCommand));
    }
}

/// <summary>Resets the daily points at the beginning of a new day.</summary>
public sealed class ResetDailyMissionsCurrencyCommand : Command
{
    protected override void Execute()
    {
        var points = Context.Inventory.GetItemAmount(Context.GameBalance.ItemMapping.DailyActivityCurrencyItem);
        Context.Inventory.AddItem(points.Negate(), ItemSourceType.DailyQuest, nameof(ClaimMissionRewardCommand));
    }
}

internal static class MissionQueries
{
    /// <summary>Returns null if the player does not have the mission, or not any more.</summary>
    public static (MissionBalance Mission, MissionProgressState Progress)? FindValidMission(this GameContext context, string? name) =>
        Array.Find(context.GameBalance.Missions, mission => mission.Name == name) is { } mission
        && context.PlayerState.MissionsState.Find(name) is { } progress && progress.IsValid(context.TimeManager.GetTime())
            ? (mission, progress)
            : null;
}
