using QVX.SerializationData.Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;

namespace SerializationData.Balance.Impl.Campaign;

/// <summary>The campaign of one car class.</summary>
public sealed class CampaignClassBalance : BaseBalance, IAssetRefCollection
{
    public string TitleId { get; set; } = null!;
    public AssetRef Icon { get; set; } = AssetRef.None;
    public CarClassBalance AllowedCarClass { get; set; } = null!;
    public RewardBalance? CompletionReward { get; set; }

    /// <summary>The position in the campaign, which follows the order of the car classes.</summary>
    public int Order => AllowedCarClass.Order;

    public IEnumerable<AssetRef> GetRefs() => [Icon];
}

public sealed class CampaignChapterBalance : BaseBalance, IAssetRefCollection
{
    public string TitleId { get; set; } = null!;
    public AssetRef FullImage { get; set; } = AssetRef.None;
    public RewardBalance? CompletionReward { get; set; }
    public CampaignClassBalance CampaignClass { get; set; } = null!;

    /// <summary>The position within the class, starting at 1.</summary>
    public int Order { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [FullImage];
}

public sealed class CampaignRaceBalance : BaseBalance
{
    public string TitleId { get; set; } = null!;

    /// <summary>The unlock that the player gets for winning the race; blank for none.</summary>
    public string? GrantedUnlock { get; set; }

    public RewardBalance FirstTimeReward { get; set; } = null!;
    public RewardBalance RecurringReward { get; set; } = null!;
    public OpponentSettingsBalance Opponent { get; set; } = null!;
    public int RecommendedRank { get; set; }
    public RaceDialogueBalance? Dialogue { get; set; }
    public RaceTrackBalance RaceTrack { get; set; } = null!;
    public CampaignChapterBalance CampaignChapter { get; set; } = null!;

    /// <summary>The position within the chapter, starting at 1.</summary>
    public int Order { get; set; }

    public bool HasBurnout { get; set; }

    /// <summary>Null: a countdown.</summary>
    public TrafficLightBalance? TrafficLight { get; set; }

    public string Description { get; set; } = null!;
}

/// <summary>An opponent with the rank recommended against it.</summary>
public sealed class RaceOpponentBalance : BaseBalance
{
    public OpponentSettingsBalance Settings { get; set; } = null!;
    public int RecommendedRank { get; set; }
}

public sealed class RaceDialogueBalance : BaseBalance;

public sealed class ChapterUnlockRequirement : BaseBalance;

public sealed class RaceUnlockRequirement : BaseBalance;
