using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.UI;

public sealed class RaceResultScreenModel
{
    /// <summary>Mode, chapter and length.</summary>
    public string Caption { get; set; } = "";
    public bool IsWinner { get; set; }
    public bool IsFalseStart { get; set; }

    /// <summary>A duel that nobody has won, and so nobody has lost.</summary>
    public bool IsCalledOff { get; set; }
    public bool IsEnabledFreeRestart { get; set; }

    /// <summary>For the mode's ticket, if it has one.</summary>
    public bool IsEnabledRestart { get; set; }
    public bool IsNeedRepairCar { get; set; }

    /// <summary>Both in per cent; the second one as it is after the race.</summary>
    public int DurabilitySpending { get; set; }
    public int Durability { get; set; }

    public string CarName { get; set; } = "";

    /// <summary>What the defeated one says; not everybody does.</summary>
    public string? RivalWords { get; set; }

    /// <summary>The player first; none after a false start.</summary>
    public IReadOnlyList<ParticipantResultModel> PlaceModels { get; set; } = [];
    public RaceModeModel Race { get; set; } = new(null, null, true);

    /// <summary>Still to be shown.</summary>
    public Queue<RaceResultRewardsModel> RewardsQueue { get; set; } = [];

    /// <summary>On show; none while the result alone is.</summary>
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

/// <param name="Name">Key of "you" or "rival", or the name of a rival who has one.</param>
/// <param name="CarClass">None for a car that the configuration does not know.</param>
/// <param name="Place">0 is the first.</param>
/// <param name="FinishTime">Seconds.</param>
public sealed record ParticipantResultModel(
    bool IsPlayer, string Name, string CarName, string CarBrand, CarClassBalance? CarClass, int Place, float FinishTime);
