using QVX;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;

namespace SharedClient;

/// <summary>Finds the job that a car is in, whichever workshop has it.</summary>
public static class TimersSkipHelper
{
    /// <summary>The player's own first, and last the jobs that run where he sees no slots.</summary>
    public static IEnumerable<WorkshopSlot> GetAllWorkshopSlots()
    {
        var now = Services.GetTime();
        WorkshopSlot[] all = [.. Services.UserWorkshop.CarSlots ?? [], .. Services.Club.Exist ? Services.Club.ClubWorkshopService.CarSlots ?? [] : []];
        // A car has one job. When a clock was put back, the bay of an earlier one, in the other workshop, seems to be held again.
        var slots = Array.FindAll(all, slot => !slot.IsHold(now) || !Array.Exists(all, other => other.HolderId == slot.HolderId && other.HoldUntil > slot.HoldUntil));
        return slots.Concat(Services.User.Cars.Where(car => !slots.IsHoldInSlots(car.Id, now)).Select(car => car.FindJob(now)).OfType<WorkshopSlot>());
    }

    /// <inheritdoc cref="GetCarHeldSlot(string)"/>
    public static WorkshopSlot? GetCarHeldSlot() => GetCarHeldSlot(Services.User.GameContext?.CurrentCar?.Id);

    /// <summary>Null for a car that nobody works on.</summary>
    public static WorkshopSlot? GetCarHeldSlot(string? carObjectId) => GetAllWorkshopSlots().GetCarHeldSlot(carObjectId, Services.GetTime());

    public static DebugTimerType GetTimerTypeBySlot(WorkshopSlotType slotType) => AdminTimerCommand.GetTimerTypeBySlot(slotType);
}
