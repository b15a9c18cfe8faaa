using QVX.SerializationData.Balance.Impl.Pvp;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>What all cars of one class and rarity have in common: wear, repair, duels.</summary>
public sealed class CarClassRarityParamsBalance : BaseBalance
{
    public CarClassBalance CarClass { get; set; } = null!;
    public CarRarityBalance CarRarity { get; set; } = null!;
    public PvpConfigBalance PvpConfig { get; set; } = null!;

    /// <summary>For each missing percent of durability, by kind of maintenance.</summary>
    public float[]? MaintenanceBaseCost { get; set; }

    /// <inheritdoc cref="MaintenanceBaseCost"/>
    public TimeSpan[]? MaintenanceBaseTime { get; set; }

    /// <summary>The wear of a race is drawn from here up to <see cref="DurabilityDecreaseBaseMax"/>.</summary>
    public int DurabilityDecreaseBaseMin { get; set; }
    public int DurabilityDecreaseBaseMax { get; set; }

    /// <summary>Wear saved by a start in the green zone.</summary>
    public int DurabilityPreserveGreenZone { get; set; }

    /// <summary>Wear saved when every shift is perfect; a part of it otherwise.</summary>
    public float DurabilityPreservePerfectShift { get; set; }

    /// <summary>Where each band of mileage ends.</summary>
    public int[]? MileageRange { get; set; }

    /// <summary>What maintenance costs in each band, as a factor.</summary>
    public float[]? MileageDurabilityMultiplier { get; set; }

    /// <summary>Added to every customisation job.</summary>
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
