using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>The player's missions with their progress and rewards.</summary>
public interface IMissionsProcessor
{
    /// <summary>Raised when a player's first list is loaded.</summary>
    event Action? MissionProcessorReady;

    /// <summary>Whether the current player's missions are loaded.</summary>
    bool IsReady { get; }

    /// <summary>Empty until loaded. Always the same list instance, whose entries are replaced.</summary>
    IReadOnlyList<MissionData> Missions { get; }

    /// <summary>Returns false when there is nothing to claim.</summary>
    bool TryClaimReward(MissionData mission);

    /// <inheritdoc cref="TryClaimReward"/>
    bool TryClaimDailyReward(DailyMissionsRewardBalance dailyMissionsReward);

    /// <summary>Reloads the missions from the back end.</summary>
    void InvalidateMissionsState();
}

public static partial class Services
{
    public static IMissionsProcessor MissionsProcessor => GetOrCreate<IMissionsProcessor, MissionsProcessor>();
}
