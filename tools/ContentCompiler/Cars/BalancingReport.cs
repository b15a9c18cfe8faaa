using System.Globalization;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>
/// How the cars go, and whether the dial's green is their fastest way. How hard the campaign is: the time of each opponent beside
/// those of players in the first car of the class, with none, half and all of its upgrades.
/// </summary>
public sealed partial class BalancingReport(GameBalance balance, CarDescriptions descriptions)
{
    /// <summary>Seconds that a car may lose in the green. Beyond, its description needs work: drivers would learn to ignore the dial.</summary>
    public const float GreenMargin = 0.03f;

    /// <summary>Seconds that a launch must cost a beginner: less is not felt, more ends the race at its start.</summary>
    public const float LeastForALaunch = .1f, MostForALaunch = .5f;

    /// <summary>Seconds that the bottle must win: felt in every car, and no race by itself.</summary>
    public const float LeastForTheBottle = .15f, MostForTheBottle = .5f;

    private const int AllSteps = 8;

    /// <summary>What players win with their tyres when a race begins with a burnout.</summary>
    public const float PlayersBurnout = 0.2f;

    // Other ways to drive than the dial asks for, in rpm below the middle of its green.
    private const int LaunchStep = 250;
    private const int LaunchSteps = 10;
    private static readonly float[] OtherShifts = [-400, -200, 200, 400];

    private static readonly int[] Steps = [0, AllSteps / 2, AllSteps];

    public void Write(TextWriter output)
    {
        output.WriteLine("Cars: quarter mile, stock and with all upgrades; average and beginner; lost in the green, stock and upgraded; by a bad launch; won by the bottle. ! out of bounds");
        foreach (var line in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order).AsParallel().AsOrdered().Select(CarLine))
            output.WriteLine(line);

        output.WriteLine();
        output.WriteLine("Campaign: opponent; beginner with no, half, all upgrades; average with the same. * wins");
        foreach (var line in balance.CampaignRaces.AsParallel().AsOrdered().Select(RaceLine)) output.WriteLine(line);
    }

    /// <summary>On a day without a mistake.</summary>
    public float OpponentTime(CampaignRaceBalance race) => OpponentTime(race, GetUpgrades(race.Opponent));

    /// <summary>Whether a faultless driver wins in any car of the class.</summary>
    public bool CanBeWon(CampaignRaceBalance race)
    {
        var opponent = OpponentTime(race);
        return balance.GetCarsByClass(race.CampaignChapter.CampaignClass.AllowedCarClass).Any(car =>
            TestDriver.Drive(descriptions[car], Upgrades(car, AllSteps), race.RaceTrack.Distance, burnout: race.HasBurnout ? PlayersBurnout : null) is > 0 and var time && time < opponent);
    }

    /// <param name="steps">Installed upgrades of each kind.</param>
    public float PlayerTime(CampaignRaceBalance race, Skill skill, int steps)
    {
        var car = FirstCar(race);
        return TestDriver.Drive(descriptions[car], Upgrades(car, steps), race.RaceTrack.Distance, skill, race.HasBurnout ? PlayersBurnout : null);
    }

    /// <summary>
    /// What the dial costs those who trust it: how many seconds sooner the car is over the quarter mile when it is launched or
    /// shifted elsewhere than in the green.
    /// </summary>
    /// <param name="steps">Installed upgrades of each kind.</param>
    public float LostInTheGreen(CarBalance car, int steps)
    {
        var upgrades = Upgrades(car, steps);
        var launches = Enumerable.Range(-LaunchSteps, 2 * LaunchSteps + 1).Select(step => Time(step * LaunchStep, 0)).ToArray();
        // Some launch revs are lucky by a few hundredths, and nobody hits them at will: what counts is the mean with their neighbours.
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

    /// <summary>What a stock car loses when it is launched far below the green: at a beginner's revs, or idling where those are lower.</summary>
    public float LostByABadLaunch(CarBalance car)
    {
        return MeanAround(Skill.Beginner.LaunchRpm) - MeanAround(0);

        float MeanAround(float launch) => Enumerable.Range(-1, 3).Average(step =>
            TestDriver.Drive(descriptions[car], default, Distance.Distance14, new Skill(launch + step * LaunchStep, 0)));
    }

    /// <summary>What the first step of nitro, the bottle, wins a stock car.</summary>
    public float WonByTheBottle(CarBalance car)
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
                   let seconds = LostInTheGreen(car, steps)
                   select Text(seconds) + (seconds > GreenMargin ? '!' : ' ');
        var launch = LostByABadLaunch(car);
        var bottle = WonByTheBottle(car);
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

    /// <summary>The first steps of every kind.</summary>
    private static RaceCarUpgradeParams Upgrades(CarBalance car, int steps) => RaceCarUpgradeParams.Create(
        kind => car.Upgrades.Where(step => step.Base.Type == kind && step.Order <= steps).Sum(step => step.Value));
}
