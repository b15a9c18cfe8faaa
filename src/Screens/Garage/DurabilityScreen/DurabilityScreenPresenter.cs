using Q2X;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class DurabilityScreenPresenter : Presenter<DurabilityScreenModel>
{
    private string _carObjectId = "";
    private IWorkshopService _workshop = null!;

    public void InitCar(string carObjectId, IWorkshopService workshopService) => (_carObjectId, _workshop) = (carObjectId, workshopService);

    public override Task UpdateModel()
    {
        Model.Car = Services.Player.GetUserCarByServerId(_carObjectId);
        if (Model.Car is not { State: { } car }) return Task.CompletedTask;
        var durability = car.DurabilityState;
        Model.DurabilityPercentage = durability.DurabilityPercentage;
        (Model.DurabilityUnits, Model.MaxDurabilityUnits) = (durability.DurabilityUnits, car.Balance.Durability);
        Model.Mileage = car.CarStatistics.Mileage;
        Model.MaintenanceType = durability.MaintenanceType;
        Model.MaintenanceEnd = Model.MaintenanceType == MaintenanceType.None ? default : Services.GetTime() + durability.RemainingMaintenanceTime;
        Model.CurrentMaintenanceDuration = durability.MaintenanceDuration;
        UpdateOffers(car, Services.Player.Context!);
        return Task.CompletedTask;
    }

    public void OnPaidRepair() => Repair(MaintenanceType.Paid).Forget();
    public void OnFreeRepair() => Repair(MaintenanceType.Free).Forget();
    public void OnSkipTimer() => SkipTimer().Forget();

    private void UpdateOffers(CarState car, GameContext context)
    {
        var modifiers = _workshop is ClubWorkshopService club ? club.GetModifiers(WorkshopSlotType.Maintenance) : ClubWorkshopService.DefaultModifiers;
        var isNeeded = Model is { MaintenanceType: MaintenanceType.None, IsFullDurability: false };
        var paid = context.GameBalance.GetMaintenanceForType(MaintenanceType.Paid);
        var cost = MaintenanceHelper.GetMaintenanceCost(car, paid).Multiply(modifiers.CostModifier);
        Model.PaidOffer = Offer(paid, cost, isNeeded, context.Inventory.ContainsItemAmount(cost));

        var free = context.GameBalance.GetMaintenanceForType(MaintenanceType.Free);
        var isForCar = MaintenanceHelper.CheckClassRestriction(car, free) && _workshop.WorkshopType == WorkshopType.UserWorkshop;
        Model.FreeOffer = Offer(free, null, isNeeded && isForCar, MaintenanceHelper.CanStartMaintenance(context, car, free));

        ServiceOffer Offer(CarMaintenanceBalance service, ItemAmount? price, bool isShown, bool isAvailable)
        {
            var usual = MaintenanceHelper.GetMaintenanceDuration(car.Balance, service, Model.DurabilityPercentage);
            return new(Model.Percent, DurabilityScreenModel.ToPercent(service.RestoreToPercentage), TimeSpanExtensions.Multiply(usual, modifiers.TimeModifier), price, isShown, isAvailable);
        }
    }

    private Task Repair(MaintenanceType type) => Ask(async () =>
        JobRefusal.Tell(await _workshop.StartMaintenance(_carObjectId, type), _carObjectId, "lbl_service_refused"));

    private Task SkipTimer() => Ask(async () =>
    {
        if (TimersSkipHelper.GetCarHeldSlot(_carObjectId) is { } slot) await TimerSkip.End(slot);
    });

    private async Task Ask(Func<Task> call)
    {
        if (Model.IsWaiting) return;
        Model.IsWaiting = true;
        DurabilityScreen.Screen.StartRepaintAsync();
        try
        {
            await call();
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            InfoPopup.Open("lbl_service_refused");
        }
        finally
        {
            Model.IsWaiting = false;
            DurabilityScreen.Screen.StartRepaintAsync();
        }
    }
}
