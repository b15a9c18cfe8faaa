using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

public sealed partial class BalancingReport
{
    /// <summary>Enough days with varying form for a stable mean.</summary>
    public const int Days = 20;

    /// <summary>Returns the car in which players begin the race's class.</summary>
    public CarBalance FirstCar(CampaignRaceBalance race) =>
        balance.Cars.Where(car => car.CarClass == race.CampaignChapter.CampaignClass.AllowedCarClass).MinBy(car => car.Rarity.Order)!;

    /// <summary>Returns the share of all upgrades that an average driver needs in the first car of the class to match the opponent's usual time.</summary>
    public float ShareNeeded(CampaignRaceBalance race)
    {
        var (stock, all) = (PlayerTime(race, Skill.Average, 0), PlayerTime(race, Skill.Average, AllSteps));
        return (stock - OpponentTime(race) - LostByDays(race, GetUpgrades(race.Opponent))) / (stock - all);
    }

    /// <summary>Returns the time of an average driver with a share of all upgrades.</summary>
    public float PlayerTime(CampaignRaceBalance race, float share)
    {
        var (stock, all) = (PlayerTime(race, Skill.Average, 0), PlayerTime(race, Skill.Average, AllSteps));
        return stock - share * (stock - all);
    }

    public float OpponentTime(CampaignRaceBalance race, RaceCarUpgradeParams upgrades, DriverAi? driver = null) => TestDriver.Drive(
        descriptions[race.Opponent.Car], upgrades, race.RaceTrack.Distance, burnout: race.HasBurnout ? race.Opponent.Burnout : null, driver: driver);

    /// <summary>Returns the seconds that varying form costs an opponent on average.</summary>
    public float LostByDays(CampaignRaceBalance race, RaceCarUpgradeParams upgrades) =>
        Enumerable.Range(0, Days).Average(day => OpponentTime(race, upgrades, new VariedDriverAi((ulong)day))) - OpponentTime(race, upgrades);

    /// <summary>Returns the same over a quarter mile, averaged over the first cars of all classes.</summary>
    public float LostByDays() => Enumerable.Range(0, Days).Average(day => LostBy(default, () => new VariedDriverAi((ulong)day)));

    /// <summary>Returns the seconds that worse cars lose over a quarter mile, on average of all classes.</summary>
    /// <param name="getDriver">Creates a driver for each car, as drivers remember when they intended to shift.</param>
    public float LostBy(RaceCarUpgradeParams upgrades, Func<DriverAi>? getDriver = null) => balance.Cars.Where(car => car.Rarity.Order == 1)
        .Average(car => TestDriver.Drive(descriptions[car], upgrades, Distance.Distance14, driver: getDriver?.Invoke()) - car.QuarterMileTime);

    public RaceCarUpgradeParams GetUpgrades(OpponentSettingsBalance opponent) =>
        RaceCarUpgradeParams.Create(balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass), opponent);
}
