using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;

namespace QVX.BackEnd;

/// <summary>The player's own workshop, or that of their club.</summary>
internal interface IWorkshop
{
    WorkshopTerms Terms { get; }

    /// <summary>Returns all car slots. A slot whose job has ended is empty.</summary>
    List<WorkshopSlot> GetSlots();

    /// <returns>False when another member has taken it meanwhile.</returns>
    bool TryHold(WorkshopSlot slot);

    void Free(string slotId);
}

internal static class WorkshopSlots
{
    /// <summary>
    /// Builds the list of a workshop's slots, with the stored data of those in use. Their ids never change. A slot that the workshop
    /// has lost stays until its job ends.
    /// </summary>
    public static List<WorkshopSlot> Build(WorkshopType type, IReadOnlyList<WorkshopSlot> held, DateTime now, params IEnumerable<(WorkshopSlotType Type, int Count)> counts) =>
    [
        .. counts.SelectMany(kind => Enumerable.Range(1, kind.Count).Select(number =>
        {
            var id = $"{kind.Type.ToString().ToLowerInvariant()}-{number}";
            return held.FirstOrDefault(slot => slot.SlotId == id && slot.IsHold(now)) ?? Empty(id, kind.Type, type);
        })).Union(held.Where(slot => slot.IsHold(now))),
    ];

    /// <summary>
    /// Matches the player's slots with the jobs of their cars: a slot is held only while its car's job runs, whatever the slot says. A
    /// job that ends later than the slot was reserved for is the car's next one, and has a slot of its own.
    /// </summary>
    public static List<WorkshopSlot> MatchWithJobs(this IEnumerable<WorkshopSlot> held, PlayerRequest request) =>
    [
        .. from slot in held
           let end = slot.InstallerId == request.PlayerId ? request.Game.PlayerContext.FindCarObjectById(slot.HolderId)?.State.GetJobEnd(slot.SlotType) : slot.HoldUntil
           where end > request.Now && end <= slot.HoldUntil
           select new WorkshopSlot(slot.SlotId, slot.SlotType, slot.WorkshopType, slot.HolderId, slot.HolderVersion, slot.InstallerId, end.Value, slot.SourceId),
    ];

    private static WorkshopSlot Empty(string id, WorkshopSlotType type, WorkshopType workshop) =>
        new(id, type, workshop, holderId: "", holderVersion: 0, installerId: "", DateTime.UnixEpoch, sourceId: "");
}
