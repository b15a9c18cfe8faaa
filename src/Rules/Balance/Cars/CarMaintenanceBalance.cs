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

/// <summary>A type of maintenance, which restores a car's durability.</summary>
public sealed class CarMaintenanceBalance : BaseBalance
{
    public MaintenanceType Type { get; set; }

    /// <summary>The durability after the maintenance. 1 is perfect condition.</summary>
    public double RestoreToPercentage { get; set; }

    /// <summary>Null if the maintenance is free.</summary>
    public Item? CostItem { get; set; }

    /// <summary>Empty if cars of all classes are allowed.</summary>
    public List<CarClassBalance> CarClassRestrictions { get; set; } = [];

    /// <summary>The number of cars that may have this maintenance at the same time; unlimited if below 1.</summary>
    public int SimultaneousRestriction { get; set; }
}
