using QVX.Cloud.Shared.Workshop;

namespace QVX.UI;

/// <summary>A place for a workshop in the club.</summary>
/// <param name="Slot">Null for a locked one.</param>
/// <param name="Workshop">Null for an empty one.</param>
/// <param name="Origin">Who has brought the workshop; empty until their name is known.</param>
/// <param name="IsManager">Whether the player may take the workshop out.</param>
public sealed record ClubNftWorkshop(ClubNftWorkshop.StateSlot State, NftWorkshopSlot? Slot = null, CollectibleWorkshop? Workshop = null, string Origin = "",
    bool IsManager = false)
{
    public enum StateSlot
    {
        Empty = 0,
        Workshop = 1,
        Locked = 2,
    }

    /// <summary>Returns when the workshop is installed or removed; null if neither is in progress.</summary>
    public DateTime? GetActiveTimer(DateTime now) => Slot?.ActiveSince > now ? Slot.ActiveSince : Slot?.ActiveUntil > now ? Slot.ActiveUntil : null;
}
