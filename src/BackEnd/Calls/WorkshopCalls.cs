using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using Server.Remote.Calls;

namespace QVX.BackEnd;

internal sealed class AnswerFetchUserWorkshop : IAnswer<PlayerRequest, FetchUserWorkshopCall, FetchUserWorkshopCallResult>
{
    public FetchUserWorkshopCallResult Answer(PlayerRequest request, FetchUserWorkshopCall call)
    {
        var workshop = new OwnWorkshop(request);
        return new(new Workshop(new UserWorkshopDetail(workshop.Terms.MaxUpgradeLevel), workshop.GetSlots(), []));
    }
}

internal sealed class AnswerFetchClubWorkshop : IAnswer<PlayerRequest, FetchClubWorkshopCall, FetchClubWorkshopCallResult>
{
    public FetchClubWorkshopCallResult Answer(PlayerRequest request, FetchClubWorkshopCall call)
    {
        if (!request.Core.Clubs.Read(clubs => clubs.Exists(call.ClubId))) return new(new Workshop(null, [], []));
        var workshop = new ClubWorkshop(request, call.ClubId!);
        return new(new Workshop(new UserWorkshopDetail(workshop.Terms.MaxUpgradeLevel), workshop.GetSlots(), workshop.GetPlaces()));
    }
}

internal sealed class AnswerStartCarUpgrade : IAnswer<PlayerRequest, StartCarUpgradeCall, StartCarUpgradeCallResult>
{
    public StartCarUpgradeCallResult Answer(PlayerRequest request, StartCarUpgradeCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Upgrade,
            (terms, modifiers) => new CarUpgradesState.InboxWorkshopCarUpgrade(
                null, null, call.CarObjectId, call.UpgradeId ?? "", terms.MaxUpgradeLevel, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.UpgradeInstallDuration, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class AnswerStartCarCustomize : IAnswer<PlayerRequest, StartCarCustomizeCall, StartCarCustomizeCallResult>
{
    public StartCarCustomizeCallResult Answer(PlayerRequest request, StartCarCustomizeCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Customization,
            (terms, modifiers) => new CustomizationState.InboxWorkshopCarCustomize(
                null, null, call.CarObjectId, call.Customization, terms.DefaultCustomizeTime, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.CustomizeInstallTime, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class AnswerStartCarMaintenance : IAnswer<PlayerRequest, StartCarMaintenanceCall, StartCarMaintenanceCallResult>
{
    public StartCarMaintenanceCallResult Answer(PlayerRequest request, StartCarMaintenanceCall call)
    {
        var (result, slots) = new WorkshopJobs(request).Start(call.CarObjectId, call.WorkshopType, WorkshopSlotType.Maintenance,
            (_, modifiers) => new CarDurabilityState.InboxWorkshopCarMaintenance(
                null, null, call.CarObjectId, call.MaintenanceType, modifiers.TimeModifier, modifiers.CostModifier),
            command => command.MaintenanceDuration, call.SeenCost);
        return new(result, slots);
    }
}

internal sealed class AnswerTimersSkip : IAnswer<PlayerRequest, TimersSkipCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, TimersSkipCall call)
    {
        new WorkshopJobs(request).Skip(call.CarObjectId);
        return new();
    }
}

internal sealed class AnswerInstallNftWorkshop : IAnswer<PlayerRequest, InstallNftWorkshopCall, InstallNftWorkshopCallResult>
{
    public InstallNftWorkshopCallResult Answer(PlayerRequest request, InstallNftWorkshopCall call)
    {
        var workshop = request.Record.Tokens.Find(token => token.Id == call.WorkshopId);
        if (workshop is null || request.Core.Setup.City.FindToken(workshop.Name)?.ItemClass != "Workshop" || new WorkshopJobs(request).Open(WorkshopType.ClubWorkshop) is not ClubWorkshop club)
            return new([], NftWorkshopInstallResult.Error);
        var result = request.Core.Clubs.GetInstalledTokens(request.PlayerId).Contains(workshop.Id) ? NftWorkshopInstallResult.Locked : club.Install(workshop);
        return new(club.GetPlaces(), result);
    }
}

internal sealed class AnswerEraseNftWorkshop : IAnswer<PlayerRequest, EraseNftWorkshopCall, EraseNftWorkshopCallResult>
{
    public EraseNftWorkshopCallResult Answer(PlayerRequest request, EraseNftWorkshopCall call)
    {
        if (new WorkshopJobs(request).Open(WorkshopType.ClubWorkshop) is not ClubWorkshop club) return new([], NftWorkshopEraseResult.Error);
        var isOwner = request.Core.Clubs.Read(clubs => clubs.FindMembership(request.PlayerId)?.Role == Cloud.Shared.Data.Club.ClubRole.Owner);
        var result = club.Erase(call.SlotHolderId, isOwner);
        return new(club.GetPlaces(), result);
    }
}
