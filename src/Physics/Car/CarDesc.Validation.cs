/*
 * Checks a car description and derives a wheel's radius and mass from its tyre. Validate first
 * makes sure that the parts exist, because the later checks read through them, then tests weight,
 * gears, clutch map, engine and both axles. The checks end in Require, which throws at the first
 * failure, so one call reports one fault.
 */
using System.Runtime.CompilerServices;

namespace Vyro;

public sealed partial class CarDesc
{
    public const double MetresPerInch = 0.0254;

    /// <summary>Returns the radius in metres of a tyre whose width in the simulation is <paramref name="width"/> metres.</summary>
    internal static double CalcRadius(Tyre tyre, double width) =>
        width * (tyre.profile * 0.01) + tyre.discDiam * 0.5 * MetresPerInch;

    /// <summary>Returns the mass of the whole wheel. Without a value in the description, it is derived from the size.</summary>
    internal static double CalcWheelMass(Tyre tyre, double width)
    {
        // A 225 mm tyre of profile 60 on a 16 inch disc gets 0.225 × 0.6 + 8 × 0.0254 = 0.3382 m
        // and, without a mass of its own, 0.3382² × 1000 × 0.225 ≈ 25.7 kg. A negative or NaN mass
        // also counts as not given.
        double radius = CalcRadius(tyre, width);
        return tyre.mass > 0 ? tyre.mass : radius * radius * 1000 * width;
    }

    /// <summary>Rejects a description that is incomplete, would divide by zero or would make the car unstable. The error names the field.</summary>
    /// <exception cref="InvalidDataException"/>
    public void Validate()
    {
        RequireParts();
        RequirePositive(weight.mass);
        RequirePositive(weight.bounds.extents.X);
        RequirePositive(weight.bounds.extents.Y);
        RequirePositive(weight.bounds.extents.Z);

        RequirePositive(gearBox.finalDrive);
        // Either sign is accepted for a ratio, but not zero. The name is passed because the
        // default would contain the call to Abs.
        RequirePositive(MathF.Abs(gearBox.gearR), "gearBox.gearR");
        RequirePositive(gearBox.gears.Length);
        for (int i = 0; i < gearBox.gears.Length; i++)
            RequirePositive(MathF.Abs(gearBox.gears[i]), $"gearBox.gears[{i}]");

        ClutchMapCurveSample[] map = transmission.clutchMapCurveSamples;
        // Starts at the second sample, so an empty map or a single sample passes. Equal neighbours
        // fail.
        for (int i = 1; i < map.Length; i++)
        {
            string field = $"transmission.clutchMapCurveSamples[{i}].clutchPedal";
            Require(map[i].clutchPedal > map[i - 1].clutchPedal, field, "does not exceed the previous one");
        }

        ValidateEngine();
        ValidateAxle(frontTyre, frontSuspension, nameof(frontTyre), nameof(frontSuspension));
        ValidateAxle(rearTyre, rearSuspension, nameof(rearTyre), nameof(rearSuspension));
    }

    /// <summary>Checks the parts that may be null in a file.</summary>
    private void RequireParts()
    {
        // Each owner is checked before its members, so that a missing one is named here instead of
        // causing a NullReferenceException.
        RequireGiven(weight);
        RequireGiven(weight.bounds);
        RequireGiven(gearBox);
        RequireGiven(gearBox.gears);
        RequireGiven(transmission);
        RequireGiven(transmission.clutchMapCurveSamples);
        RequireGiven(engine);
        RequireGiven(engine.torqueCurveSamples);
        RequireGiven(brakes);
        RequireGiven(frontTyre);
        RequireGiven(rearTyre);
        RequireGiven(frontSuspension);
        RequireGiven(rearSuspension);
        RequireGiven(aero);
    }

    private void ValidateEngine()
    {
        // CarEngine multiplies all three inertias by this ratio, so 0 would leave the engine
        // without any.
        RequirePositive(engine.inertiaRatio);
        RequirePositive(engine.idleRPM);
        RequirePositive(engine.revLimiter);

        TorqueCurveSample[] curve = engine.torqueCurveSamples;
        // Without samples the peak torque must be given. With samples maxTorque is not checked.
        if (curve.Length == 0)
            RequirePositive(engine.maxTorque);
        else
            Require(curve.Any(sample => sample.torque > 0), "engine.torqueCurveSamples", "has no torque");
        for (int i = 1; i < curve.Length; i++)
            Require(curve[i].rpm > curve[i - 1].rpm, $"engine.torqueCurveSamples[{i}].rpm", "does not exceed the previous one");
    }

    private static void ValidateAxle(Tyre tyre, Suspension suspension, string tyreName, string suspensionName)
    {
        RequirePositive(tyre.width, tyreName + ".width");
        RequirePositive(tyre.profile, tyreName + ".profile");
        RequirePositive(tyre.pressure, tyreName + ".pressure");
        RequirePositive(suspension.springLength, suspensionName + ".springLength");

        // The stiffest damper and the tyre's own damping must not reverse a wheel's velocity within a sub-step.
        const double SubStepsPerSecond = 350;
        double width = tyre.width * 0.001;
        // Width and profile are positive by now, so a bad radius comes from the disc.
        RequirePositive(CalcRadius(tyre, width), tyreName + ".discDiam");
        double mass = CalcWheelMass(tyre, width);
        RequirePositive(mass, tyreName + ".mass");
        double damping = Math.Max(
            Math.Max(suspension.slowBump, suspension.fastBump),
            Math.Max(suspension.slowRebound, suspension.fastRebound));
        damping += 0.5 * tyre.pressure / tyre.profile;
        // The default tyre and dampers give 5000 + 0.5 × 200000 / 60 ≈ 6667, below the limit of
        // 350 × 25.7 ≈ 9007. A NaN damper fails too, since Math.Max passes it on and the
        // comparison is then false.
        Require(
            damping <= SubStepsPerSecond * mass, tyreName + ".mass",
            $"of {mass:0.#} kg is too light for the dampers of {suspensionName} and the tyre's pressure");
    }

    /// <summary>
    /// In arrays of references a null element also counts as missing. An array of numbers is no
    /// object array, so the cast gives null and only the array itself is checked.
    /// </summary>
    private static void RequireGiven(object? part, [CallerArgumentExpression(nameof(part))] string field = "") =>
        Require(part is not null && (part as object?[])?.Contains(null) != true, field, "is missing");

    /// <summary>
    /// NaN fails the first test, positive infinity the second.
    /// </summary>
    private static void RequirePositive(double value, [CallerArgumentExpression(nameof(value))] string field = "") =>
        Require(value > 0 && double.IsFinite(value), field, $"is {value}");

    private static void Require(bool condition, string field, string fault)
    {
        if (!condition)
            throw new InvalidDataException($"Invalid car description: {field} {fault}.");
    }
}
