using QVX;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using SharedClient;

namespace Q2X;

/// <summary>
/// Common code of both workshops. The back end decides on jobs; this class caches its latest answer. A bay is free as soon as the job
/// of its car is over, even if no answer says so yet.
/// </summary>
public abstract class WorkshopService : IWorkshopService
{
    private int _lastRequest, _latestAnswer;

    public event Action? OnWorkshopUpdated;

    public IReadOnlyCollection<WorkshopSlot>? CarSlots => CurrentWorkshop is { CarSlots: { } slots } && Services.User.GameContext is { } player ? [.. slots.MatchWithJobs(player)] : null;
    public abstract IReadOnlyCollection<NftWorkshopSlot>? NftSlots { get; }
    public abstract string AdditiveSceneName { get; }
    public abstract int MaxUpgradeLevel { get; }
    public abstract WorkshopType WorkshopType { get; }

    public bool HasFreeRepairSlot =>
        CarSlots is { } slots && slots.GetMinBusyTime(WorkshopSlotType.Maintenance, Services.GetTime()) <= TimeSpan.Zero;

    private protected Workshop? CurrentWorkshop { get; set; }
    private protected static string PlayerId => Services.User.Game.PlayerId;

    public abstract Task AwaitInit();

    public Task<WorkshopSlotPlaceResult> StartUpgrade(string carObjectId, string upgradeId) =>
        Start(Services.Server.MethodExecutor.StartCarUpgrade(PlayerId, carObjectId, upgradeId, WorkshopType, CostOf(WorkshopSlotType.Upgrade)));

    public Task<WorkshopSlotPlaceResult> StartCustomization(string carObjectId, Customize customization) =>
        Start(Services.Server.MethodExecutor.StartCarCustomize(PlayerId, carObjectId, customization, WorkshopType, CostOf(WorkshopSlotType.Customization)));

    public Task<WorkshopSlotPlaceResult> StartMaintenance(string carObjectId, MaintenanceType maintenanceType) =>
        Start(Services.Server.MethodExecutor.StartCarMaintenance(PlayerId, carObjectId, maintenanceType, WorkshopType, CostOf(WorkshopSlotType.Maintenance)));

    public abstract Task<NftWorkshopInstallResult> InstallNftWorkshop(string inventoryItemId, string itemId);
    public abstract Task<NftWorkshopEraseResult> EraseNftWorkshop(string inventoryItemId, string itemId);

    public async Task<bool> SkipTimer(
        string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime slotHoldUntil, float duration)
    {
        var (context, now) = (Services.User.Game, Services.GetTime());
        if (slotHoldUntil <= now) return true; // it has just ended by itself
        var cost = SharedTimersSkipHelper.GetSkipCost(slotHoldUntil - now, context.GameBalance.TimersSkipBalance);
        if (cost.Equals(ItemAmount.None) || !context.Inventory.ContainsItemAmount(cost))
        {
            InfoPopup.Open("lbl_notenoughcurrency");
            return false;
        }
        var skip = await Services.Server.MethodExecutor.SkipTimer(PlayerId, carObjectId, timerType, workshopType, slotId, slotHoldUntil, duration).TryExecute();
        RequestReload(); // this bay is still reserved in the cache, and the car's next job, elsewhere, would seem to hold it
        Screens.ReportChange();
        if (!skip.IsSuccess && !skip.Exception.IsReported() && TimersSkipHelper.GetCarHeldSlot(carObjectId) is not null && !Services.User.Game.Inventory.ContainsItemAmount(cost))
            InfoPopup.Open("lbl_notenoughcurrency"); // the player has spent it while the call was on its way
        return skip.IsSuccess;
    }

    public void SetSlotHoldUntil(string slotId, DateTime holdUntil)
    {
        CurrentWorkshop?.CarSlots.Find(slot => slot.SlotId == slotId)?.UpdateHoldUntil(holdUntil);
        Screens.ReportChange();
    }

    /// <summary>Returns the cost factor for a type of job, which is included in displayed prices.</summary>
    private protected virtual float CostOf(WorkshopSlotType kind) => 1;

    /// <summary>Reloads the workshop from the back end.</summary>
    private protected virtual Task Reload() => Task.CompletedTask;

    /// <summary>Reloads the workshop in the background, as soon as the connection allows it.</summary>
    private protected abstract void RequestReload();

    private protected void RaiseUpdated() => OnWorkshopUpdated?.Invoke();

    private async Task<WorkshopSlotPlaceResult> Start<T>(Task<T> call) where T : IWorkshopPlaceResultCall
    {
        var number = ++_lastRequest;
        T result;
        try
        {
            result = await call;
        }
        catch
        {
            RequestReload(); // the job may have begun, in a bay that only the lost answer names
            throw;
        }
        // Of two concurrent calls, the answer to the earlier one does not contain the later job.
        if (result.PlaceResult != WorkshopSlotPlaceResult.Error && number > _latestAnswer)
        {
            _latestAnswer = number;
            CurrentWorkshop?.Refresh(result);
        }
        if (result.PlaceResult == WorkshopSlotPlaceResult.PriceRaised) await Reload();
        Screens.ReportChange();
        return result.PlaceResult;
    }
}
