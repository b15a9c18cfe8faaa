using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Balance.Impl;

[Record(RecordModule.Data)]
public enum MaintenanceType
{
    None = 0,
    Paid = 1,
    Free = 2,
}

/// <summary>A way to restore a car's durability.</summary>
public sealed class CarMaintenanceBalance : BaseBalance
{
    public MaintenanceType Type { get; set; }

    /// <summary>1 is perfect condition.</summary>
    public double RestoreToPercentage { get; set; }

    /// <summary>Null: it costs nothing.</summary>
    public Item? CostItem { get; set; }

    /// <summary>Empty: for cars of every class.</summary>
    public List<CarClassBalance> CarClassRestrictions { get; set; } = [];

    /// <summary>How many cars may have it at once; below 1, any number.</summary>
    public int SimultaneousRestriction { get; set; }
}
