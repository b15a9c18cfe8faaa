using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The workshop job of a car.</summary>
/// <param name="End">In the back end's time.</param>
/// <param name="Length">Zero when the start is unknown.</param>
public sealed record WorkshopJob(WorkshopSlotType Type, DateTime End, TimeSpan Length)
{
    /// <summary>Localization key of the job's name.</summary>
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

    /// <summary>The completed share of the job, from 0 to 1.</summary>
    public float Progress => Length <= TimeSpan.Zero ? 0 : Math.Clamp(1 - (float)((End - Services.GetTime()) / Length), 0, 1);

    /// <summary>Returns null for a car without a job.</summary>
    public static WorkshopJob? Of(CarState car)
    {
        var (now, upgrades, service, look) = (Services.GetTime(), car.UpgradesState, car.DurabilityState, car.CustomizationState);
        if (upgrades.IsInstalling()) return new(WorkshopSlotType.Upgrade, now + upgrades.RemainingTime, upgrades.InstallationDuration);
        if (service.IsInMaintenance) return new(WorkshopSlotType.Maintenance, now + service.RemainingMaintenanceTime, service.MaintenanceDuration);
        return look.IsInstalling() ? new(WorkshopSlotType.Customization, look.InstallationEnd, look.InstallationDuration) : null;
    }
}
