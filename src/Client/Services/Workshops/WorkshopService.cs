using QVX;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;

namespace Q2X;

/// <summary>What both workshops have in common. The back end decides; here are the slots as it last told them.</summary>
public abstract class WorkshopService : IWorkshopService
{
    private int _starts, _lastAnswered;

    public event Action? OnWorkshopUpdated;

    public IReadOnlyCollection<WorkshopSlot>? CarSlots => CurrentWorkshop?.CarSlots;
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
        var skip = Services.Server.MethodExecutor.SkipTimer(PlayerId, carObjectId, timerType, workshopType, slotId, slotHoldUntil, duration);
        var isSkipped = (await skip.TryExecute()).IsSuccess;
        // A car whose skip was refused is still being worked on. After another, the slot may have its next job already.
        if (isSkipped && CarSlots?.Any(slot => slot.SlotId == slotId && slot.HolderId == carObjectId && slot.HoldUntil <= slotHoldUntil) == true) SetSlotHoldUntil(slotId, now);
        return isSkipped;
    }

    public void SetSlotHoldUntil(string slotId, DateTime holdUntil)
    {
        CarSlots?.FirstOrDefault(slot => slot.SlotId == slotId)?.UpdateHoldUntil(holdUntil);
        Screens.ReportChange();
    }

    /// <summary>The factor on a kind of job that the screens reckon with.</summary>
    private protected virtual float CostOf(WorkshopSlotType kind) => 1;

    /// <summary>Asks the back end how things stand.</summary>
    private protected virtual Task Renew() => Task.CompletedTask;

    private protected void RaiseUpdated() => OnWorkshopUpdated?.Invoke();

    private async Task<WorkshopSlotPlaceResult> Start<T>(Task<T> call) where T : IWorkshopPlaceResultCall
    {
        var number = ++_starts;
        var result = await call;
        // Of two that came at once, the earlier answer does not know the later job yet.
        if (result.PlaceResult != WorkshopSlotPlaceResult.Error && number > _lastAnswered)
        {
            _lastAnswered = number;
            CurrentWorkshop?.Refresh(result);
        }
        if (result.PlaceResult == WorkshopSlotPlaceResult.PriceRaised) await Renew();
        Screens.ReportChange();
        return result.PlaceResult;
    }
}
