using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The job that keeps a car in the workshop.</summary>
/// <param name="End">By the back end's clock.</param>
/// <param name="Length">Zero when nobody knows when it began.</param>
public sealed record CarWork(WorkshopSlotType Type, DateTime End, TimeSpan Length)
{
    /// <summary>The job's name, as a key.</summary>
    public string Title => Type switch
    {
        WorkshopSlotType.Upgrade => "lbl_garage_upgraded",
        WorkshopSlotType.Customization => "lbl_garage_styled",
        _ => "lbl_garage_serviced",
    };

    public Sprite Icon => Type switch
    {
        WorkshopSlotType.Upgrade => Vantra.Ui.Icon.Upgrade,
        WorkshopSlotType.Customization => Vantra.Ui.Icon.Paint,
        _ => Vantra.Ui.Icon.Service,
    };

    /// <summary>The share of the job that is done.</summary>
    public float Progress => Length <= TimeSpan.Zero ? 0 : Math.Clamp(1 - (float)((End - Services.GetTime()) / Length), 0, 1);

    /// <summary>Null for a car that can be driven.</summary>
    public static CarWork? Of(CarState car)
    {
        var (now, upgrades, service, look) = (Services.GetTime(), car.UpgradesState, car.DurabilityState, car.CustomizationState);
        if (upgrades.InstallingUpgrade is { } upgrade) return new(WorkshopSlotType.Upgrade, now + upgrades.RemainingTime, upgrade.InstallDuration);
        if (service.IsInMaintenance) return new(WorkshopSlotType.Maintenance, now + service.RemainingMaintenanceTime, service.MaintenanceDuration);
        return look.IsInstalling() ? new(WorkshopSlotType.Customization, look.InstallationEnd, look.InstallationDuration) : null;
    }
}
