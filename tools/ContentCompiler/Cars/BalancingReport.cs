using System.Globalization;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// How hard the campaign is: the time of each opponent beside those of players in the first car of the class, with
/// none, half and all of its upgrades.
/// </summary>
public static class BalancingReport
{
    private static readonly int[] Steps = [0, 4, 8];

    // What players win with their tyres when a race begins with a burnout.
    private const float PlayersBurnout = 0.25f;

    public static void Write(TextWriter output, GameBalance balance, CarDescriptions descriptions)
    {
        output.WriteLine("Cars: quarter mile, stock and with all upgrades; average and beginner, stock");
        foreach (var line in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order).AsParallel().AsOrdered().Select(car => CarLine(car, descriptions)))
            output.WriteLine(line);

        output.WriteLine();
        output.WriteLine("Campaign: opponent; beginner with no, half, all upgrades; average with the same. * wins");
        foreach (var line in balance.CampaignRaces.AsParallel().AsOrdered().Select(race => RaceLine(race, balance, descriptions)))
            output.WriteLine(line);
    }

    private static string CarLine(CarBalance car, CarDescriptions descriptions)
    {
        const Distance quarter = Distance.Distance14;
        return string.Create(CultureInfo.InvariantCulture,
            $"{car.CarClass.Name} {car.Name,-18} {car.QuarterMileTime,6:0.00} {TestDriver.Drive(descriptions[car], Upgrades(car, 8), quarter),6:0.00}   {TestDriver.Drive(descriptions[car], default, quarter, Skill.Average),6:0.00} {TestDriver.Drive(descriptions[car], default, quarter, Skill.Beginner),6:0.00}");
    }

    private static string RaceLine(CampaignRaceBalance race, GameBalance balance, CarDescriptions descriptions)
    {
        var carClass = race.CampaignChapter.CampaignClass.AllowedCarClass;
        var car = balance.Cars.Where(car => car.CarClass == carClass).MinBy(car => car.Rarity.Order)!;
        var distance = race.RaceTrack.Distance;
        var opponent = TestDriver.Drive(descriptions[race.Opponent.Car], Upgrades(race.Opponent), distance, burnout: race.HasBurnout ? race.Opponent.Burnout : null);

        var times = from skill in new[] { Skill.Beginner, Skill.Average }
                    from steps in Steps
                    let time = TestDriver.Drive(descriptions[car], Upgrades(car, steps), distance, skill, race.HasBurnout ? PlayersBurnout : null)
                    select time.ToString("0.00", CultureInfo.InvariantCulture).PadLeft(7) + (time < opponent ? '*' : ' ');
        return string.Create(CultureInfo.InvariantCulture, $"{race.Name} {distance,-10} {opponent,6:0.00}  {string.Concat(times)}");
    }

    /// <summary>The first steps of every kind.</summary>
    private static RaceCarUpgradeParams Upgrades(CarBalance car, int steps)
    {
        var nitro = Sum(UpgradeType.Q2Z);
        return RaceCarUpgradeParams.DefaultNitro with
        {
            EngineUpgrade = Sum(UpgradeType.Engine),
            WeightUpgrade = Sum(UpgradeType.Weight),
            FrictionUpgrade = Sum(UpgradeType.Tires),
            GearShiftTimeUpgrade = Sum(UpgradeType.DriveTrain),
            NitroTorque = nitro,
            NitroAttempts = nitro > 0 ? 1 : 0,
        };

        float Sum(UpgradeType kind) => car.Upgrades.Where(step => step.Base.Type == kind && step.Order <= steps).Sum(step => step.Value);
    }

    private static RaceCarUpgradeParams Upgrades(OpponentSettingsBalance opponent) => RaceCarUpgradeParams.DefaultNitro with
    {
        EngineUpgrade = opponent.Torque,
        WeightUpgrade = opponent.Weight,
        FrictionUpgrade = opponent.Grip,
        GearShiftTimeUpgrade = opponent.ShiftTime,
        NitroTorque = opponent.Nitro,
        NitroAttempts = opponent.Nitro > 0 ? 1 : 0,
        Burnout = opponent.Burnout,
    };
}
