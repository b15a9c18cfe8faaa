using QVX;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;

namespace SharedClient;

/// <summary>Finds the workshop job of a car in any workshop.</summary>
public static class TimersSkipHelper
{
    /// <summary>Returns the slots of the player's own workshop, then the club's, then substitutes for jobs whose slot is not visible.</summary>
    public static IEnumerable<WorkshopSlot> GetAllWorkshopSlots()
    {
        var now = Services.GetTime();
        WorkshopSlot[] slots = [.. Services.UserWorkshop.CarSlots ?? [], .. Services.Club.Exist ? Services.Club.ClubWorkshopService.CarSlots ?? [] : []];
        return slots.Concat(Services.User.Cars.Where(car => !slots.IsHoldInSlots(car.Id, now)).Select(car => car.FindJobSlot(now)).OfType<WorkshopSlot>());
    }

    /// <inheritdoc cref="GetCarHeldSlot(string)"/>
    public static WorkshopSlot? GetCarHeldSlot() => GetCarHeldSlot(Services.User.GameContext?.CurrentCar?.Id);

    /// <summary>Returns null for a car without a job.</summary>
    public static WorkshopSlot? GetCarHeldSlot(string? carObjectId) => GetAllWorkshopSlots().GetCarHeldSlot(carObjectId, Services.GetTime());

    public static DebugTimerType GetTimerTypeBySlot(WorkshopSlotType slotType) => AdminTimerCommand.GetTimerTypeBySlot(slotType);
}
