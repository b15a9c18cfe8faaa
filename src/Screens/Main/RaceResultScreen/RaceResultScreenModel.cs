using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.UI;

public sealed class RaceResultScreenModel
{
    /// <summary>Mode, chapter and distance.</summary>
    public string Caption { get; set; } = "";
    public bool IsWinner { get; set; }
    public bool IsFalseStart { get; set; }

    /// <summary>Whether a duel ended without a winner.</summary>
    public bool IsCalledOff { get; set; }
    public bool IsEnabledFreeRestart { get; set; }

    /// <summary>Whether the race can be repeated, for the mode's ticket if it has one.</summary>
    public bool IsEnabledRestart { get; set; }

    /// <summary>Whether the car cannot race any more. With less than one per cent, which is shown as 0, it still can.</summary>
    public bool IsNeedRepairCar { get; set; }

    /// <summary>The wear in this race, and the condition after it; both in per cent.</summary>
    public int DurabilitySpending { get; set; }
    public int Durability { get; set; }

    public string CarName { get; set; } = "";

    /// <summary>What the defeated rival says; null if they say nothing.</summary>
    public string? RivalWords { get; set; }

    /// <summary>The player first; empty after a false start.</summary>
    public IReadOnlyList<ParticipantResultModel> PlaceModels { get; set; } = [];
    public RaceModeModel Race { get; set; } = new(null, null, true);

    /// <summary>The rewards that are still to be shown.</summary>
    public Queue<RaceResultRewardsModel> RewardsQueue { get; set; } = [];

    /// <summary>The rewards that are shown now; null while only the result is.</summary>
    public RaceResultRewardsModel? Rewards { get; set; }
    public bool IsShowingRewards => Rewards is not null;
    public bool HasAnyAvailableUpgradesForPurchase { get; set; }
    public bool AvailableUpgrade { get; set; }
    public bool AvailableRepair { get; set; }
}

public enum RaceResultRewardsScreenType
{
    None = 0,
    Result = 1,
    Special = 2,
    Division = 3,
}

public sealed class RaceResultRewardsModel
{
    public RaceResultRewardsScreenType ScreenType { get; set; }
    public ItemArray Items { get; set; } = [];
    public SpecialRewardsModel[] SpecialRewards { get; set; } = [];
    public ItemArray LockedItems { get; set; } = [];
}

/// <param name="Name">Localization key of "you" or "rival", or the rival's name if they have one.</param>
/// <param name="CarClass">Null for a car that the configuration does not know.</param>
/// <param name="Place">0 is the first.</param>
/// <param name="FinishTime">Seconds.</param>
public sealed record ParticipantResultModel(
    bool IsPlayer, string Name, string CarName, string CarBrand, CarClassBalance? CarClass, int Place, float FinishTime);
