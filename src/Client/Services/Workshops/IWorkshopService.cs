using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;

namespace Q2X;

/// <summary>A workshop for cars: the player's own or their club's.</summary>
public interface IWorkshopService
{
    /// <summary>Null until loaded. Starting a job replaces the slots, so read them again afterwards.</summary>
    IReadOnlyCollection<WorkshopSlot>? CarSlots { get; }

    /// <summary>Only clubs have token slots.</summary>
    IReadOnlyCollection<NftWorkshopSlot>? NftSlots { get; }

    /// <summary>The scene behind the workshop's screens.</summary>
    string AdditiveSceneName { get; }

    /// <summary>The highest upgrade level that can be installed here.</summary>
    int MaxUpgradeLevel { get; }
    WorkshopType WorkshopType { get; }
    bool HasFreeRepairSlot { get; }

    /// <summary>Raised when a slot's timer has ended, in every frame until the workshop is reloaded.</summary>
    event Action? OnWorkshopUpdated;

    /// <summary>Completes when the workshop is loaded, and fails if that fails; call it again to wait for the next attempt.</summary>
    Task AwaitInit();

    Task<WorkshopSlotPlaceResult> StartUpgrade(string carObjectId, string upgradeId);
    Task<WorkshopSlotPlaceResult> StartCustomization(string carObjectId, Customize customization);
    Task<WorkshopSlotPlaceResult> StartMaintenance(string carObjectId, MaintenanceType maintenanceType);
    Task<NftWorkshopInstallResult> InstallNftWorkshop(string inventoryItemId, string itemId);
    Task<NftWorkshopEraseResult> EraseNftWorkshop(string inventoryItemId, string itemId);

    /// <summary>Pays to end a slot's timer now. Tells the player if they cannot afford it.</summary>
    Task<bool> SkipTimer(
        string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime slotHoldUntil, float duration);

    /// <summary>Changes the end of a slot's timer locally, without the back end.</summary>
    void SetSlotHoldUntil(string slotId, DateTime holdUntil);
}
