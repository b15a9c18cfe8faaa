using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

public sealed partial class BalancingReport
{
    /// <summary>Enough good and bad days for a mean that holds.</summary>
    public const int Days = 20;

    /// <summary>The one that players begin the class with.</summary>
    public CarBalance FirstCar(CampaignRaceBalance race) =>
        balance.Cars.Where(car => car.CarClass == race.CampaignChapter.CampaignClass.AllowedCarClass).MinBy(car => car.Rarity.Order)!;

    /// <summary>What an average driver needs to be as fast as the opponent usually is, in all that upgrades give to the first car of the class.</summary>
    public float ShareNeeded(CampaignRaceBalance race)
    {
        var (stock, all) = (PlayerTime(race, Skill.Average, 0), PlayerTime(race, Skill.Average, AllSteps));
        return (stock - OpponentTime(race) - LostByDays(race, GetUpgrades(race.Opponent))) / (stock - all);
    }

    /// <summary>An average driver with a share of all that upgrades give.</summary>
    public float PlayerTime(CampaignRaceBalance race, float share)
    {
        var (stock, all) = (PlayerTime(race, Skill.Average, 0), PlayerTime(race, Skill.Average, AllSteps));
        return stock - share * (stock - all);
    }

    public float OpponentTime(CampaignRaceBalance race, RaceCarUpgradeParams upgrades, DriverAi? driver = null) => TestDriver.Drive(
        descriptions[race.Opponent.Car], upgrades, race.RaceTrack.Distance, burnout: race.HasBurnout ? race.Opponent.Burnout : null, driver: driver);

    /// <summary>What an opponent's bad days cost him on average.</summary>
    public float LostByDays(CampaignRaceBalance race, RaceCarUpgradeParams upgrades) =>
        Enumerable.Range(0, Days).Average(day => OpponentTime(race, upgrades, new VariedDriverAi((ulong)day))) - OpponentTime(race, upgrades);

    /// <summary>The same over the quarter mile, for all who drive the first cars of their classes.</summary>
    public float LostByDays() => Enumerable.Range(0, Days).Average(day => LostBy(default, () => new VariedDriverAi((ulong)day)));

    /// <summary>Seconds over the quarter mile that worse cars cost, on average of all classes.</summary>
    /// <param name="getDriver">A new one for each car: drivers remember when they meant to shift.</param>
    public float LostBy(RaceCarUpgradeParams upgrades, Func<DriverAi>? getDriver = null) => balance.Cars.Where(car => car.Rarity.Order == 1)
        .Average(car => TestDriver.Drive(descriptions[car], upgrades, Distance.Distance14, driver: getDriver?.Invoke()) - car.QuarterMileTime);

    public RaceCarUpgradeParams GetUpgrades(OpponentSettingsBalance opponent) =>
        RaceCarUpgradeParams.Create(balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass), opponent);
}
