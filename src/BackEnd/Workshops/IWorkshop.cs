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

    /// <summary>Removes the slots whose job is over.</summary>
    public static List<WorkshopSlot> WhereHeld(this IEnumerable<WorkshopSlot> slots, PlayerRequest request) =>
        [.. slots.MatchWithJobs(request.Game).Where(slot => slot.IsHold(request.Now))];

    private static WorkshopSlot Empty(string id, WorkshopSlotType type, WorkshopType workshop) =>
        new(id, type, workshop, holderId: "", holderVersion: 0, installerId: "", DateTime.UnixEpoch, sourceId: "");
}
