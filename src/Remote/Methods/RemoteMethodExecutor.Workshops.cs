using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using Server.Remote.Calls;

namespace QVX.Cloud.Shared.Remote;

public partial class RemoteMethodExecutor
{
    public Task<FetchClubWorkshopCallResult> FetchClubWorkshop(string playerId, string clubId) => Ask(playerId, new FetchClubWorkshopCall(clubId));

    public Task<FetchUserWorkshopCallResult> FetchUserWorkshop(string playerId) => Ask(playerId, new FetchUserWorkshopCall());

    public Task<StartCarUpgradeCallResult> StartCarUpgrade(
        string playerId, string carObjectId, string upgradeId, WorkshopType workshopType, float? seenCost = null) =>
        Ask(playerId, new StartCarUpgradeCall(carObjectId, upgradeId, workshopType, seenCost));

    public Task<StartCarCustomizeCallResult> StartCarCustomize(
        string playerId, string carObjectId, Customize customization, WorkshopType workshopType, float? seenCost = null) =>
        Ask(playerId, new StartCarCustomizeCall(carObjectId, customization, workshopType, seenCost));

    public Task<StartCarMaintenanceCallResult> StartCarMaintenance(
        string playerId, string carObjectId, MaintenanceType maintenanceType, WorkshopType workshopType, float? seenCost = null) =>
        Ask(playerId, new StartCarMaintenanceCall(carObjectId, maintenanceType, workshopType, seenCost));

    public Task<InstallNftWorkshopCallResult> InstallNftWorkshop(string playerId, string inventoryItemId, string itemId) =>
        Ask(playerId, new InstallNftWorkshopCall(inventoryItemId, itemId));

    public Task<EraseNftWorkshopCallResult> EraseNftWorkshop(string playerId, string inventoryItemId, string workshopOwnerId) =>
        Ask(playerId, new EraseNftWorkshopCall(inventoryItemId, workshopOwnerId));

    public Task<EmptyCallResult> SkipTimer(
        string playerId, string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime holdUntil, float duration) =>
        Ask(playerId, new TimersSkipCall(carObjectId, timerType, workshopType, slotId, holdUntil, duration));
}
