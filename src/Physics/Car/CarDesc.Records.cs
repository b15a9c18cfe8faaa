using System.Numerics;
using FixMath;
using Vyro.Internal;

namespace Vyro;

// The field names are the keys of the stored descriptions. SI units where no other is named.
public sealed partial class CarDesc
{
    public sealed record Weight
    {
        public float mass;

        /// <summary>Stored but not used: <see cref="calcRightCenterMassFromWheels"/> applies to both directions.</summary>
        public bool calcFrontCenterMassFromWheels;

        /// <summary>Whether the centre of mass is placed between the wheels' mounts instead of within <see cref="bounds"/>.</summary>
        public bool calcRightCenterMassFromWheels;

        // Position in percent from the rear, the left and the bottom.
        public float frontPercent;
        public float rightPercent;
        public float upPercent;

        public Bounds bounds = new();
    }

    /// <summary>A box in the car's frame.</summary>
    public sealed record Bounds
    {
        public Vector3 center;
        public Vector3 extents;

        /// <summary>Uses the extents as the size. Existing descriptions rely on the smaller box.</summary>
        public static explicit operator Fix64Bounds(Bounds box) =>
            new((Fix64Vector3)box.center, (Fix64Vector3)box.extents);

        public static explicit operator Bounds(Fix64Bounds box) =>
            new() { center = (Vector3)box.Center, extents = (Vector3)box.Extents };
    }

    public sealed record GearBox
    {
        public float finalDrive;

        /// <summary>The ratio of the reverse gear; its sign does not matter.</summary>
        public float gearR;

        /// <summary>The ratios of the forward gears, from the first one on.</summary>
        public float[] gears = [];

        public float gearUpRPM;
        public float gearDownRPM;
        public float gearShiftingDelay;

        // Between these speeds of the engine the automatic clutch slips at the start.
        public float standingStartRPMDown;
        public float standingStartRPMUp;
    }

    public sealed record Transmission
    {
        public GearType gearType;
        public GearShiftType gearShiftType;
        public float diffLockCoef;
        public float diffLossCoef;
        public float transmissionLossCoef;
        public float clutchMaxTorque;

        /// <summary>Empty to leave the car's clutch map unchanged.</summary>
        public ClutchMapCurveSample[] clutchMapCurveSamples = [];
    }

    public sealed record ClutchMapCurveSample
    {
        public float clutchPedal;

        /// <summary>Share of the clutch's capacity that is lost at this pedal.</summary>
        public float clutchPedalRemap;
    }

    public sealed record Engine
    {
        public float maxTorque;
        public float maxTorqueRPM;
        public float brakeTorqueRatio;
        public float inertiaRatio;

        /// <summary>Sorted by rpm. If empty, a curve is derived from the peak.</summary>
        public TorqueCurveSample[] torqueCurveSamples = [];

        public float revLimiter;

        /// <summary>The engine stalls below this.</summary>
        public float cutRPM;

        public float idleRPM;
        public bool turboCharged;
        public float turboPressure;
        public bool useTC;

        public void CopyFrom(Engine other)
        {
            maxTorque = other.maxTorque;
            maxTorqueRPM = other.maxTorqueRPM;
            brakeTorqueRatio = other.brakeTorqueRatio;
            inertiaRatio = other.inertiaRatio;
            torqueCurveSamples = [.. other.torqueCurveSamples.Select(sample => sample with { })];
            revLimiter = other.revLimiter;
            cutRPM = other.cutRPM;
            idleRPM = other.idleRPM;
            turboCharged = other.turboCharged;
            turboPressure = other.turboPressure;
            useTC = other.useTC;
        }
    }

    public sealed record TorqueCurveSample
    {
        public float torque;
        public float rpm;

        public void CopyFrom(TorqueCurveSample other) => (torque, rpm) = (other.torque, other.rpm);
    }

    public sealed record Brakes
    {
        /// <summary>The torque per wheel at full pedal.</summary>
        public float maxTorque;

        public float frontPercent;
        public bool useABS;
    }

    public sealed record Tyre
    {
        public TyreType tyreType;

        /// <summary>Millimetres.</summary>
        public float width;

        /// <summary>Height of the sidewall in percent of the width.</summary>
        public float profile;

        public float pressure;

        /// <summary>Inches.</summary>
        public float discDiam;

        /// <summary>Mass of the whole wheel; 0 to derive it from the size.</summary>
        public float mass;

        public float frictionMultiplier;
    }

    public record Suspension
    {
        /// <summary>Stiffness of the anti-roll bar.</summary>
        public float stabilizer;

        public SuspensionType suspType;
        public float springLength;
        public float stiffness;

        /// <summary>Stored but not used: the four values below apply instead.</summary>
        public float absorbCoef;

        public float slowBump;
        public float fastBump;
        public float slowRebound;
        public float fastRebound;

        // Degrees.
        public float toeIn;
        public float camber;
    }

    public sealed record SteerSuspension : Suspension
    {
        // Degrees, percent, degrees.
        public float caster;
        public float ackerman;
        public float frontLock;
    }

    public sealed record Aero
    {
        public float cx;
        public float sx;

        // In units of 10 newtons, at 27.8 m/s.
        public float frontDownforce;
        public float rearDownforce;
    }
}
