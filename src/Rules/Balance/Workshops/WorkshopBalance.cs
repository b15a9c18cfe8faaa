namespace QVX.SerializationData.Balance.Impl;

/// <summary>The settings of a workshop that the rules for timed jobs need.</summary>
public interface IWorkshopBalance
{
    TimeSpan DefaultCustomizeTime { get; }
    int DefaultMaxUpgradeLevel { get; }
}

/// <summary>The settings of the player's own workshop.</summary>
public sealed class PersonalWorkshopBalance : BaseBalance, IWorkshopBalance
{
    public int DefaultWorkshopMaintenanceSlots { get; set; }
    public int DefaultWorkshopCustomizeSlots { get; set; }

    /// <summary>Time added to every customisation job.</summary>
    public TimeSpan DefaultCustomizeTime { get; set; }

    public int DefaultWorkshopUpgradeSlots { get; set; }

    /// <summary>The highest upgrade step that can be installed here.</summary>
    public int UpgradeSlotMaxUpgrade { get; set; }

    int IWorkshopBalance.DefaultMaxUpgradeLevel => UpgradeSlotMaxUpgrade;
}
