using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Workshop;

/// <summary>The kind of job that a slot is for.</summary>
[Record]
public enum WorkshopSlotType
{
    Upgrade = 0,
    Maintenance = 1,
    Customization = 2,
}

/// <summary>What became of a car that was to be placed in a slot.</summary>
[Record]
public enum WorkshopSlotPlaceResult
{
    Placed = 0,
    SlotsOccupied = 1,
    AlreadyHeld = 2,
    Error = 3,

    /// <summary>Somebody has taken out what made the workshop cheaper.</summary>
    PriceRaised = 4,
}

/// <summary>A place for one car at a time, free again when the job's time is over.</summary>
/// <param name="holderId">The car.</param>
/// <param name="installerId">The player who placed it.</param>
/// <param name="holdUntil">The Unix epoch for a slot that was never used.</param>
/// <param name="sourceId">What the slot comes from.</param>
[Record]
public sealed class WorkshopSlot(
    string? slotId, WorkshopSlotType slotType, WorkshopType workshopType, string? holderId, long holderVersion, string? installerId,
    DateTime holdUntil, string? sourceId)
{
    public string? SlotId { get; } = slotId;
    public string? HolderId { get; } = holderId;
    public long HolderVersion { get; } = holderVersion;
    public string? InstallerId { get; } = installerId;
    public string? SourceId { get; } = sourceId;
    public DateTime HoldUntil { get; private set; } = holdUntil;
    public WorkshopSlotType SlotType { get; } = slotType;
    public WorkshopType WorkshopType { get; } = workshopType;

    public bool IsEmpty => HoldUntil.IsUnixEpoch();

    public bool IsHold(DateTime now) => HoldUntil > now;

    public void UpdateHoldUntil(DateTime holdUntil) => HoldUntil = holdUntil;
}
