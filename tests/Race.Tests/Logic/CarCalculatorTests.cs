/*
 * Pins down the car arithmetic of CarCalculator and the shift grading of StatisticsUtils with
 * small, hand-checkable inputs. Tyre size, grip, crossing time and rating are checked directly on
 * returned values, whereas launch and shift points are written into an array that the caller
 * supplies. Slot 0 of that array holds the launch speed and the later slots the shift speeds, and
 * the same array is then fed to the gear chart.
 */
using QVX.Race;
using Vyro;

namespace QVX.Tests.Logic;

public class CarCalculatorTests
{
    [Fact]
    public void TyresHaveASizeAndAGripFactor()
    {
        var tyre = new CarDesc.Tyre { width = 255, profile = 40, discDiam = 18 };
        // The side wall is 255 mm × 40 % = 0.102 m and half the rim is 18 × 0.0254 / 2 = 0.2286 m,
        // together 0.3306 m.
        Assert.Equal(0.3306f, CarCalculator.TireRadius(tyre), 0.00005f);
        Assert.Equal(102.063f, CarCalculator.MinGrip, 0.0005f);
        Assert.Equal(735.2177f, CarCalculator.MaxGrip, 0.0005f);

        var desc = TestCars.Describe().CarDesc;
        int grip = CarCalculator.CalculateGrip(desc);
        Assert.InRange(grip, 300, 600);
        // This is an integer division, so an odd grip such as 401 must give a bonus of 200.
        Assert.Equal(grip / 2, CarCalculator.CalculateGripBonus(desc, 0.5f));

        desc.rearTyre.frictionMultiplier = 0;
        // Without rear friction the grip stops at a floor of 1, and half of that comes out as 0.
        Assert.Equal((1, 0), (CarCalculator.CalculateGrip(desc), CarCalculator.CalculateGripBonus(desc, 0.5f)));
    }

    [Fact]
    public void ShiftPointsAreWhereTheNextGearPullsEquallyHard()
    {
        var car = TestCars.Build();
        var points = Points(car.CarDesc.gearBox.gears.Length);

        Assert.Equal(4400, points[0]);
        // Closely spaced gears are shifted earlier than widely spaced ones, and none at the limiter.
        Assert.All(points[1..], point => Assert.InRange(point, 6200, 7900));
        Assert.Equal(points[1..].OrderDescending(), points[1..]);

        var chart = CarCalculator.GearRatioVsRpmAndSpeed(car.CarDesc, 8000, points);
        Assert.Equal(2 * points.Length, chart.Length);
        // The chart has two entries per gear. OrderBy is stable, so neighbours of equal speed, as
        // at a shift, do not fail this check.
        Assert.Equal(chart.OrderBy(step => step.Speed), chart);
        Assert.True(chart[2].Rpm < chart[1].Rpm);

        float[] Points(int count)
        {
            var points = new float[count];
            CarCalculator.OptimalLaunchAndShiftPointsRpm(car, 8000, points);
            return points;
        }
    }

    /// <summary>
    /// Torque × rpm for the second row is 300,000, then 1,200,000, then 2,320,000, so it climbs to
    /// the last sample. In the first row it peaks at 4000, as torque does. Both launch 100 below
    /// the 4000 sample and shift 100 below the limiter of 8000.
    /// </summary>
    [Theory]
    [InlineData(new float[] { 100, 300, 200 }, new float[] { 1000, 4000, 4100 }, 3900)] // both peaks are at the same sample
    [InlineData(new float[] { 300, 300, 290 }, new float[] { 1000, 4000, 8000 }, 3900)] // The later of two equal peaks; power rises to the end.
    public void IfPowerNeverFallsTheLimiterIsTheShiftPoint(float[] torques, float[] rpms, float launch)
    {
        var desc = TestCars.Describe();
        desc.CarDesc.engine.torqueCurveSamples = [.. torques.Zip(rpms, (torque, rpm) => new CarDesc.TorqueCurveSample { torque = torque, rpm = rpm })];
        var points = new float[6];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(RaceCarFactory.CreateCar(desc, false, default), 8000, points);

        Assert.Equal([launch, 7900, 7900, 7900, 7900, 7900], points);
    }

    /// <summary>
    /// With a best point of 6000 and a step of 750 the limits are 5250, 4500 and 3750. A value on a
    /// limit belongs to the better side, 6000 itself is already over, and only the extended grade
    /// splits EARLY in two.
    /// </summary>
    [Theory]
    [InlineData(6000, Grade.OVERREV, 4)]
    [InlineData(5250, Grade.PERFECT, 3)]
    [InlineData(5249, Grade.GOOD, 2)]
    [InlineData(4499, Grade.EARLY, 1)]
    [InlineData(3749, Grade.EARLY, 0)]
    public void EngineSpeedsAreGradedByTheirDistanceFromTheBestPoint(float rpm, Grade grade, int extended)
    {
        Assert.Equal(grade, StatisticsUtils.CalculateRpmGrade(rpm, 6000, 750));
        Assert.Equal(extended, StatisticsUtils.CalculateRpmGradeExt(rpm, 6000, 750));
    }

    /// <summary>
    /// Both rows have 50 left to cover: 50 / 25 = 2 s at constant speed, or √(2 × 50 / 4) = 5 s
    /// from rest. One tick of 0.02 s is added on top.
    /// </summary>
    [Theory]
    [InlineData(100, 50, 25, 0, 2.02f)]
    [InlineData(100, 50, 0, 4, 5.02f)]
    public void TheTimeToReachADistanceIsCalculated(float distance, float position, float speed, float acceleration, float time) =>
        Assert.Equal(time, CarCalculator.DistanceCrossTime(distance, position, speed, acceleration, tickCount: 1, dt: 0.02f), 0.0001f);

    [Fact]
    public void TheRatingOfNoUpgradesIsZero()
    {
        Assert.Equal(0, CarCalculator.CalculateRating(0, 0, 0, 0, 500, 0.2f));
        Assert.Equal(1200, CarCalculator.CalculateRating(300, 400, 50, 1500, 500, 0.2f));
    }
}
