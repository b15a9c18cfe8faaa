using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>
/// A mission of the player, as screens show it. What may change is read from the player's state: the back end may refuse progress or a
/// claim, or confirm it after a reload.
/// </summary>
public sealed class MissionData(MissionBalance record, DateTime validUntil)
{
    /// <summary>Name of the record, which identifies the mission in commands.</summary>
    public string Name => record.Name;

    /// <summary>Localization key of the description.</summary>
    public string Description => record.DescriptionKey;
    public MissionType Type => record.MissionType;
    public MissionTriggerType TriggerType => record.TriggerType;
    public MissionProgress Progress => MissionProgress.Create(record, State?.Progress ?? 0);

    /// <summary>Daily activity points that come with the reward.</summary>
    public ItemAmount ProgressReward => record.ProgressReward;
    public ItemArray Reward => record.Reward;
    public DateTime ValidUntil => validUntil;

    public bool Claimed => State?.Claimed == true;

    public bool IsValid => Services.GetTime() < ValidUntil;

    private MissionProgressState? State => Services.User.GameContext?.PlayerState.MissionsState.Find(Name);

    /// <summary>Adds 1 to the progress, and completes when the back end has confirmed it.</summary>
    public Task DoProgress() => Services.User.Execute(new UpdateMissionProgressCommand(Name, Progress.CurrentValue + 1));
}

public sealed class MissionProgress
{
    public float CurrentValue { get; init; }
    public float TargetValue { get; init; }

    public float Percent => CurrentValue / TargetValue;
    public bool IsDone => CurrentValue >= TargetValue;

    public static MissionProgress Create(MissionBalance balance, float currentValue) => new() { CurrentValue = currentValue, TargetValue = balance.TargetAmount };
}
