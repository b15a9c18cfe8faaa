using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Workshop;
using QVX.Cloud.Shared.Workshop.Call;
using Server.Remote.Calls;

namespace QVX;

/// <summary>The player's own workshop and that of the club. Jobs are real: the rules charge their price and set their duration.</summary>
internal sealed class DemoWorkshops(DemoPlayer player)
{
    private const string Sender = "demo";

    public Workshop Own { get; } = Build(WorkshopType.UserWorkshop, upgrades: 2, repairs: 2, looks: 1, tokens: []);

    public Workshop Club { get; } = Build(WorkshopType.ClubWorkshop, upgrades: 3, repairs: 2, looks: 2,
    [
        new("nft-1", "demo-token-bay", "demo-0", "bay_1", DateTime.UnixEpoch, DateTime.UnixEpoch, DemoPlayer.Begin.AddDays(-30)),
        new("nft-2", "demo-token-shed", "demo-2", "shed_1", DateTime.UnixEpoch, DateTime.UnixEpoch, DemoPlayer.Begin.AddDays(-3)),
        new("nft-3", "", "", "", DateTime.UnixEpoch, DateTime.UnixEpoch, DateTime.UnixEpoch),
    ]);

    public StartCarUpgradeCallResult Start(StartCarUpgradeCall call)
    {
        var job = new CarUpgradesState.InboxWorkshopCarUpgrade(null, Sender, call.CarObjectId, call.UpgradeId!, int.MaxValue, 1, 1);
        return new(Place(call.WorkshopType, WorkshopSlotType.Upgrade, job, () => job.UpgradeInstallDuration), Of(call.WorkshopType).CarSlots);
    }

    public StartCarCustomizeCallResult Start(StartCarCustomizeCall call)
    {
        var time = player.Game.GameBalance.PersonalWorkshop.DefaultCustomizeTime;
        var job = new CustomizationState.InboxWorkshopCarCustomize(null, Sender, call.CarObjectId, call.Customization, time, 1, 1);
        return new(Place(call.WorkshopType, WorkshopSlotType.Customization, job, () => job.CustomizeInstallTime), Of(call.WorkshopType).CarSlots);
    }

    public StartCarMaintenanceCallResult Start(StartCarMaintenanceCall call)
    {
        var job = new CarDurabilityState.InboxWorkshopCarMaintenance(null, Sender, call.CarObjectId, call.MaintenanceType, 1, 1);
        return new(Place(call.WorkshopType, WorkshopSlotType.Maintenance, job, () => job.MaintenanceDuration), Of(call.WorkshopType).CarSlots);
    }

    public EmptyCallResult Skip(TimersSkipCall call)
    {
        var slot = Of(call.WorkshopType).CarSlots.Find(slot => slot.SlotId == call.SlotId)!;
        var skip = new InboxTimerSkip(null, Sender, call.CarObjectId, player.Now, slot.HoldUntil, call.TimerType, false);
        player.Execute(skip).GetAwaiter().GetResult();
        slot.UpdateHoldUntil(player.Now);
        return new();
    }

    private Workshop Of(WorkshopType type) => type == WorkshopType.ClubWorkshop ? Club : Own;

    private WorkshopSlotPlaceResult Place(WorkshopType type, WorkshopSlotType slotType, InboxCarCommand job, Func<TimeSpan> getDuration)
    {
        var slots = Of(type).CarSlots;
        if (Own.IsHoldInSlots(job.CarObjectId, player.Now) || Club.IsHoldInSlots(job.CarObjectId, player.Now)) return WorkshopSlotPlaceResult.AlreadyHeld;
        var free = slots.FindIndex(slot => slot.SlotType == slotType && !slot.IsHold(player.Now));
        if (free < 0) return WorkshopSlotPlaceResult.SlotsOccupied;
        if (!player.Execute(job).IsCompletedSuccessfully) return WorkshopSlotPlaceResult.Error;
        slots[free] = new(slots[free].SlotId, slotType, type, job.CarObjectId, 0, player.Game.PlayerId, player.Now + getDuration(), null);
        return WorkshopSlotPlaceResult.Placed;
    }

    private static Workshop Build(WorkshopType type, int upgrades, int repairs, int looks, List<NftWorkshopSlot> tokens) => new(
        new(8), [.. Slots(type, WorkshopSlotType.Upgrade, upgrades), .. Slots(type, WorkshopSlotType.Maintenance, repairs), .. Slots(type, WorkshopSlotType.Customization, looks)], tokens);

    private static IEnumerable<WorkshopSlot> Slots(WorkshopType type, WorkshopSlotType slotType, int count) =>
        Enumerable.Range(1, count).Select(number => new WorkshopSlot($"{slotType}-{number}", slotType, type, "", 0, "", DateTime.UnixEpoch, null));
}
