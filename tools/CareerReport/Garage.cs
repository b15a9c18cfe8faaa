using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Server.Data.Orvane;

namespace QVX.Careers;

/// <summary>What a player does between races.</summary>
internal sealed class Garage(PlayerRequest request, RaceTimes times, CareerStatistics diary)
{
    private const double WornOut = .3;

    /// <summary>A player with gems pays to skip longer waits.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    /// <summary>Returns the player's first car of a class, or null.</summary>
    public CarStateObject? FindCar(CarClassBalance carClass) => request.Game.Cars.Find(car => car.State.Balance.CarClass == carClass);

    public void ClaimMissions()
    {
        var (record, missions) = (request.Record, request.Game.PlayerState.MissionsState);
        foreach (var own in missions.Missions.Where(own => !own.Claimed && own.IsValid(request.Now)).ToArray())
        {
            var mission = request.Balance.Missions.First(mission => mission.Name == own.MissionName);
            var done = record.Counters.GetValueOrDefault(mission.TriggerType) - record.MissionStarts.GetValueOrDefault(mission.Name);
            if (done < mission.TargetAmount) continue;
            request.Run(new UpdateMissionProgressCommand(mission.Name, mission.TargetAmount));
            request.Run(new ClaimMissionRewardCommand(mission.Name));
            if (mission.MissionType == MissionType.Regular) diary.RecordProgress();
            else if (mission.TriggerType != MissionTriggerType.LaunchGame) diary.NoteMissionOfTheDay();
        }

        var points = request.Game.Inventory.GetAmount(request.Balance.ItemMapping.DailyActivityCurrencyItem);
        foreach (var step in request.Balance.DailyMissionsRewards)
            if (points >= step.CurrencyRequired && !missions.ClaimedDailyRewards.Contains(step.Name))
                request.Run(new ClaimDailyRewardCommand(step.Name));
    }

    /// <summary>Buys the cheapest car of a class if the player can afford it.</summary>
    public void BuyCar(CarClassBalance carClass)
    {
        var offer = new Shops(request).Find(Shops.CarDealer)!.Where(offer => offer.Car!.CarClass == carClass).MinBy(offer => offer.Price.Amount)!;
        if (request.Game.Inventory.ContainsItemAmount(offer.Price)) BuyCar(offer);
    }

    public void BuyCar(OfferOnSale offer)
    {
        var order = new OrvaneShopOrder { ShopName = Shops.CarDealer };
        order.PlaceItemOrder(offer.EntityId, 1);
        new Orders(request).Fill(order);
        request.Run(new PlayerSelectCarCommand(request.Game.Cars[^1].Id));
        diary.RecordProgress();
    }

    /// <summary>Buys paint or rims, for as much as a race earns.</summary>
    public void BuyLook(decimal price)
    {
        if (request.Run(new InboxAdjustCurrencyCommand(null, new ItemAmount(request.Balance.ItemMapping.SoftCurrencyItem, -price), null)) is not null) diary.NoteLook();
    }

    /// <summary>Repairs the car or, if that is not needed, installs the upgrade that is best value for money.</summary>
    /// <param name="isSaving">Whether the player buys no upgrades.</param>
    /// <param name="isChoosy">Whether the player waits for the best upgrade until it is affordable.</param>
    /// <returns>How long that takes; null when there is nothing to do or not enough money.</returns>
    public TimeSpan? Work(CarStateObject car, bool isSaving = false, bool isChoosy = false)
    {
        if (car.State.DurabilityState.DurabilityPercentage < WornOut)
            return Finish(car, Repair(car, MaintenanceType.Paid) ?? Repair(car, MaintenanceType.Free));

        if (isSaving) return null;
        var next = car.State.AllAvailableToInstallUpgrades.Where(upgrade => isChoosy || CanPay(upgrade))
            .MaxBy(upgrade => times.GetGain(car.State.Balance, upgrade) / (float)upgrade.InstallCost.TotalAmount);
        if (next is null || !CanPay(next)) return null;
        var time = Start(car, WorkshopSlotType.Upgrade, (terms, modifiers) => new CarUpgradesState.InboxWorkshopCarUpgrade(
            null, null, car.Id, next.Name, terms.MaxUpgradeLevel, modifiers.TimeModifier, modifiers.CostModifier), command => command.UpgradeInstallDuration);
        if (time is not null) diary.RecordProgress();
        return Finish(car, time);

        bool CanPay(CarUpgradeBalance upgrade) => request.Game.Inventory.ContainsItemsArray(upgrade.InstallCost);
    }

    private TimeSpan? Repair(CarStateObject car, MaintenanceType type) => Start(car, WorkshopSlotType.Maintenance, (_, modifiers) =>
        new CarDurabilityState.InboxWorkshopCarMaintenance(null, null, car.Id, type, modifiers.TimeModifier, modifiers.CostModifier), command => command.MaintenanceDuration);

    private TimeSpan? Start<TCommand>(CarStateObject car, WorkshopSlotType kind, Func<WorkshopTerms, Modifiers, TCommand> create, Func<TCommand, TimeSpan> getDuration)
        where TCommand : InboxCarCommand
    {
        TimeSpan? duration = null;
        var (result, _) = new WorkshopJobs(request).Start(car.Id, WorkshopType.UserWorkshop, kind, create, command => (duration = getDuration(command)).Value);
        return result == WorkshopSlotPlaceResult.Placed ? duration : null;
    }

    private TimeSpan? Finish(CarStateObject car, TimeSpan? time)
    {
        if (time is null || time <= Patience) return time;
        var gems = request.Game.Inventory.GetAmount(request.Balance.ItemMapping.HardCurrencyItem);
        if (gems < (decimal)Math.Ceiling(time.Value.TotalMinutes)) return time;
        new WorkshopJobs(request).Skip(car.Id);
        return TimeSpan.Zero;
    }
}
