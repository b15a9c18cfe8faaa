using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Chooses the AI driver whom a player races next, and prepares the driver's car.</summary>
internal sealed class Opponents(BackEndCore core)
{
    /// <summary>How far a generated car may be from the driver's skill, as a share of the whole range.</summary>
    private const double Tolerance = .15;

    private readonly GameBalance _balance = core.Setup.Balance.Get<GameBalance>();

    public static int GetRating(Driver driver) => (int)(1200 * driver.Skill);

    /// <summary>Returns a driver of the same class and about the same rating, but not one of the latest rivals.</summary>
    public Driver? FindNext(string matchId, string carClass, int rating, IReadOnlyCollection<string> lastRivals)
    {
        var drivers = core.Setup.City.Drivers.Where(driver => driver.CarClass == carClass).ToArray();
        return drivers.Where(driver => !lastRivals.Contains(driver.Name)).DefaultIfEmpty(drivers.FirstOrDefault())
            .MinBy(driver => driver is null ? 0 : Math.Abs(1200 * driver.Skill - rating + 300 * (HashRandom.Of(matchId, driver.Name) - .5)));
    }

    /// <summary>Creates the driver's car, with as many upgrades as the player's. Its quality matches the driver's skill.</summary>
    public (CarStateObject Car, DuelSeat Seat) Prepare(string matchId, Driver driver, CarState playersCar)
    {
        var balance = core.Setup.Balance.Get<CarBalance>(driver.Car);
        var state = new CarState(balance.Id, false, "");
        Install(state.UpgradesState, Enum.GetValues<UpgradeType>().SelectMany(type =>
            balance.Upgrades.Where(upgrade => upgrade.Base.Type == type).Order(playersCar.UpgradesState).Take(playersCar.UpgradesState.CountInstalled(type, includePending: false))));

        var car = StateObject.CreateObject<CarStateObject>($"{driver.Name}.{driver.Car}.{matchId}", driver.Name, state);
        var seed = FindSeed(matchId, driver.Skill);
        var upgrades = new CarUpgradesRandomizer(balance, seed).Randomize(playersCar.UpgradesState, _balance.GetBotDifficulty(RaceMode.PvP));
        return (car, new DuelSeat(driver.Name, car.Id, balance.AssetName, upgrades, IsDriver: true, seed));
    }

    /// <summary>Finds a seed that generates a car to match the skill. The car itself cannot be chosen, since clients generate it from the seed.</summary>
    private static ulong FindSeed(string matchId, double skill)
    {
        const int Draws = 5;
        var (best, distance) = (1ul, double.MaxValue);
        for (var attempt = 0; attempt < 2000 && distance > Tolerance; attempt++)
        {
            var seed = 1 + (ulong)(HashRandom.Of(matchId, attempt) * long.MaxValue);
            var draws = new Rand(seed, 0);
            var farthest = Enumerable.Range(0, Draws).Max(_ => Math.Abs(draws.NextFloat() - skill));
            if (farthest < distance) (best, distance) = (seed, farthest);
        }
        return best;
    }

    private static void Install(CarUpgradesState upgrades, IEnumerable<CarUpgradeBalance> steps) =>
        JsonConvert.PopulateObject(JsonConvert.SerializeObject(new { _installedUpgrades = steps.Select(step => step.Name) }), upgrades);
}
