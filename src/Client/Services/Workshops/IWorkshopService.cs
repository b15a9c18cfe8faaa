using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;

namespace Q2X;

/// <summary>A workshop, the player's own or his club's, to the screens that work on a car in it.</summary>
public interface IWorkshopService
{
    /// <summary>Null until the workshop was loaded. Each job brings new ones: read them again after a start.</summary>
    IReadOnlyCollection<WorkshopSlot>? CarSlots { get; }

    /// <summary>Only clubs have them.</summary>
    IReadOnlyCollection<NftWorkshopSlot>? NftSlots { get; }

    /// <summary>The scene behind the workshop's screens.</summary>
    string AdditiveSceneName { get; }

    /// <summary>The highest upgrade step that can be installed here.</summary>
    int MaxUpgradeLevel { get; }
    WorkshopType WorkshopType { get; }
    bool HasFreeRepairSlot { get; }

    /// <summary>A slot's time is over. Comes in every frame until the workshop was read anew.</summary>
    event Action? OnWorkshopUpdated;

    /// <summary>Completes once the workshop was loaded; fails when that fails, and may be called again then.</summary>
    Task AwaitInit();

    Task<WorkshopSlotPlaceResult> StartUpgrade(string carObjectId, string upgradeId);
    Task<WorkshopSlotPlaceResult> StartCustomization(string carObjectId, Customize customization);
    Task<WorkshopSlotPlaceResult> StartMaintenance(string carObjectId, MaintenanceType maintenanceType);
    Task<NftWorkshopInstallResult> InstallNftWorkshop(string inventoryItemId, string itemId);
    Task<NftWorkshopEraseResult> EraseNftWorkshop(string inventoryItemId, string itemId);

    /// <summary>Pays to end a slot's timer now. A player who cannot pay is told so.</summary>
    Task<bool> SkipTimer(
        string carObjectId, DebugTimerType timerType, WorkshopType workshopType, string slotId, DateTime slotHoldUntil, float duration);

    /// <summary>Changes what is known of a slot here, not at the back end.</summary>
    void SetSlotHoldUntil(string slotId, DateTime holdUntil);
}
