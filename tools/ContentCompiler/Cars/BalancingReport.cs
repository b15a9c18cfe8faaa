using System.Globalization;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// Reports how fast the cars are, and whether following the green range of the rev counter is the fastest way to drive them. For the
/// campaign's difficulty, it compares each opponent's time with those of players in the first car of the class, with none, half and all
/// of its upgrades.
/// </summary>
public sealed partial class BalancingReport(GameBalance balance, CarDescriptions descriptions)
{
    /// <summary>
    /// Seconds that a car may lose when driven in the green range. If it loses more, its description has to be corrected: players would
    /// learn to ignore the rev counter.
    /// </summary>
    public const float GreenMargin = 0.03f;

    /// <summary>Range of seconds that a bad launch must cost a beginner: less would go unnoticed, more would decide the race at its start.</summary>
    public const float LeastForALaunch = .1f, MostForALaunch = .5f;

    /// <summary>Range of seconds that nitro must gain: noticeable in every car, but not enough to win a race.</summary>
    public const float LeastForTheBottle = .15f, MostForTheBottle = .5f;

    private const int AllSteps = 8;

    /// <summary>The grip that players gain from a burnout before the race.</summary>
    public const float PlayersBurnout = 0.2f;

    // Alternatives to the green range, in rpm below its centre.
    private const int LaunchStep = 250;
    private const int LaunchSteps = 10;
    private static readonly float[] OtherShifts = [-400, -200, 200, 400];

    private static readonly int[] Steps = [0, AllSteps / 2, AllSteps];

    public void Write(TextWriter output)
    {
        output.WriteLine("Cars: seconds for the quarter mile, stock and with all upgrades, of an average driver and a beginner; seconds lost by shifts within the green zone, stock and upgraded, and by a bad launch; seconds won by nitro. ! out of range");
        foreach (var line in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order).AsParallel().AsOrdered().Select(CarLine))
            output.WriteLine(line);

        output.WriteLine();
        output.WriteLine("Campaign: seconds of the opponent; of a beginner with no, half and all upgrades; of an average driver with the same. * wins");
        foreach (var line in balance.CampaignRaces.AsParallel().AsOrdered().Select(RaceLine)) output.WriteLine(line);
    }

    /// <summary>Returns the opponent's time without a mistake.</summary>
    public float OpponentTime(CampaignRaceBalance race) => OpponentTime(race, GetUpgrades(race.Opponent));

    /// <summary>Returns whether a perfect driver can win with any car of the class.</summary>
    public bool CanBeWon(CampaignRaceBalance race)
    {
        var opponent = OpponentTime(race);
        return balance.GetCarsByClass(race.CampaignChapter.CampaignClass.AllowedCarClass).Any(car =>
            TestDriver.Drive(descriptions[car], Upgrades(car, AllSteps), race.RaceTrack.Distance, burnout: race.HasBurnout ? PlayersBurnout : null) is > 0 and var time && time < opponent);
    }

    /// <param name="steps">The number of installed upgrades of each type.</param>
    public float PlayerTime(CampaignRaceBalance race, Skill skill, int steps)
    {
        var car = FirstCar(race);
        return TestDriver.Drive(descriptions[car], Upgrades(car, steps), race.RaceTrack.Distance, skill, race.HasBurnout ? PlayersBurnout : null);
    }

    /// <summary>
    /// Returns how many seconds faster the car is over a quarter mile when it is launched or shifted outside of the green range: what
    /// following the rev counter costs.
    /// </summary>
    /// <param name="steps">The number of installed upgrades of each type.</param>
    public float GetLossInGreenRange(CarBalance car, int steps)
    {
        var upgrades = Upgrades(car, steps);
        var launches = Enumerable.Range(-LaunchSteps, 2 * LaunchSteps + 1).Select(step => Time(step * LaunchStep, 0)).ToArray();
        // Some launch speeds happen to be faster by a few hundredths of a second. No player can hit them reliably, so each is averaged with its neighbours.
        var others = Enumerable.Range(1, launches.Length - 2).Select(MeanAround)
            .Concat(OtherShifts.Select(shift => Enumerable.Range(-1, 3).Average(step => Time(step * LaunchStep, shift))));
        return MeanAround(LaunchSteps) - others.Min();

        float MeanAround(int launch) => launches[(launch - 1)..(launch + 2)].Average();

        float Time(float launch, float shift)
        {
            var time = TestDriver.Drive(descriptions[car], upgrades, Distance.Distance14, new Skill(launch, 0, shift));
            return time > 0 ? time : float.PositiveInfinity;
        }
    }

    /// <summary>
    /// Returns the seconds that a stock car loses when launched far below the green range: at a beginner's engine speed, or at idle if
    /// that is higher.
    /// </summary>
    public float GetLossByBadLaunch(CarBalance car)
    {
        return MeanAround(Skill.Beginner.LaunchRpm) - MeanAround(0);

        float MeanAround(float launch) => Enumerable.Range(-1, 3).Average(step =>
            TestDriver.Drive(descriptions[car], default, Distance.Distance14, new Skill(launch + step * LaunchStep, 0)));
    }

    /// <summary>Returns the seconds that a stock car gains with the first nitro upgrade, the bottle.</summary>
    public float GetNitroGain(CarBalance car)
    {
        var bottle = car.Upgrades.First(step => step.Base.Type == UpgradeType.Q2Z && step.Order == 1).Value;
        return MeanWith(0) - MeanWith(bottle);

        float MeanWith(float torque) => Enumerable.Range(-1, 3).Average(step =>
            TestDriver.Drive(descriptions[car], RaceCarUpgradeParams.Empty.WithNitro(torque), Distance.Distance14, new Skill(step * LaunchStep, 0)));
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
        var lost = from steps in new[] { 0, AllSteps }
                   let seconds = GetLossInGreenRange(car, steps)
                   select Text(seconds) + (seconds > GreenMargin ? '!' : ' ');
        var launch = GetLossByBadLaunch(car);
        var bottle = GetNitroGain(car);
        return $"{car.CarClass.Name} {car.Name,-18}{string.Concat(times.Select(Text))} {string.Concat(lost)}"
            + $"{Text(launch)}{(launch is < LeastForALaunch or > MostForALaunch ? '!' : ' ')}{Text(bottle)}{(bottle is < LeastForTheBottle or > MostForTheBottle ? "!" : "")}";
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

    /// <summary>Returns the first upgrades of each type.</summary>
    private static RaceCarUpgradeParams Upgrades(CarBalance car, int steps) => RaceCarUpgradeParams.Create(
        kind => car.Upgrades.Where(step => step.Base.Type == kind && step.Order <= steps).Sum(step => step.Value));
}
