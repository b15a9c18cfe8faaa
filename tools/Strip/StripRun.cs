using System.Numerics;
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Common;
using Vyro.Internal;

namespace Strip;

/// <summary>How a run is driven. Speeds of the engine in rpm.</summary>
/// <param name="Pedal">Throttle before the start, which holds the revs.</param>
/// <param name="ShiftRpm">When to shift up.</param>
public readonly record struct Driver(float Pedal, float ShiftRpm);

/// <summary>Times in seconds, speeds in km/h. A mark that the car does not reach is not a number.</summary>
public readonly record struct Timing(
    float LaunchRpm, float To60, float To100, float QuarterMile, float QuarterMileSpeed, float TopSpeed);

/// <summary>One car alone on the strip, built, started and driven as in a race.</summary>
public sealed class StripRun
{
    private const float QuarterMileMetres = 402.336f;
    private const float KmhPerMetrePerSecond = 3.6f;

    /// <summary>Forward along the strip.</summary>
    private static readonly Matrix4x4 StartPose = new(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);

    private readonly Driver _driver;

    public StripRun(CarDesc desc, Vector3[] wheels, Driver driver)
    {
        _driver = driver;
        Car = new CommonCar(desc, wheels, StartPose);
        Car.PhysCar.SetAlignPlane(new Plane(Vector3.UnitZ, 0), true);
        Car.PrewarmPhysics(100);
    }

    public CommonCar Car { get; }

    /// <summary>Holds the revs for two seconds with the clutch open and the brake on, and lets go.</summary>
    public void Launch()
    {
        Car.Accelerate = _driver.Pedal;
        Car.AutoClutch = false;
        Car.Clutch = 1;
        Car.PhysCar.brake = 1;
        for (int i = 0; i < 100; i++)
            Simulator.Instance.Update(Car);

        Car.StandingStartRpmDown = MathF.Min(Car.Rpm, Car.EngineRevLimiter - 900);
        Car.StandingStartRpmUp = MathF.Min(Car.Rpm + 400, Car.EngineRevLimiter - 500);
        Car.AutoClutch = true;
        Car.Clutch = 0;
        Car.PhysCar.brake = 0;
        Car.PhysCar.useTC = false;
        Car.PhysCar.GetRigidBody().AlignToHorizon(5);
        Car.StartCar();
    }

    /// <summary>One step at full throttle, with a shift when it is time.</summary>
    public void Step()
    {
        Car car = Car.PhysCar;
        // While the clutch slips the revs say nothing about the gear.
        if (car.gearShifting == GearShiftType.Manual && Car.Rpm >= _driver.ShiftRpm && !car.isShifting &&
            car.clutch == 0 && car.gear < car.numGears)
        {
            Car.GearUp();
        }
        // A shift lifts the pedal, so it has to be pressed anew.
        if (!car.isShifting && !car.useTC)
            car.Engine.Accelerator.InputRawValue(Fix64.ONE);
        Simulator.Instance.Update(Car);
    }

    /// <summary>From the launch until the car gains no more speed.</summary>
    public Timing Measure()
    {
        Launch();
        float launchRpm = Car.Rpm;
        float to60 = float.NaN, to100 = float.NaN, quarterMile = float.NaN, quarterMileSpeed = 0;
        float speed = 0, topSpeed = 0;
        int topStep = 0;
        const int PatienceSteps = 500;
        for (int step = 1; step - topStep < PatienceSteps; step++)
        {
            Step();
            float before = speed;
            float time = step * PhysicsConstants.DeltaTime;
            speed = Car.PhysCar.GetRigidBody().velocity.X * KmhPerMetrePerSecond;

            Mark(ref to60, 60);
            Mark(ref to100, 100);
            if (float.IsNaN(quarterMile) && Car.PositionByFrontWheel.X >= QuarterMileMetres)
            {
                float beyond = Car.PositionByFrontWheel.X - QuarterMileMetres;
                quarterMile = time - beyond / (speed / KmhPerMetrePerSecond);
                quarterMileSpeed = speed;
            }
            if (speed > topSpeed + 0.05f)
                (topSpeed, topStep) = (speed, step);

            void Mark(ref float mark, float at)
            {
                if (float.IsNaN(mark) && speed >= at)
                    mark = time - (speed - at) / (speed - before) * PhysicsConstants.DeltaTime;
            }
        }
        return new(launchRpm, to60, to100, quarterMile, quarterMileSpeed, topSpeed);
    }
}
