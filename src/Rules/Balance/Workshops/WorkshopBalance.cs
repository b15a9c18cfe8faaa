namespace QVX.SerializationData.Balance.Impl;

/// <summary>What the rules of timed jobs need to know of a workshop.</summary>
public interface IWorkshopBalance
{
    TimeSpan DefaultCustomizeTime { get; }
    int DefaultMaxUpgradeLevel { get; }
}

/// <summary>The player's own workshop.</summary>
public sealed class PersonalWorkshopBalance : BaseBalance, IWorkshopBalance
{
    public int DefaultWorkshopMaintenanceSlots { get; set; }
    public int DefaultWorkshopCustomizeSlots { get; set; }

    /// <summary>Part of every customisation job.</summary>
    public TimeSpan DefaultCustomizeTime { get; set; }

    public int DefaultWorkshopUpgradeSlots { get; set; }

    /// <summary>The highest upgrade step that can be installed here.</summary>
    public int UpgradeSlotMaxUpgrade { get; set; }

    int IWorkshopBalance.DefaultMaxUpgradeLevel => UpgradeSlotMaxUpgrade;
}
