using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Workshop;

/// <summary>A slot in a club's workshop for a member's workshop token, which makes the club's jobs faster and cheaper.</summary>
/// <param name="holderId">The id of the installed token; empty if there is none.</param>
/// <param name="installerId">The member who installed it.</param>
/// <param name="itemId">The id of the token's metadata.</param>
/// <param name="activeSince">In the future while the token is being removed.</param>
/// <param name="activeUntil">In the future while it is being installed.</param>
[Record]
public sealed class NftWorkshopSlot(
    string? slotId, string? holderId, string? installerId, string? itemId, DateTime activeSince, DateTime activeUntil, DateTime installTime)
    : IEquatable<NftWorkshopSlot>
{
    public string? SlotId { get; } = slotId;
    public string? HolderId { get; } = holderId;
    public string? InstallerId { get; } = installerId;
    public string? ItemId { get; } = itemId;
    public DateTime ActiveSince { get; } = activeSince;
    public DateTime ActiveUntil { get; } = activeUntil;
    public DateTime InstallTime { get; } = installTime;

    public bool IsEmpty => string.IsNullOrEmpty(HolderId) && string.IsNullOrEmpty(ItemId);
    public bool IsUnInstalling(DateTime now) => !string.IsNullOrEmpty(HolderId) && ActiveSince > now;
    public bool IsInstalling(DateTime now) => !string.IsNullOrEmpty(HolderId) && ActiveUntil > now;
    public bool IsReady(DateTime now) => !IsEmpty && ActiveSince < now && ActiveUntil < now;

    public bool Equals(NftWorkshopSlot? other) => other is not null && SlotId == other.SlotId;
    public override bool Equals(object? obj) => Equals(obj as NftWorkshopSlot);
    public override int GetHashCode() => SlotId?.GetHashCode(StringComparison.Ordinal) ?? 0;
    public override string ToString() => JsonConvert.SerializeObject(this);
}

[Record]
public enum NftWorkshopInstallResult
{
    Installed = 0,
    SlotsOccupied = 1,
    Locked = 2,
    Error = 3,
}

[Record]
public enum NftWorkshopEraseResult
{
    Erased = 0,
    Error = 1,
}

/// <summary>Makes the back end finish the installation of a token. Does not change the player's state.</summary>
public sealed class AdminSkipNfWorkshopInstallTimerCommand(string? slotId, string? sender) : AdminCommand(sender)
{
    [JsonProperty] public string? SlotId { get; set; } = slotId;

    protected override void Execute() { }
}
