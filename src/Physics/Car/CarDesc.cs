/*
 * Holds a car's parameters, grouped into one object per part. The constructor fills them through
 * Reset, which replaces every part with a new object, while CopyFrom takes over the values of
 * another description. Neither calls Validate, so values that are edited or copied are checked
 * only when a caller asks for it.
 */
namespace Vyro;

/// <summary>
/// Everything that makes one car drive differently from another. Upgrades and tuning change such a record and apply
/// it again.
/// </summary>
public sealed partial class CarDesc
{
    public Weight weight = new();
    public GearBox gearBox = new();
    public Transmission transmission = new();
    public Engine engine = new();
    public Brakes brakes = new();
    public Tyre frontTyre = new();
    public Tyre rearTyre = new();
    public SteerSuspension frontSuspension = new();
    public Suspension rearSuspension = new();
    public Aero aero = new();

    /// <summary>Whether the car has simplified wheels and no turbo, which is enough for background cars.</summary>
    public bool simpleWheels;

    public CarDesc() => Reset();

    /// <summary>Resets all values to those of a small front-wheel-drive car.</summary>
    public void Reset()
    {
        weight = new()
        {
            mass = 1100,
            calcFrontCenterMassFromWheels = true,
            calcRightCenterMassFromWheels = true,
            frontPercent = 60,
            rightPercent = 50,
            upPercent = 25,
            bounds = new() { extents = new(0.5f) },
        };
        gearBox = new()
        {
            finalDrive = 3.9f,
            gearR = 3.5f,
            gears = [3.63f, 1.95f, 1.36f, 0.94f, 0.78f],
            gearUpRPM = 3800,
            gearDownRPM = 2300,
            gearShiftingDelay = 0.25f,
            standingStartRPMDown = 2200,
            standingStartRPMUp = 2900,
        };
        transmission = new()
        {
            gearType = GearType.GEAR_FWD,
            gearShiftType = GearShiftType.Auto,
            diffLockCoef = 10,
            transmissionLossCoef = 0.1f,
            clutchMaxTorque = 500,
        };
        engine = new()
        {
            maxTorque = 120,
            maxTorqueRPM = 3400,
            brakeTorqueRatio = 0.07f,
            inertiaRatio = 1,
            revLimiter = 8000,
            cutRPM = 300,
            idleRPM = 800,
        };
        brakes = new() { maxTorque = 2000, frontPercent = 60, useABS = true };
        frontTyre = DefaultTyre();
        rearTyre = DefaultTyre();
        // The initializer sets what only a steered axle has. WithDefaults then fills in the values
        // common to both axles.
        frontSuspension = WithDefaults(new SteerSuspension { caster = 4, frontLock = 30 });
        rearSuspension = WithDefaults(new Suspension());
        aero = new() { cx = 0.35f, sx = 2.2f };
        simpleWheels = false;
    }

    /// <summary>Copies all values. The two descriptions share no objects afterwards.</summary>
    public void CopyFrom(CarDesc from)
    {
        // A with expression copies only the outer object, so the nested bounds need their own
        // copy. Otherwise a change to one car's bounds would show in the other. The same holds for
        // the gear and clutch arrays below.
        weight = from.weight with { bounds = from.weight.bounds with { } };
        gearBox = from.gearBox with { gears = [.. from.gearBox.gears] };
        transmission = from.transmission with
        {
            clutchMapCurveSamples = [.. from.transmission.clutchMapCurveSamples.Select(sample => sample with { })],
        };
        // Unlike the other parts, the engine object stays and is overwritten, so a reference to it
        // held elsewhere sees the new values.
        engine.CopyFrom(from.engine);
        brakes = from.brakes with { };
        frontTyre = from.frontTyre with { };
        rearTyre = from.rearTyre with { };
        frontSuspension = from.frontSuspension with { };
        rearSuspension = from.rearSuspension with { };
        aero = from.aero with { };
        simpleWheels = from.simpleWheels;
    }

    /// <summary>
    /// Builds a new tyre on each call, so that tuning the front does not change the rear. Width is
    /// in millimetres, profile in percent of the width and the disc in inches, as CalcRadius
    /// expects.
    /// </summary>
    private static Tyre DefaultTyre() => new()
    {
        tyreType = TyreType.Sport,
        width = 225,
        profile = 60,
        pressure = 200000,
        discDiam = 16,
        frictionMultiplier = 1,
    };

    /// <summary>
    /// Changes the object it is given and returns it. The type parameter keeps the caller's type,
    /// so the front axle stays a SteerSuspension without a cast.
    /// </summary>
    private static T WithDefaults<T>(T suspension)
        where T : Suspension
    {
        suspension.stabilizer = 10000;
        suspension.suspType = SuspensionType.Mcferson;
        suspension.springLength = 0.15f;
        suspension.stiffness = 45000;
        suspension.absorbCoef = 4000;
        suspension.slowBump = 4000;
        suspension.fastBump = 2000;
        // The strongest of the four dampers, and thus the one that counts in ValidateAxle. On the
        // default tyre it could rise to about 7340 before the wheel is too light: 9007 less the
        // tyre's 1667.
        suspension.slowRebound = 5000;
        suspension.fastRebound = 4000;
        return suspension;
    }
}
