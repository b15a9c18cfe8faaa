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
    /// <summary>Ids of the cars for which a call to the workshop is pending.</summary>
    private readonly HashSet<string> _waiting = [];

    private string _carObjectId = "";
    private IWorkshopService _workshop = null!;

    public void InitCar(string carObjectId, IWorkshopService workshopService) =>
        (_carObjectId, _workshop, Model.Car) = (carObjectId, workshopService, Services.User.GetUserCarByServerId(carObjectId));

    public override Task UpdateModel()
    {
        Model.Car = Services.User.GetUserCarByServerId(_carObjectId);
        if (Model.Car is not { State: { } car }) return Task.CompletedTask;
        Model.IsWaiting = _waiting.Contains(_carObjectId);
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

    private Task Repair(MaintenanceType type) => CallWorkshop(async car =>
        JobRefusal.ReportIfRefused(await _workshop.StartMaintenance(car, type), car, "lbl_service_refused"));

    private Task SkipTimer() => CallWorkshop(static async car =>
    {
        if (TimersSkipHelper.GetCarHeldSlot(car) is { } slot) await TimerSkip.End(slot);
    });

    /// <param name="call">Gets the id of the car: by the time of the answer, the screen may show another one.</param>
    private async Task CallWorkshop(Func<string, Task> call)
    {
        var car = _carObjectId;
        if (!_waiting.Add(car)) return;
        DurabilityScreen.Screen.StartRepaintAsync();
        try
        {
            await call(car);
        }
        catch (Exception e)
        {
            JobRefusal.ReportFailure(e, "lbl_service_refused");
        }
        finally
        {
            _waiting.Remove(car);
            DurabilityScreen.Screen.StartRepaintAsync();
        }
    }
}
