using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>
/// A mission of the player, as screens show it. What may change is read from the player's state: the back end may refuse progress or a
/// claim, or confirm it after a reload.
/// </summary>
public sealed class MissionData
{
    /// <summary>Name of the record, which identifies the mission in commands.</summary>
    public required string Name { get; init; }

    /// <summary>Localization key of the description.</summary>
    public required string Description { get; init; }
    public MissionType Type { get; init; }
    public MissionTriggerType TriggerType { get; init; }
    public float TargetAmount { get; init; }
    public MissionProgress Progress => new() { CurrentValue = State?.Progress ?? 0, TargetValue = TargetAmount };

    /// <summary>Daily activity points that come with the reward.</summary>
    public ItemAmount ProgressReward { get; init; } = ItemAmount.None;
    public ItemArray Reward { get; init; } = [];
    public DateTime ValidUntil { get; init; }

    public bool Claimed => State?.Claimed == true;

    public bool IsValid => Services.GetTime() < ValidUntil;

    private MissionProgressState? State => Services.User.GameContext?.PlayerState.MissionsState.Find(Name);
}

public sealed class MissionProgress
{
    public float CurrentValue { get; init; }
    public float TargetValue { get; init; }

    public float Percent => CurrentValue / TargetValue;
    public bool IsDone => CurrentValue >= TargetValue;
}
