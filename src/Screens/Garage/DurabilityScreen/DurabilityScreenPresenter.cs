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

    public void InitCar(string carObjectId, IWorkshopService workshopService) =>
        (_carObjectId, _workshop, Model.Car) = (carObjectId, workshopService, Services.User.GetUserCarByServerId(carObjectId));

    public override Task UpdateModel()
    {
        Model.Car = Services.User.GetUserCarByServerId(_carObjectId);
        if (Model.Car is not { State: { } car }) return Task.CompletedTask;
        var durability = car.DurabilityState;
        Model.DurabilityPercentage = durability.DurabilityPercentage;
        (Model.DurabilityUnits, Model.MaxDurabilityUnits) = (durability.DurabilityUnits, car.Balance.Durability);
        Model.Mileage = car.CarStatistics.Mileage;
        Model.MaintenanceType = durability.MaintenanceType;
        Model.MaintenanceEnd = Model.MaintenanceType == MaintenanceType.None ? default : Services.GetTime() + durability.RemainingMaintenanceTime;
        Model.CurrentMaintenanceDuration = durability.MaintenanceDuration;
        UpdateServices(car, Services.Balance);
        return Task.CompletedTask;
    }

    public void OnPaidRepair() => Repair(MaintenanceType.Paid).Forget();
    public void OnFreeRepair() => Repair(MaintenanceType.Free).Forget();
    public void OnSkipTimer() => SkipTimer().Forget();

    private void UpdateServices(CarState car, GameBalance balance)
    {
        var modifiers = _workshop is ClubWorkshopService club ? club.GetModifiers(WorkshopSlotType.Maintenance) : ClubWorkshopService.DefaultModifiers;
        Model.MaintenanceCost = MaintenanceHelper.GetMaintenanceCost(car, balance.GetMaintenanceForType(MaintenanceType.Paid)).Multiply(modifiers.CostModifier);
        (Model.PaidMaintenanceDuration, Model.FreeMaintenanceDuration) = (DurationOf(MaintenanceType.Paid), DurationOf(MaintenanceType.Free));
        Model.IsFreeServiceAvailable = _workshop.WorkshopType == WorkshopType.UserWorkshop;

        TimeSpan DurationOf(MaintenanceType type) => TimeSpanExtensions.Multiply(
            MaintenanceHelper.GetMaintenanceDuration(car.Balance, balance.GetMaintenanceForType(type), Model.DurabilityPercentage), modifiers.TimeModifier);
    }

    private Task Repair(MaintenanceType type) => CallWorkshop(async () =>
        JobRefusal.ReportIfRefused(await _workshop.StartMaintenance(_carObjectId, type), _carObjectId, "lbl_service_refused"));

    private Task SkipTimer() => CallWorkshop(async () =>
    {
        if (TimersSkipHelper.GetCarHeldSlot(_carObjectId) is { } slot) await TimerSkip.End(slot);
    });

    private async Task CallWorkshop(Func<Task> call)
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
            JobRefusal.ReportFailure(e, "lbl_service_refused");
        }
        finally
        {
            Model.IsWaiting = false;
            DurabilityScreen.Screen.StartRepaintAsync();
        }
    }
}
