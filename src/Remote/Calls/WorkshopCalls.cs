using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Workshop.Call
{
    [Record]
    public sealed record FetchClubWorkshopCall(string? ClubId) : ICall<FetchClubWorkshopCallResult>;

    [Record]
    public sealed record FetchClubWorkshopCallResult(Workshop? Workshop);

    [Record]
    public sealed record FetchUserWorkshopCall : ICall<FetchUserWorkshopCallResult>;

    [Record]
    public sealed record FetchUserWorkshopCallResult(Workshop? Workshop);

    /// <param name="SeenCost">The factor on the usual price that the player was shown: a job that costs more by now does not begin.</param>
    [Record]
    public sealed record StartCarUpgradeCall(string? CarObjectId, string? UpgradeId, WorkshopType WorkshopType, float? SeenCost = null)
        : ICall<StartCarUpgradeCallResult>, INonIdempotentCall;

    [Record]
    public sealed record StartCarUpgradeCallResult(WorkshopSlotPlaceResult PlaceResult, IReadOnlyCollection<WorkshopSlot> Slots)
        : IWorkshopPlaceResultCall;

    /// <inheritdoc cref="StartCarUpgradeCall"/>
    [Record]
    public sealed record StartCarCustomizeCall(string? CarObjectId, Customize Customization, WorkshopType WorkshopType, float? SeenCost = null)
        : ICall<StartCarCustomizeCallResult>, INonIdempotentCall;

    [Record]
    public sealed record StartCarCustomizeCallResult(WorkshopSlotPlaceResult PlaceResult, IReadOnlyCollection<WorkshopSlot> Slots)
        : IWorkshopPlaceResultCall;

    /// <inheritdoc cref="StartCarUpgradeCall"/>
    [Record]
    public sealed record StartCarMaintenanceCall(string? CarObjectId, MaintenanceType MaintenanceType, WorkshopType WorkshopType, float? SeenCost = null)
        : ICall<StartCarMaintenanceCallResult>, INonIdempotentCall;

    [Record]
    public sealed record StartCarMaintenanceCallResult(WorkshopSlotPlaceResult PlaceResult, IReadOnlyCollection<WorkshopSlot> Slots)
        : IWorkshopPlaceResultCall;
}

namespace QVX.Cloud.Shared.Calls.Orvane
{
    /// <summary>Puts a workshop token into the club's workshop.</summary>
    /// <param name="WorkshopId">The owned instance.</param>
    /// <param name="ItemId">The kind of token, by which its metadata is found.</param>
    [Record]
    public sealed record InstallNftWorkshopCall(string? WorkshopId, string? ItemId) : ICall<InstallNftWorkshopCallResult>, INonIdempotentCall;

    [Record]
    public sealed record InstallNftWorkshopCallResult(IReadOnlyCollection<NftWorkshopSlot> Slots, NftWorkshopInstallResult InstallResult);

    /// <summary>Takes a workshop token out of the club's workshop.</summary>
    /// <param name="SlotHolderId">The owned instance.</param>
    [Record]
    public sealed record EraseNftWorkshopCall(string? SlotHolderId, string? WorkshopOwnerId) : ICall<EraseNftWorkshopCallResult>, INonIdempotentCall;

    [Record]
    public sealed record EraseNftWorkshopCallResult(IReadOnlyCollection<NftWorkshopSlot> Slots, NftWorkshopEraseResult InstallResult);
}

namespace Server.Remote.Calls
{
    /// <summary>Ends a job at once, for a price.</summary>
    /// <param name="HoldUntil">When the job would end, as the client knows it.</param>
    /// <param name="Duration">Seconds.</param>
    [Record]
    public sealed record TimersSkipCall(
        string? CarObjectId, DebugTimerType TimerType, WorkshopType WorkshopType, string? SlotId, DateTime HoldUntil, float Duration)
        : ICall<EmptyCallResult>, INonIdempotentCall;
}
