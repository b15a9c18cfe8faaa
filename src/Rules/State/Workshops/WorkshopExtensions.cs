using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Workshop.Call;

namespace QVX.Cloud.Shared.Workshop;

/// <summary>Queries the slots of a workshop. A slot is free if no car occupies it at the given time.</summary>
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

    /// <summary>Returns null if the car is not being worked on.</summary>
    public static WorkshopSlot? GetCarHeldSlot(this IEnumerable<WorkshopSlot> slots, string? carObjectId, DateTime nowUtc) =>
        slots.FirstOrDefault(slot => slot.HolderId == carObjectId && slot.IsHold(nowUtc));

    /// <summary>
    /// Matches a player's slots with the jobs of their cars: a slot is held only while its car's job runs, whatever the slot says. A
    /// job that ends later than the slot was reserved for is the car's next one, and has a slot of its own. Slots of others do not change.
    /// </summary>
    public static IEnumerable<WorkshopSlot> MatchWithJobs(this IEnumerable<WorkshopSlot> slots, GameContext player) => slots.Select(slot =>
    {
        if (slot.InstallerId != player.PlayerId) return slot;
        var end = player.PlayerContext.FindCarObjectById(slot.HolderId)?.State.GetJobEnd(slot.SlotType) ?? default;
        return end == slot.HoldUntil ? slot : new WorkshopSlot(
            slot.SlotId, slot.SlotType, slot.WorkshopType, slot.HolderId, slot.HolderVersion, slot.InstallerId, end < slot.HoldUntil ? end : default, slot.SourceId);
    });

    /// <summary>Returns when the car's last job of a type ends, or has ended.</summary>
    public static DateTime GetJobEnd(this CarState car, WorkshopSlotType job) => job switch
    {
        WorkshopSlotType.Upgrade => car.UpgradesState.InstallationEnd,
        WorkshopSlotType.Maintenance => car.DurabilityState.MaintenanceEnd,
        _ => car.CustomizationState.InstallationEnd,
    };

    /// <summary>
    /// Returns a substitute for the slot of a car whose owner cannot see the slots of its workshop, for example
    /// after leaving the club that owns it. Returns null if the car is not being worked on.
    /// </summary>
    public static WorkshopSlot? FindJobSlot(this CarStateObject car, DateTime now) => (
        from job in Enum.GetValues<WorkshopSlotType>()
        let end = car.State.GetJobEnd(job)
        where end > now
        select new WorkshopSlot(slotId: "", job, WorkshopType.UserWorkshop, car.Id, holderVersion: 0, installerId: "", end, sourceId: "")).FirstOrDefault();

    /// <summary>
    /// Returns the time until a slot of a type is free: zero if one is free now,
    /// <see cref="TimeSpan.MaxValue"/> if the workshop has none.
    /// </summary>
    public static TimeSpan GetMinBusyTime(this IEnumerable<WorkshopSlot> slots, WorkshopSlotType slotType, DateTime now)
    {
        var wait = slots.Where(slot => slot.SlotType == slotType).Select(slot => slot.HoldUntil - now).Append(TimeSpan.MaxValue).Min();
        return wait < TimeSpan.Zero ? TimeSpan.Zero : wait;
    }

    /// <summary>Replaces the slots by those from the answer to a job's start.</summary>
    /// <exception cref="InvalidOperationException">The job could not be started, so the answer contains no slots.</exception>
    public static void Refresh(this Workshop workshop, IWorkshopPlaceResultCall placeResult)
    {
        if (placeResult.PlaceResult == WorkshopSlotPlaceResult.Error)
            throw new InvalidOperationException($"Can't refresh UserWorkshop when {nameof(placeResult.PlaceResult)} is {placeResult.PlaceResult}");
        workshop.RefreshSlots([.. placeResult.Slots]);
    }
}
