using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Cloud.Shared.Remote;

public interface IWorkshopMethodExecutor
{
    Task<FetchClubWorkshopCallResult> FetchClubWorkshop(string playerId, string clubId);
    Task<FetchUserWorkshopCallResult> FetchUserWorkshop(string playerId);
    Task<StartCarUpgradeCallResult> StartCarUpgrade(string playerId, string carObjectId, string upgradeId, WorkshopType workshopType);
    Task<StartCarCustomizeCallResult> StartCarCustomize(string playerId, string carObjectId, Customize customization, WorkshopType workshopType);

    Task<StartCarMaintenanceCallResult> StartCarMaintenance(
        string playerId, string carObjectId, MaintenanceType maintenanceType, WorkshopType workshopType);

    /// <param name="inventoryItemId">The workshop token, this one instance.</param>
    /// <param name="itemId">Its kind.</param>
    Task<InstallNftWorkshopCallResult> InstallNftWorkshop(string playerId, string inventoryItemId, string itemId);

    /// <inheritdoc cref="InstallNftWorkshop"/>
    Task<EraseNftWorkshopCallResult> EraseNftWorkshop(string playerId, string inventoryItemId, string workshopOwnerId);

    /// <param name="duration">Seconds.</param>
    Task<EmptyCallResult> SkipTimer(
        string playerId, string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime holdUntil, float duration);
}
