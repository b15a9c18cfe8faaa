using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>One of the player's tasks, as screens show it.</summary>
public sealed class MissionData
{
    /// <summary>The record's name, by which commands know it.</summary>
    public required string Name { get; init; }

    /// <summary>Key of its text.</summary>
    public required string Description { get; init; }
    public MissionType Type { get; init; }
    public MissionTriggerType TriggerType { get; init; }
    public required MissionProgress Progress { get; init; }

    /// <summary>Points of the day that come with the reward.</summary>
    public ItemAmount ProgressReward { get; init; } = ItemAmount.None;
    public ItemArray Reward { get; init; } = [];
    public DateTime ValidUntil { get; init; }
    public bool Claimed { get; set; }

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
