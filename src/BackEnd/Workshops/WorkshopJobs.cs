using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

/// <summary>Starts jobs on cars in workshops, and ends them early for a price.</summary>
internal sealed class WorkshopJobs(PlayerRequest request)
{
    /// <summary>How far the client's clock, and with it the end that it shows, may be behind.</summary>
    private static readonly TimeSpan ClockTolerance = TimeSpan.FromMinutes(1);

    /// <summary>Returns the slot that a car occupies, in any workshop; null if the car is free.</summary>
    public (IWorkshop Workshop, WorkshopSlot Slot)? Find(string? carId)
    {
        foreach (var workshop in All())
            if (workshop.GetSlots().GetCarHeldSlot(carId, request.Now) is { } slot)
                return (workshop, slot);
        return request.Game.PlayerContext.FindCarObjectById(carId)?.FindJobSlot(request.Now) is { } elsewhere ? (new OwnWorkshop(request), elsewhere) : null;
    }

    /// <summary>Returns a workshop; null for a club's if the player is in no club.</summary>
    public IWorkshop? Open(WorkshopType type) => type switch
    {
        WorkshopType.UserWorkshop => new OwnWorkshop(request),
        WorkshopType.ClubWorkshop when request.Core.Clubs.FindTagOf(request.PlayerId) is { } tag => new ClubWorkshop(request, tag),
        _ => null,
    };

    /// <param name="create">Creates the job's command from the workshop's terms.</param>
    /// <param name="getDuration">Returns the job's duration, which is known once the command was checked.</param>
    /// <param name="seenCost">The factor on the usual price that the player was shown; null if none was shown.</param>
    public (WorkshopSlotPlaceResult Result, List<WorkshopSlot> Slots) Start<TCommand>(
        string? carId, WorkshopType type, WorkshopSlotType kind, Func<WorkshopTerms, Modifiers, TCommand> create, Func<TCommand, TimeSpan> getDuration, float? seenCost = null)
        where TCommand : InboxCarCommand
    {
        if (Open(type) is not { } workshop) return (WorkshopSlotPlaceResult.Error, []);
        if (request.Game.PlayerContext.FindCarObjectById(carId) is not { State.IsLocked: false }) return Answer(WorkshopSlotPlaceResult.Error);
        if (Find(carId) is not null) return Answer(WorkshopSlotPlaceResult.AlreadyHeld);
        if (FindFree() is null) return Answer(WorkshopSlotPlaceResult.SlotsOccupied);

        var terms = workshop.Terms;
        var modifiers = terms.GetModifiers(kind);
        if (modifiers.CostModifier > seenCost) return Answer(WorkshopSlotPlaceResult.PriceRaised);
        var command = create(terms, modifiers);
        if (request.Preview(command) is not { } possible) return Answer(WorkshopSlotPlaceResult.Error);

        // The car is free. A stale slot that still names it, after a clock correction or a full disk, would take the new job for its own.
        request.Record.Slots = request.Record.Slots.WhereHeld(request);
        ClubWorkshop.FreeFinishedSlots(request);

        var end = request.Now + getDuration(possible);
        WorkshopSlot held;
        do
        {
            if (FindFree() is not { } free) return Answer(WorkshopSlotPlaceResult.SlotsOccupied);
            held = new WorkshopSlot(free.SlotId, kind, type, carId, 0, request.PlayerId, end, free.SourceId);
        }
        while (!workshop.TryHold(held)); // another member has just taken this one
        if (request.Run(command) is not null) return Answer(WorkshopSlotPlaceResult.Placed);
        workshop.Free(held.SlotId!);
        return Answer(WorkshopSlotPlaceResult.Error);

        WorkshopSlot? FindFree() => workshop.GetSlots().Find(slot => slot.SlotType == kind && !slot.IsHold(request.Now));
        (WorkshopSlotPlaceResult, List<WorkshopSlot>) Answer(WorkshopSlotPlaceResult result) => (result, workshop.GetSlots());
    }

    /// <summary>Ends a car's job at once. The price depends on the time that is really left, whatever the client says.</summary>
    /// <param name="seenEnd">When the job ends, as the player was shown; default if unknown. A delayed call must not pay for the car's next job.</param>
    public void Skip(string? carId, DateTime seenEnd = default)
    {
        if (Find(carId) is not var (workshop, slot)) throw new RefusedException("No job is running on the car.");
        if (seenEnd != default && slot.HoldUntil - seenEnd > ClockTolerance) throw new RefusedException("The car's job is not the one that the player wants to end.");
        var timer = AdminTimerCommand.GetTimerTypeBySlot(slot.SlotType);
        if (request.Run(new InboxTimerSkip(null, null, carId, request.Now, slot.HoldUntil, timer, debugSkip: false)) is null)
            throw new RefusedException("The player cannot pay the price.");
        workshop.Free(slot.SlotId!);
    }

    private IEnumerable<IWorkshop> All()
    {
        yield return new OwnWorkshop(request);
        if (Open(WorkshopType.ClubWorkshop) is { } club) yield return club;
    }
}
