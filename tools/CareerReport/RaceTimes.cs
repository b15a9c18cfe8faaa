using System.Collections.Concurrent;
using QVX.Cloud.Shared.Extensions;
using QVX.Content;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Careers;

/// <summary>Race times of cars. They are simulated on first use and shared by all careers.</summary>
internal sealed class RaceTimes(GameBalance balance, CarDescriptions cars)
{
    private readonly ConcurrentDictionary<object, Lazy<CarTimes>> _cars = [];
    private readonly ConcurrentDictionary<object, Lazy<float>> _runs = [];
    private readonly ConcurrentDictionary<CampaignRaceBalance, Lazy<float[]>> _rivals = [];
    private readonly BalancingReport _report = new(balance, cars);

    /// <param name="mistakes">As a share of a beginner's; 0 for an average driver.</param>
    public float GetPlayer(CarBalance car, float[] upgrades, Distance distance, bool hasBurnout, double mistakes)
    {
        var (average, beginner) = (Drive(Skill.Average), Drive(Skill.Beginner));
        return average + (float)mistakes * (beginner - average);

        float Drive(Skill skill) => Get((car.Name, distance, hasBurnout, skill), car,
            installed => TestDriver.Drive(cars[car], installed, distance, skill, hasBurnout ? BalancingReport.PlayersBurnout : null)).Get(upgrades);
    }

    /// <summary>Returns the seconds that an upgrade gains for an average driver over a quarter mile.</summary>
    public float GetGain(CarBalance car, CarUpgradeBalance step) => Get((car.Name, Distance.Distance14, false, Skill.Average), car,
        installed => TestDriver.Drive(cars[car], installed, Distance.Distance14, Skill.Average)).GetGain(car, step);

    /// <summary>Returns the times of a campaign rival, one for each daily form.</summary>
    public float[] GetRival(CampaignRaceBalance race) => _rivals.GetOrAdd(race, _ => new Lazy<float[]>(() => [.. Enumerable.Range(0, BalancingReport.Days)
        .Select(day => _report.OpponentTime(race, _report.GetUpgrades(race.Opponent), new VariedDriverAi((ulong)day)))])).Value;

    /// <summary>Returns a random time of a bot with as many upgrades as the player.</summary>
    /// <param name="luck">Where the car lies between the worst (0) and the best (1) that the difficulty allows.</param>
    /// <param name="hasDays">Whether the bot's form varies from day to day. Bots of race servers always drive alike.</param>
    public float DrawBot(CarBalance car, float[] upgrades, Distance distance, BotDifficultyBalance difficulty, double luck, bool hasDays, Random random)
    {
        // The effect of a handicap or a bad day is about the same for all cars of a class.
        var usual = balance.GetCarsByClass(car.CarClass).MinBy(other => other.Rarity.Order)!;
        var stock = Drive(null, null);
        var (worst, best) = (Drive(0, null), Drive(1, null));
        var lostByDay = hasDays ? Drive(null, random.Next(BalancingReport.Days)) - stock : 0;
        return Get((car.Name, distance), car, installed => TestDriver.Drive(cars[car], installed, distance)).Get(upgrades)
            + worst + (float)luck * (best - worst) - stock + lostByDay;

        float Drive(int? limit, int? day) => Get((usual.Name, distance, limit is null ? "" : difficulty.Name, limit, day), () => TestDriver.Drive(
            cars[usual], limit is null ? default : Handicap(difficulty, limit == 0), distance, driver: day is { } seed ? new VariedDriverAi((ulong)seed) : null));
    }

    private static RaceCarUpgradeParams Handicap(BotDifficultyBalance difficulty, bool isWorst) => new()
    {
        EngineUpgrade = isWorst ? difficulty.TorqueMin : difficulty.TorqueMax,
        WeightUpgrade = -(isWorst ? difficulty.WeightMin : difficulty.WeightMax),
        FrictionUpgrade = isWorst ? difficulty.GripMin : difficulty.GripMax,
        GearShiftTimeUpgrade = -(isWorst ? difficulty.GearShiftMin : difficulty.GearShiftMax),
    };

    private CarTimes Get(object key, CarBalance car, Func<RaceCarUpgradeParams, float> drive) => _cars.GetOrAdd(key, _ => new Lazy<CarTimes>(() => new CarTimes(car, drive))).Value;
    private float Get(object key, Func<float> drive) => _runs.GetOrAdd(key, _ => new Lazy<float>(drive)).Value;
}
