using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using Server.Remote.Calls;

namespace QVX.BackEnd;

internal sealed class FetchUserWorkshopHandler : ICallHandler<PlayerRequest, FetchUserWorkshopCall, FetchUserWorkshopCallResult>
{
    public FetchUserWorkshopCallResult Handle(PlayerRequest request, FetchUserWorkshopCall call)
    {
        var workshop = new OwnWorkshop(request);
        return new(new Workshop(new UserWorkshopDetail(workshop.Terms.MaxUpgradeLevel), workshop.GetSlots(), []));
    }
}

internal sealed class FetchClubWorkshopHandler : ICallHandler<PlayerRequest, FetchClubWorkshopCall, FetchClubWorkshopCallResult>
{
    public FetchClubWorkshopCallResult Handle(PlayerRequest request, FetchClubWorkshopCall call)
    {
        if (!request.Core.Clubs.Read(clubs => clubs.Exists(call.ClubId))) return new(new Workshop(null, [], []));
        var workshop = new ClubWorkshop(request, call.ClubId!);
        return new(new Workshop(new UserWorkshopDetail(workshop.Terms.MaxUpgradeLevel), workshop.GetSlots(), workshop.GetPlaces()));
    }
}

internal sealed class StartCarUpgradeHandler : ICallHandler<PlayerRequest, StartCarUpgradeCall, StartCarUpgradeCallResult>
{
    public StartCarUpgradeCallResult Handle(PlayerRequest request, StartCarUpgradeCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Upgrade,
            (terms, modifiers) => new CarUpgradesState.InboxWorkshopCarUpgrade(
                null, null, call.CarObjectId, call.UpgradeId ?? "", terms.MaxUpgradeLevel, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.UpgradeInstallDuration, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class StartCarCustomizeHandler : ICallHandler<PlayerRequest, StartCarCustomizeCall, StartCarCustomizeCallResult>
{
    public StartCarCustomizeCallResult Handle(PlayerRequest request, StartCarCustomizeCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Customization,
            (terms, modifiers) => new CustomizationState.InboxWorkshopCarCustomize(
                null, null, call.CarObjectId, call.Customization, terms.DefaultCustomizeTime, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.CustomizeInstallTime, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class StartCarMaintenanceHandler : ICallHandler<PlayerRequest, StartCarMaintenanceCall, StartCarMaintenanceCallResult>
{
    public StartCarMaintenanceCallResult Handle(PlayerRequest request, StartCarMaintenanceCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Maintenance,
            (_, modifiers) => new CarDurabilityState.InboxWorkshopCarMaintenance(
                null, null, call.CarObjectId, call.MaintenanceType, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.MaintenanceDuration, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class TimersSkipHandler : ICallHandler<PlayerRequest, TimersSkipCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, TimersSkipCall call)
    {
        new WorkshopJobs(request).Skip(call.CarObjectId, call.HoldUntil);
        return new();
    }
}

internal sealed class InstallNftWorkshopHandler : ICallHandler<PlayerRequest, InstallNftWorkshopCall, InstallNftWorkshopCallResult>
{
    public InstallNftWorkshopCallResult Handle(PlayerRequest request, InstallNftWorkshopCall call)
    {
        var workshop = request.Record.Tokens.Find(token => token.Id == call.WorkshopId);
        if (workshop is null || request.Core.Setup.City.FindToken(workshop.Name)?.ItemClass != "Workshop" || new WorkshopJobs(request).Open(WorkshopType.ClubWorkshop) is not ClubWorkshop club
            || !request.Core.Clubs.IsOwner(request.PlayerId))
            return new([], NftWorkshopInstallResult.Error);
        var result = request.Core.Clubs.GetInstalledTokens(request.PlayerId).Contains(workshop.Id) ? NftWorkshopInstallResult.Locked : club.Install(workshop);
        return new(club.GetPlaces(), result);
    }
}

internal sealed class EraseNftWorkshopHandler : ICallHandler<PlayerRequest, EraseNftWorkshopCall, EraseNftWorkshopCallResult>
{
    public EraseNftWorkshopCallResult Handle(PlayerRequest request, EraseNftWorkshopCall call)
    {
        if (new WorkshopJobs(request).Open(WorkshopType.ClubWorkshop) is not ClubWorkshop club) return new([], NftWorkshopEraseResult.Error);
        var result = club.Erase(call.SlotHolderId, request.Core.Clubs.IsOwner(request.PlayerId));
        return new(club.GetPlaces(), result);
    }
}
