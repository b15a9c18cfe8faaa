using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class BalancingReport
{
    /// <summary>Ticks. Three such steps are more than one bounce off the limiter.</summary>
    private const int PedalStep = 5;

    /// <summary>Whoever just holds the throttle.</summary>
    private static readonly Skill FullRevs = new(float.NegativeInfinity, 0);

    /// <summary>What drivers do wrong, each with the seconds that it should cost over the quarter mile.</summary>
    private static readonly (string Name, Skill Skill, float Least, float Most)[] Shifts =
    [
        ("good", Skill.GoodShifts, .03f, .06f),
        ("early", Skill.EarlyShifts, .1f, .15f),
        ("red", new(0, 15, -375), .07f, .12f),
        ("limiter", Skill.LateShifts, .12f, .18f),
    ];

    private static readonly (string Name, Skill Skill, float Least, float Most)[] Launches =
    [
        ("good", new(750, 0), .05f, .15f),
        ("bogged", new(1500, 0), .3f, .45f),
        ("spinning", FullRevs, .2f, .4f),
    ];

    /// <summary>A good launch, one shift on the limiter, one to three good ones: as much as all of these may cost together.</summary>
    private static readonly (string Name, Skill Skill, float Least, float Most) Learner = ("learner", Skill.Learner, .2f, .5f);

    /// <summary>What a driver loses who does not heed the dial, and what all of it means for somebody who is learning.</summary>
    public void WriteMistakes(TextWriter output)
    {
        output.WriteLine("Quarter mile without a mistake; lost by each shift, by the launch, and by a driver with a bit of everything. ! out of bounds");
        output.WriteLine($"{"",-28}{"faultless",10}{"shifts",8}{string.Concat(Shifts.Concat(Launches).Select(mistake => mistake.Name.PadLeft(9)))}{Learner.Name,9}");
        var lines = from car in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order)
                    from steps in new[] { 0, AllSteps / 2 }
                    select (car, steps);
        foreach (var line in lines.AsParallel().AsOrdered().Select(line => MistakesLine(line.car, line.steps))) output.WriteLine(line);
    }

    /// <summary>What a stock car loses when its driver holds the throttle until the light turns green.</summary>
    public float LostAtFullRevs(CarBalance car) => MeanOf(car, 0, FullRevs).Time - MeanOf(car, 0, new Skill(0, 0)).Time;

    private string MistakesLine(CarBalance car, int steps)
    {
        var (faultless, shifts) = MeanOf(car, steps, new Skill(0, 0));
        return $"{car.CarClass.Name} {car.Name,-18}{(steps == 0 ? "stock" : "half"),-8}{Text(faultless),10}{shifts,8:0}"
            + string.Concat(Shifts.Select(mistake => Lost(mistake, isEach: true)).Concat(Launches.Select(mistake => Lost(mistake, isEach: false))))
            + Lost(Learner, isEach: false);

        string Lost((string Name, Skill Skill, float Least, float Most) mistake, bool isEach)
        {
            var (time, times) = MeanOf(car, steps, mistake.Skill);
            var lost = MathF.Round((time - faultless) / (isEach ? times : 1), 2);
            return Text(lost).PadLeft(8) + (lost < mistake.Least || lost > mistake.Most ? '!' : ' ');
        }
    }

    /// <summary>Some launch revs are lucky by a few hundredths, and so is the moment between two bounces off the limiter.</summary>
    private (float Time, float Shifts) MeanOf(CarBalance car, int steps, Skill skill)
    {
        var runs = Enumerable.Range(-1, 3).Select(step => TestDriver.Run(
            descriptions[car], Upgrades(car, steps), Distance.Distance14,
            skill with { LaunchRpm = skill.LaunchRpm + step * LaunchStep, PedalDelay = (step + 1) * PedalStep })).ToArray();
        return (runs.Average(run => run.Time), (float)runs.Average(run => run.Shifts));
    }
}
