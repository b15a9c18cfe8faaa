using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

public sealed class MissionsScreenModel
{
    /// <summary>What can be claimed comes first, and what was claimed last.</summary>
    public IReadOnlyList<MissionData> Missions { get; set; } = [];
    public bool IsReady { get; set; }

    /// <summary>Points of the day, and how many it can bring.</summary>
    public int Points { get; set; }
    public int MaxPoints { get; set; }
    public IReadOnlyList<DailyStep> Steps { get; set; } = [];

    /// <summary>Until the day's missions are others.</summary>
    public TimeSpan? TimeLeft { get; set; }

    public sealed record DailyStep(DailyMissionsRewardBalance Balance, DailyStepState State);
}

/// <summary>A gift of the day: too far yet, there to be taken, taken.</summary>
public enum DailyStepState { Inactive, Available, Default }
