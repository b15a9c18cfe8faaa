using FixMath;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Race;
using Vyro.Common;
using Vyro.Internal;

namespace Strip;

/// <summary>Times in seconds, speeds in km/h.</summary>
public readonly record struct Timing(
    float LaunchRpm, float To60, float To100, float QuarterMile, float QuarterMileSpeed, float TopSpeed);

/// <summary>Runs a single car down the strip. Its driver holds a constant throttle before the start and always shifts at the same engine speed.</summary>
public static class StripRun
{
    private const float QuarterMileMetres = 402.336f;
    private const float KmhPerMetrePerSecond = 3.6f;
    private const int WarmUpSteps = 100;

    /// <param name="desc">The car.</param>
    /// <param name="pedal">Throttle before the start.</param>
    /// <param name="shiftRpm">When to shift up.</param>
    /// <param name="steps">Length of the run.</param>
    public static Timing Measure(FullCarDesc desc, float pedal, float shiftRpm, int steps)
    {
        CommonCar car = RaceCarFactory.CreateCar(desc, isWetAsphalt: false, RaceCarUpgradeParams.Empty);
        car.StartEngine();
        car.Accelerate = pedal;
        for (int i = 0; i < WarmUpSteps; i++)
            Simulator.Instance.Update(car);

        var timing = new Timing { LaunchRpm = car.Rpm };
        car.StartAcceleration();
        float speed = 0, topSpeed = 0;
        for (int step = 1; step <= steps; step++)
        {
            Drive(car, shiftRpm);
            Simulator.Instance.Update(car);

            float before = speed;
            float time = step * PhysicsConstants.DeltaTime;
            speed = car.PhysCar.GetRigidBody().velocity.X * KmhPerMetrePerSecond;
            topSpeed = Math.Max(topSpeed, speed);
            if (before < 60 && speed >= 60 && timing.To60 == 0)
                timing = timing with { To60 = TimeAt(60) };
            if (before < 100 && speed >= 100 && timing.To100 == 0)
                timing = timing with { To100 = TimeAt(100) };

            float beyond = car.PositionByFrontWheel.X - QuarterMileMetres;
            if (beyond >= 0 && timing.QuarterMile == 0)
            {
                float finish = time - beyond / speed * KmhPerMetrePerSecond;
                timing = timing with { QuarterMile = finish, QuarterMileSpeed = speed };
            }

            float TimeAt(float mark) => time - (speed - mark) / (speed - before) * PhysicsConstants.DeltaTime;
        }
        return timing with { TopSpeed = topSpeed };
    }

    private static void Drive(CommonCar car, float shiftRpm)
    {
        // While the clutch slips the revs say nothing about the gear.
        if (car.Rpm >= shiftRpm && car.PhysCar.clutch == 0)
            car.GearUpEngine();
        // A shift releases the throttle, so it has to be pressed again.
        if (!car.IsShifting && !car.PhysCar.useTC)
            car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
    }
}
