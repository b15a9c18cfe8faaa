using System.Globalization;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// How hard the campaign is: the time of each opponent beside those of players in the first car of the class, with
/// none, half and all of its upgrades.
/// </summary>
public sealed class BalancingReport(GameBalance balance, CarDescriptions descriptions)
{
    private const int AllSteps = 8;

    // What players win with their tyres when a race begins with a burnout.
    private const float PlayersBurnout = 0.25f;

    private static readonly int[] Steps = [0, AllSteps / 2, AllSteps];

    public void Write(TextWriter output)
    {
        output.WriteLine("Cars: quarter mile, stock and with all upgrades; average and beginner, stock");
        foreach (var line in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order).AsParallel().AsOrdered().Select(CarLine))
            output.WriteLine(line);

        output.WriteLine();
        output.WriteLine("Campaign: opponent; beginner with no, half, all upgrades; average with the same. * wins");
        foreach (var line in balance.CampaignRaces.AsParallel().AsOrdered().Select(RaceLine)) output.WriteLine(line);
    }

    public float OpponentTime(CampaignRaceBalance race)
    {
        var opponent = race.Opponent;
        var upgrades = RaceCarUpgradeParams.Create(balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass), opponent);
        return TestDriver.Drive(descriptions[opponent.Car], upgrades, race.RaceTrack.Distance, burnout: race.HasBurnout ? opponent.Burnout : null);
    }

    /// <param name="steps">Installed upgrades of each kind.</param>
    public float PlayerTime(CampaignRaceBalance race, Skill skill, int steps)
    {
        var carClass = race.CampaignChapter.CampaignClass.AllowedCarClass;
        var car = balance.Cars.Where(car => car.CarClass == carClass).MinBy(car => car.Rarity.Order)!;
        return TestDriver.Drive(descriptions[car], Upgrades(car, steps), race.RaceTrack.Distance, skill, race.HasBurnout ? PlayersBurnout : null);
    }

    private string CarLine(CarBalance car)
    {
        var times = new[]
        {
            car.QuarterMileTime,
            TestDriver.Drive(descriptions[car], Upgrades(car, AllSteps), Distance.Distance14),
            TestDriver.Drive(descriptions[car], default, Distance.Distance14, Skill.Average),
            TestDriver.Drive(descriptions[car], default, Distance.Distance14, Skill.Beginner),
        };
        return $"{car.CarClass.Name} {car.Name,-18}{string.Concat(times.Select(Text))}";
    }

    private string RaceLine(CampaignRaceBalance race)
    {
        var opponent = OpponentTime(race);
        var times = from skill in new[] { Skill.Beginner, Skill.Average }
                    from steps in Steps
                    let time = PlayerTime(race, skill, steps)
                    select Text(time) + (time < opponent ? '*' : ' ');
        return $"{race.Name} {race.RaceTrack.Distance,-10}{Text(opponent)}  {string.Concat(times)}";
    }

    private static string Text(float seconds) => seconds.ToString("0.00", CultureInfo.InvariantCulture).PadLeft(7);

    /// <summary>The first steps of every kind.</summary>
    private static RaceCarUpgradeParams Upgrades(CarBalance car, int steps) => RaceCarUpgradeParams.Create(
        kind => car.Upgrades.Where(step => step.Base.Type == kind && step.Order <= steps).Sum(step => step.Value));
}
