/*
 * Builds and drives the car that the tests share. Build sets it up and lets it settle, Launch
 * prepares the standing start, and Drive and Coast advance the shared Simulator by one Update per
 * step. State and Restore copy the car's numbers out and back in. Entry decodes a number as raw
 * fixed point, which doesn't suit entries stored as whole numbers, such as the gears.
 */
using System.Numerics;
using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

/// <summary>A strong car on the strip, settled on its springs.</summary>
internal static class TestCar
{
    // The car faces along the world's x axis.
    private static readonly Matrix4x4 s_start = new(0, 0, -1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);

    /// <summary>
    /// Front left, front right, rear left, rear right, with a track of 1.5 m and a wheelbase of 2.6
    /// m.
    /// </summary>
    private static readonly Vector3[] s_mounts =
        [new(-0.75f, 0.45f, 1.3f), new(0.75f, 0.45f, 1.3f), new(-0.75f, 0.45f, -1.3f), new(0.75f, 0.45f, -1.3f)];

    private static readonly List<string> s_names = StateNames();

    public static CommonCar Build(Action<CarDesc>? change = null)
    {
        var desc = new CarDesc();
        desc.engine.maxTorque = 400;
        desc.engine.maxTorqueRPM = 4500;
        desc.transmission.clutchMaxTorque = 900;
        desc.transmission.gearShiftType = GearShiftType.Manual;
        desc.transmission.gearType = GearType.GEAR_RWD;
        // Runs after the defaults, so that a test can override them, and before the car is built
        // from them.
        change?.Invoke(desc);

        var car = new CommonCar(desc, s_mounts, s_start);
        car.PhysCar.SetAlignPlane(new Plane(Vector3.UnitZ, 0), true);
        car.PrewarmPhysics(100);
        return car;
    }

    /// <summary>Engages the clutch at high engine speed.</summary>
    public static void Launch(this CommonCar car)
    {
        car.Rpm = 5000;
        car.StandingStartRpmDown = 4500;
        car.StandingStartRpmUp = 5400;
        car.PhysCar.GetRigidBody().AlignToHorizon(5);
    }

    /// <summary>Runs steps at full throttle, shifting up every two seconds.</summary>
    public static void Drive(this CommonCar car, int fromStep, int toStep)
    {
        for (int step = fromStep; step < toStep; step++)
        {
            // Step numbers are absolute, so a run split in two shifts at the same steps, 99, 199
            // and so on, as one in a single piece.
            if (step % 100 == 99)
                car.GearUp();
            // The throttle gets no input during a shift, which lifts it by itself.
            if (!car.IsShifting)
                car.PhysCar.Engine.Accelerator.InputRawValue(Fix64.ONE);
            Simulator.Instance.Update(car);
        }
    }

    /// <summary>Runs steps with the throttle released.</summary>
    public static void Coast(this CommonCar car, int steps)
    {
        car.Accelerate = 0;
        for (int i = 0; i < steps; i++)
            Simulator.Instance.Update(car);
    }

    /// <summary>Returns an entry of the car's state by name.</summary>
    public static double Entry(this CommonCar car, string name) =>
        (double)Fix64.FromRaw(car.GetState()[s_names.IndexOf(name)]);

    /// <summary>
    /// Copies the numbers into a new array, so that later steps leave a saved state unchanged.
    /// </summary>
    public static long[] State(this CommonCar car) => [.. car.GetState()];

    public static void Restore(this CommonCar car, long[] state)
    {
        int index = 0;
        car.PhysCar.SetState(state, ref index);
        car.PostSimulation();
    }

    private static List<string> StateNames()
    {
        var names = new List<string>();
        Car.GetStateNames(names);
        return names;
    }
}
