using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

/// <summary>Puts cars into workshops, and takes them out early for a price.</summary>
internal sealed class Jobs(PlayerRequest request)
{
    /// <summary>The slot that the car stands in, wherever it is; null for a car that is free.</summary>
    public (IWorkshop Workshop, WorkshopSlot Slot)? Find(string? carId)
    {
        foreach (var workshop in All())
            if (workshop.GetSlots().GetCarHeldSlot(carId, request.Now) is { } slot)
                return (workshop, slot);
        return request.Game.PlayerContext.FindCarObjectById(carId)?.FindJob(request.Now) is { } elsewhere ? (new OwnWorkshop(request), elsewhere) : null;
    }

    /// <summary>Null for the workshop of a club that the player is not in.</summary>
    public IWorkshop? Open(WorkshopType type) => type switch
    {
        WorkshopType.UserWorkshop => new OwnWorkshop(request),
        WorkshopType.ClubWorkshop when request.Core.Clubs.FindTagOf(request.PlayerId) is { } tag => new ClubWorkshop(request, tag),
        _ => null,
    };

    /// <param name="create">The command for the job on the workshop's terms.</param>
    /// <param name="getDuration">Known once the command was checked.</param>
    /// <param name="seenCost">The factor on the usual price that the player was shown; null when nobody asked him.</param>
    public (WorkshopSlotPlaceResult Result, List<WorkshopSlot> Slots) Start<TCommand>(
        string? carId, WorkshopType type, WorkshopSlotType kind, Func<WorkshopTerms, Modifiers, TCommand> create, Func<TCommand, TimeSpan> getDuration, float? seenCost = null)
        where TCommand : InboxCarCommand
    {
        if (Open(type) is not { } workshop) return (WorkshopSlotPlaceResult.Error, []);
        if (request.Game.PlayerContext.FindCarObjectById(carId) is not { State.IsLocked: false }) return Answer(WorkshopSlotPlaceResult.Error);
        if (Find(carId) is not null) return Answer(WorkshopSlotPlaceResult.AlreadyHeld);
        if (workshop.GetSlots().Find(slot => slot.SlotType == kind && !slot.IsHold(request.Now)) is not { } free) return Answer(WorkshopSlotPlaceResult.SlotsOccupied);

        var terms = workshop.Terms;
        var modifiers = terms.GetModifiers(kind);
        if (modifiers.CostModifier > seenCost) return Answer(WorkshopSlotPlaceResult.PriceRaised);
        var command = create(terms, modifiers);
        if (request.Preview(command) is not { } possible) return Answer(WorkshopSlotPlaceResult.Error);

        // The car is free. A bay that still names it, since a clock was put right or the disk was full, would take the job for its own.
        request.Record.Slots = request.Record.Slots.Follow(request);
        ClubWorkshop.FreeEnded(request);
        request.Core.City.Flush(); // or a crash would bring them back

        var end = request.Now + getDuration(possible);
        var held = new WorkshopSlot(free.SlotId, kind, type, carId, 0, request.PlayerId, end, free.SourceId);
        if (!workshop.TryHold(held)) return Answer(WorkshopSlotPlaceResult.SlotsOccupied);
        if (request.Run(command) is not null) return Answer(WorkshopSlotPlaceResult.Placed);
        workshop.Free(held.SlotId!);
        return Answer(WorkshopSlotPlaceResult.Error);

        (WorkshopSlotPlaceResult, List<WorkshopSlot>) Answer(WorkshopSlotPlaceResult result) => (result, workshop.GetSlots());
    }

    /// <summary>The price follows from the time that the job really has left, whatever the client says.</summary>
    public void Skip(string? carId)
    {
        if (Find(carId) is not var (workshop, slot)) throw new RefusedException("Nothing is being done to the car.");
        var timer = AdminTimerCommand.GetTimerTypeBySlot(slot.SlotType);
        if (request.Run(new InboxTimerSkip(null, null, carId, request.Now, slot.HoldUntil, timer, debugSkip: false)) is null)
            throw new RefusedException("The price is not there.");
        workshop.Free(slot.SlotId!);
    }

    private IEnumerable<IWorkshop> All()
    {
        yield return new OwnWorkshop(request);
        if (Open(WorkshopType.ClubWorkshop) is { } club) yield return club;
    }
}
