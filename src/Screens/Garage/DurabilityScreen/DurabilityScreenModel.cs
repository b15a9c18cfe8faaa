using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.UI;

public sealed class DurabilityScreenModel
{
    /// <summary>Null when the player has lost the car meanwhile.</summary>
    public CarStateObject? Car { get; set; }

    /// <summary>0 to 1.</summary>
    public double DurabilityPercentage { get; set; }
    public int DurabilityUnits { get; set; }
    public int MaxDurabilityUnits { get; set; }

    /// <summary>Races that the car has driven.</summary>
    public int Mileage { get; set; }

    /// <summary>What is being done now.</summary>
    public MaintenanceType MaintenanceType { get; set; }
    public DateTime MaintenanceEnd { get; set; }
    public TimeSpan CurrentMaintenanceDuration { get; set; }

    public ServiceOffer PaidOffer { get; set; } = new(0, 0, default, null, false, false);

    /// <summary>Clubs have none.</summary>
    public ServiceOffer FreeOffer { get; set; } = new(0, 0, default, null, false, false);

    /// <summary>A call to the workshop is under way.</summary>
    public bool IsWaiting { get; set; }

    public bool IsFullDurability => DurabilityUnits >= MaxDurabilityUnits;
    public int Percent => ToPercent(DurabilityPercentage);

    /// <summary>Whole percents. What is lost on the way through a fraction, as 29 % is, comes back.</summary>
    public static int ToPercent(double share) => (int)(share * 100 + 1e-9);

    /// <summary>What the car has now: it climbs to where the service leads, as that runs.</summary>
    public int GetCurrentPercent(double restoreTo)
    {
        if (MaintenanceType == MaintenanceType.None) return Percent;
        var left = CurrentMaintenanceDuration > TimeSpan.Zero ? (MaintenanceEnd - Services.GetTime()) / CurrentMaintenanceDuration : 0;
        return ToPercent(DurabilityPercentage + Math.Max(0, restoreTo - DurabilityPercentage) * (1 - Math.Clamp(left, 0, 1)));
    }
}
