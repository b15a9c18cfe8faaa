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

/// <summary>The result of placing a car in a slot.</summary>
[Record]
public enum WorkshopSlotPlaceResult
{
    Placed = 0,
    SlotsOccupied = 1,
    AlreadyHeld = 2,
    Error = 3,

    /// <summary>The job has become more expensive, because a token that made the workshop cheaper was removed.</summary>
    PriceRaised = 4,
}

/// <summary>A slot for one car at a time, which is free again when the job is over.</summary>
/// <param name="holderId">The id of the car.</param>
/// <param name="installerId">The player who placed it.</param>
/// <param name="holdUntil">The Unix epoch for a slot that was never used.</param>
/// <param name="sourceId">What provides the slot.</param>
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
