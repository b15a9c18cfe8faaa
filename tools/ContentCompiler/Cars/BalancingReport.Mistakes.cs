using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

public sealed partial class BalancingReport
{
    /// <summary>In ticks. Three such steps take longer than one bounce off the rev limiter.</summary>
    private const int PedalStep = 5;

    /// <summary>A driver who simply holds the throttle down.</summary>
    private static readonly Skill FullRevs = new(float.NegativeInfinity, 0);

    /// <summary>Driving mistakes, with the range of seconds that each should cost over a quarter mile.</summary>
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

    /// <summary>
    /// A learner's mixture: a good launch, one shift on the limiter and one to three good shifts. The range limits what these cost
    /// together.
    /// </summary>
    private static readonly (string Name, Skill Skill, float Least, float Most) LearnerMix = ("learner", Skill.Learner, .2f, .5f);

    /// <summary>Writes what it costs to ignore the rev counter, mistake by mistake, and what a learning driver loses in total.</summary>
    public void WriteMistakes(TextWriter output)
    {
        output.WriteLine("Seconds for the quarter mile without mistakes, and seconds lost: for each shift of a kind, by kinds of launches, and by a learner who makes some of each mistake. ! out of range");
        output.WriteLine($"{"",-28}{"faultless",10}{"shifts",8}{string.Concat(Shifts.Concat(Launches).Select(mistake => mistake.Name.PadLeft(9)))}{LearnerMix.Name,9}");
        var lines = from car in balance.Cars.OrderBy(car => car.CarClass.Order).ThenBy(car => car.Rarity.Order)
                    from steps in new[] { 0, AllSteps / 2 }
                    select (car, steps);
        foreach (var line in lines.AsParallel().AsOrdered().Select(line => MistakesLine(line.car, line.steps))) output.WriteLine(line);
    }

    /// <summary>Returns the seconds that a stock car loses when its driver holds the throttle down until the light turns green.</summary>
    public float LostAtFullRevs(CarBalance car) => MeanOf(car, 0, FullRevs).Time - MeanOf(car, 0, new Skill(0, 0)).Time;

    private string MistakesLine(CarBalance car, int steps)
    {
        var (faultless, shifts) = MeanOf(car, steps, new Skill(0, 0));
        return $"{car.CarClass.Name} {car.Name,-18}{(steps == 0 ? "stock" : "half"),-8}{Text(faultless),10}{shifts,8:0}"
            + string.Concat(Shifts.Select(mistake => Lost(mistake, isEach: true)).Concat(Launches.Select(mistake => Lost(mistake, isEach: false))))
            + Lost(LearnerMix, isEach: false);

        string Lost((string Name, Skill Skill, float Least, float Most) mistake, bool isEach)
        {
            var (time, times) = MeanOf(car, steps, mistake.Skill);
            var lost = MathF.Round((time - faultless) / (isEach ? times : 1), 2);
            return Text(lost).PadLeft(8) + (lost < mistake.Least || lost > mistake.Most ? '!' : ' ');
        }
    }

    /// <summary>
    /// Averages over several launches: some launch speeds happen to be faster by a few hundredths of a second, and so does some timing
    /// between two bounces off the limiter.
    /// </summary>
    private (float Time, float Shifts) MeanOf(CarBalance car, int steps, Skill skill)
    {
        var runs = Enumerable.Range(-1, 3).Select(step => TestDriver.Run(
            descriptions[car], Upgrades(car, steps), Distance.Distance14,
            skill with { LaunchRpm = skill.LaunchRpm + step * LaunchStep, PedalDelay = (step + 1) * PedalStep })).ToArray();
        return (runs.Average(run => run.Time), (float)runs.Average(run => run.Shifts));
    }
}
