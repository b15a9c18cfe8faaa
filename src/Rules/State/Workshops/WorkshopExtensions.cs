using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop.Call;

namespace QVX.Cloud.Shared.Workshop;

/// <summary>What the slots of a workshop say. A slot is free when no car holds it at the moment asked about.</summary>
public static class WorkshopExtensions
{
    public static bool HasFreeSlots(this Workshop workshop, WorkshopSlotType slotType, DateTime nowUtc) =>
        workshop.CarSlots.GetFreeSlotsCount(slotType, nowUtc) > 0;

    public static bool HasFreeSlots(this IEnumerable<WorkshopSlot> slots, DateTime nowUtc) => slots.Any(slot => !slot.IsHold(nowUtc));

    public static int GetFreeSlotsCount(this IEnumerable<WorkshopSlot> slots, DateTime nowUtc) => slots.Count(slot => !slot.IsHold(nowUtc));

    public static int GetFreeSlotsCount(this IEnumerable<WorkshopSlot> slots, WorkshopSlotType slotType, DateTime nowUtc) =>
        slots.Count(slot => slot.SlotType == slotType && !slot.IsHold(nowUtc));

    public static int GetTotalSlotsCount(this IEnumerable<WorkshopSlot> slots, WorkshopSlotType slotType) =>
        slots.Count(slot => slot.SlotType == slotType);

    public static bool IsHoldInSlots(this IEnumerable<WorkshopSlot> slots, string? carObjectId, DateTime nowUtc) =>
        slots.GetCarHeldSlot(carObjectId, nowUtc) is not null;

    public static bool IsHoldInSlots(this Workshop workshop, string? carObjectId, DateTime nowUtc) =>
        workshop.CarSlots.IsHoldInSlots(carObjectId, nowUtc);

    /// <summary>Whether one of the cars is being worked on.</summary>
    public static bool IsHoldInSlots(this IEnumerable<WorkshopSlot> slots, IEnumerable<CarStateObject> cars, DateTime nowUtc) =>
        cars.Any(car => slots.IsHoldInSlots(car.Id, nowUtc));

    /// <inheritdoc cref="IsHoldInSlots(IEnumerable{WorkshopSlot}, IEnumerable{CarStateObject}, DateTime)"/>
    public static bool IsHoldInSlots(this Workshop workshop, IEnumerable<CarStateObject> cars, DateTime nowUtc) =>
        workshop.CarSlots.IsHoldInSlots(cars, nowUtc);

    /// <summary>Null for a car that is not being worked on.</summary>
    public static WorkshopSlot? GetCarHeldSlot(this IEnumerable<WorkshopSlot> slots, string? carObjectId, DateTime nowUtc) =>
        slots.FirstOrDefault(slot => slot.HolderId == carObjectId && slot.IsHold(nowUtc));

    /// <summary>When the car's last job of the kind ends, or has ended.</summary>
    public static DateTime GetJobEnd(this CarState car, WorkshopSlotType job) => job switch
    {
        WorkshopSlotType.Upgrade => car.UpgradesState.InstallationEnd,
        WorkshopSlotType.Maintenance => car.DurabilityState.MaintenanceEnd,
        _ => car.CustomizationState.InstallationEnd,
    };

    /// <summary>
    /// For a car that is worked on where its owner sees no slots, as in the workshop of a club that he has left: one that stands for
    /// it. Null for a car that is not being worked on.
    /// </summary>
    public static WorkshopSlot? FindJob(this CarStateObject car, DateTime now) => (
        from job in Enum.GetValues<WorkshopSlotType>()
        let end = car.State.GetJobEnd(job)
        where end > now
        select new WorkshopSlot(slotId: "", job, WorkshopType.UserWorkshop, car.Id, holderVersion: 0, installerId: "", end, sourceId: "")).FirstOrDefault();

    /// <summary>The wait for a slot of the kind: none when one is free, the longest time there is when the workshop has none.</summary>
    public static TimeSpan GetMinBusyTime(this IEnumerable<WorkshopSlot> slots, WorkshopSlotType slotType, DateTime now)
    {
        var wait = slots.Where(slot => slot.SlotType == slotType).Select(slot => slot.HoldUntil - now).Append(TimeSpan.MaxValue).Min();
        return wait < TimeSpan.Zero ? TimeSpan.Zero : wait;
    }

    /// <summary>Takes over the slots that came with the answer to a job's start.</summary>
    /// <exception cref="InvalidOperationException">The start failed, so there are none.</exception>
    public static void Refresh(this Workshop workshop, IWorkshopPlaceResultCall placeResult)
    {
        if (placeResult.PlaceResult == WorkshopSlotPlaceResult.Error)
            throw new InvalidOperationException($"Can't refresh UserWorkshop when {nameof(placeResult.PlaceResult)} is {placeResult.PlaceResult}");
        workshop.RefreshSlots([.. placeResult.Slots]);
    }
}
