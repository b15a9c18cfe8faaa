using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl.Clubs;

/// <summary>The settings for clubs and their workshops.</summary>
public sealed class ClubSettingsBalance : BaseBalance, IWorkshopBalance
{
    public int MembersLimit { get; set; }

    /// <summary>How long a player who left a club waits before joining another.</summary>
    public TimeSpan JoinTimeout { get; set; }

    public int RecommendedClubsLimit { get; set; }
    public int DefaultWorkshopMaintenanceSlots { get; set; }
    public int DefaultWorkshopCustomizeSlots { get; set; }

    /// <summary>Time added to every customisation job.</summary>
    public TimeSpan DefaultCustomizeTime { get; set; }

    public int DefaultWorkshopUpgradeSlots { get; set; }

    /// <summary>The highest upgrade step that can be installed without NFT workshops.</summary>
    public int DefaultWorkshopUpgradeSlotMaxUpgrade { get; set; }

    public int DefaultNftWorkshopSlotsCount { get; set; }
    public TimeSpan InstallNftWorkshopDelay { get; set; }
    public TimeSpan EraseNftWorkshopDelay { get; set; }

    /// <summary>The unlock that makes clubs available, which a campaign race grants.</summary>
    public string? UnlockRequired { get; set; }

    /// <summary>Empty: founding a club is free.</summary>
    public ItemArray CreationCost { get; set; } = [];

    int IWorkshopBalance.DefaultMaxUpgradeLevel => DefaultWorkshopUpgradeSlotMaxUpgrade;
}

/// <summary>The bonus of the NFT workshop in one slot of a club. Records belong to the slots in the order of their names.</summary>
public sealed class ClubNftWorkshopBalance : BaseBalance
{
    public double BonusesMultiplier { get; set; }

    protected override void Import()
    {
        base.Import();
        if (BonusesMultiplier == 0) throw new FormatException("Wrong configuration for ClubNftWorkshopBalance");
    }
}

/// <summary>An emblem for clubs.</summary>
public sealed class ClubIconsBalance : BaseBalance, IAssetRefCollection
{
    public AssetRef Icon { get; set; } = AssetRef.None;
    public string TintColor { get; set; } = null!;

    public IEnumerable<AssetRef> GetRefs() => [Icon];
}
