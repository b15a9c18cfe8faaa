using QVX.SerializationData.Balance.Impl.Pvp;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>The parameters shared by all cars of one class and rarity: wear, repair and duels.</summary>
public sealed class CarClassRarityParamsBalance : BaseBalance
{
    public CarClassBalance CarClass { get; set; } = null!;
    public CarRarityBalance CarRarity { get; set; } = null!;
    public PvpConfigBalance PvpConfig { get; set; } = null!;

    /// <summary>Cost of each missing percent of durability, by type of maintenance.</summary>
    public float[]? MaintenanceBaseCost { get; set; }

    /// <summary>Time for each restored percent of durability, by type of maintenance.</summary>
    public TimeSpan[]? MaintenanceBaseTime { get; set; }

    /// <summary>The wear of a race is random, between this and <see cref="DurabilityDecreaseBaseMax"/>.</summary>
    public int DurabilityDecreaseBaseMin { get; set; }
    public int DurabilityDecreaseBaseMax { get; set; }

    /// <summary>Wear saved by a start in the green zone.</summary>
    public int DurabilityPreserveGreenZone { get; set; }

    /// <summary>Wear saved if every shift is perfect, and proportionally less otherwise.</summary>
    public float DurabilityPreservePerfectShift { get; set; }

    /// <summary>The upper ends of the mileage ranges.</summary>
    public int[]? MileageRange { get; set; }

    /// <summary>The factor on the cost of maintenance for each mileage range.</summary>
    public float[]? MileageDurabilityMultiplier { get; set; }

    /// <summary>Time added to every customisation job.</summary>
    public TimeSpan DefaultCustomizeByTier { get; set; }

    public float GetMaintenanceBaseCost(MaintenanceType type) => MaintenanceBaseCost?.ElementAtOrDefault((int)type - 1) ?? 0;

    public TimeSpan GetMaintenanceBaseTime(MaintenanceType type) =>
        MaintenanceBaseTime?.ElementAtOrDefault((int)type - 1) ?? TimeSpan.Zero;

    public float GetMileageDurabilityMultiplier(int mileage)
    {
        if (MileageDurabilityMultiplier is null or [] || MileageRange is null or []) return 1;

        var band = Array.FindIndex(MileageRange, end => mileage < end);
        if (band < 0) band = MileageRange.Length - 1;
        return MileageDurabilityMultiplier[Math.Min(band, MileageDurabilityMultiplier.Length - 1)];
    }
}
