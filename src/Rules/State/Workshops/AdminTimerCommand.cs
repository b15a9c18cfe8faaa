using Newtonsoft.Json;
using QVX.Cloud.Shared.Workshop;

namespace QVX.Cloud.Shared.Game.Commands;

/// <summary>Identifies a slot of a workshop whose timer the back end should change.</summary>
public sealed class AdminTimerCommand(
    string? carObjectId, DebugTimerType timerType, WorkshopSlotType slotType, WorkshopType workshopType, string? slotId, string? holderId,
    string? sender, DateTime holdUntil, string? userId, float timerDuration)
    : AdminCarCommand(carObjectId, sender)
{
    [JsonProperty] public DebugTimerType TimerType { get; } = timerType;
    [JsonProperty] public WorkshopSlotType SlotType { get; } = slotType;
    [JsonProperty] public WorkshopType WorkshopType { get; } = workshopType;
    [JsonProperty] public string? SlotId { get; } = slotId;
    [JsonProperty] public string? HolderId { get; } = holderId;
    [JsonProperty] public string? UserId { get; } = userId;

    /// <summary>The end of the timer when the command was created.</summary>
    [JsonProperty] public DateTime HoldUntil { get; } = holdUntil;

    [JsonProperty] public float TimerDuration { get; } = timerDuration;

    public static DebugTimerType GetTimerTypeBySlot(WorkshopSlotType slotType) => slotType switch
    {
        WorkshopSlotType.Upgrade => DebugTimerType.Upgrade,
        WorkshopSlotType.Maintenance => DebugTimerType.Maintenance,
        WorkshopSlotType.Customization => DebugTimerType.Customisation,
        _ => DebugTimerType.Unknown,
    };

    /// <returns>Null for a slot of an unknown type.</returns>
    public static AdminTimerCommand? CreateFromSlot(
        string? playerId, string? carObjectId, WorkshopSlot slot, float timeDuration, string? sender) =>
        GetTimerTypeBySlot(slot.SlotType) is var timerType and not DebugTimerType.Unknown
            ? new(carObjectId, timerType, slot.SlotType, slot.WorkshopType, slot.SlotId, slot.HolderId, sender, slot.HoldUntil, playerId, timeDuration)
            : null;
}
