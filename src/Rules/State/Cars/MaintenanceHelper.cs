using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Game.Helpers;

/// <summary>
/// The rules of maintenance for commands and screens. The price depends on the
/// missing durability, the duration on the restored durability.
/// </summary>
public static class MaintenanceHelper
{
    public static bool CanStartMaintenance(GameContext context, CarState carState, CarMaintenanceBalance maintenance) =>
        maintenance.Type != MaintenanceType.None
        && carState.DurabilityState.DurabilityPercentage < maintenance.RestoreToPercentage
        && CheckClassRestriction(carState, maintenance)
        && CheckSimultaneousRestriction(context, maintenance);

    public static bool CheckClassRestriction(CarState carState, CarMaintenanceBalance maintenance) =>
        maintenance.CarClassRestrictions is null or [] || maintenance.CarClassRestrictions.Contains(carState.Balance.CarClass);

    /// <summary>Whether one more car may have this maintenance now.</summary>
    public static bool CheckSimultaneousRestriction(GameContext context, CarMaintenanceBalance maintenance) =>
        maintenance.SimultaneousRestriction < 1
        || context.Cars.Count(car => car.State.DurabilityState.MaintenanceType == maintenance.Type) < maintenance.SimultaneousRestriction;

    public static float GetMileageMultiplier(CarState carState) =>
        carState.Balance.ClassRarityParams.GetMileageDurabilityMultiplier(carState.CarStatistics.Mileage);

    public static ItemAmount GetMaintenanceCost(CarState carState, CarMaintenanceBalance maintenance)
    {
        double baseCost = carState.Balance.ClassRarityParams.GetMaintenanceBaseCost(maintenance.Type);
        var missingPercents = (1 - carState.DurabilityState.DurabilityPercentage) * 100;
        return ShopsHelper.GetRefreshCost(maintenance.CostItem, missingPercents * baseCost * GetMileageMultiplier(carState));
    }

    public static TimeSpan GetMaintenanceDuration(CarBalance carBalance, CarMaintenanceBalance maintenance, double durabilityPercentage)
    {
        if (durabilityPercentage >= maintenance.RestoreToPercentage) return TimeSpan.Zero;
        double baseTime = carBalance.ClassRarityParams.GetMaintenanceBaseTime(maintenance.Type).Ticks;
        return new TimeSpan((long)((maintenance.RestoreToPercentage - durabilityPercentage) * 100 * baseTime));
    }
}
