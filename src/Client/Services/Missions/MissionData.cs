using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>A mission of the player, as screens show it.</summary>
public sealed class MissionData
{
    /// <summary>Name of the record, which identifies the mission in commands.</summary>
    public required string Name { get; init; }

    /// <summary>Localization key of the description.</summary>
    public required string Description { get; init; }
    public MissionType Type { get; init; }
    public MissionTriggerType TriggerType { get; init; }
    public required MissionProgress Progress { get; init; }

    /// <summary>Daily activity points that come with the reward.</summary>
    public ItemAmount ProgressReward { get; init; } = ItemAmount.None;
    public ItemArray Reward { get; init; } = [];
    public DateTime ValidUntil { get; init; }

    /// <summary>Read from the player's state, because the back end may refuse a claim, or confirm it after a reload.</summary>
    public bool Claimed => Services.User.GameContext?.PlayerState.MissionsState.Find(Name)?.Claimed == true;

    public bool IsValid => Services.GetTime() < ValidUntil;

    public void DoProgress() => Progress.CurrentValue++;
}

public sealed class MissionProgress
{
    public float CurrentValue { get; set; }
    public float TargetValue { get; set; }

    public float Percent => CurrentValue / TargetValue;
    public bool IsDone => CurrentValue >= TargetValue;

    public static MissionProgress Create(MissionBalance balance, float currentValue) => new() { CurrentValue = currentValue, TargetValue = balance.TargetAmount };
}
