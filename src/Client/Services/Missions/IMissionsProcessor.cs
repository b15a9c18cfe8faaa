using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>The player's missions: what he has to do, how far he is, and what he gets for it.</summary>
public interface IMissionsProcessor
{
    /// <summary>Once, with the first list.</summary>
    event Action? MissionProcessorReady;
    bool IsReady { get; }

    /// <summary>Empty until then; afterwards always the same list, with new entries.</summary>
    IReadOnlyList<MissionData> Missions { get; }

    /// <summary>False when there is nothing to claim.</summary>
    bool TryClaimReward(MissionData mission);

    /// <inheritdoc cref="TryClaimReward"/>
    bool TryClaimDailyReward(DailyMissionsRewardBalance dailyMissionsReward);

    /// <summary>Asks the back end for the missions anew.</summary>
    void InvalidateMissionsState();
}

public static partial class Services
{
    public static IMissionsProcessor MissionsProcessor => GetOrTwin<IMissionsProcessor, MissionsProcessor>();
}
