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

        /// <summary>Carried along; <see cref="calcRightCenterMassFromWheels"/> decides for both directions.</summary>
        public bool calcFrontCenterMassFromWheels;

        /// <summary>Place the centre of mass between the wheels' mounts, or else within <see cref="bounds"/>.</summary>
        public bool calcRightCenterMassFromWheels;

        // Percent of the way from the rear, the left and the bottom.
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

        /// <summary>The physics takes the extents for the size. Descriptions rely on the smaller box.</summary>
        public static explicit operator Fix64Bounds(Bounds box) =>
            new((Fix64Vector3)box.center, (Fix64Vector3)box.extents);

        public static explicit operator Bounds(Fix64Bounds box) =>
            new() { center = (Vector3)box.Center, extents = (Vector3)box.Extents };
    }

    public sealed record GearBox
    {
        public float finalDrive;

        /// <summary>Reverse; the sign does not matter.</summary>
        public float gearR;

        /// <summary>The forward ratios from the first gear on.</summary>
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

        /// <summary>Empty for the car's own map.</summary>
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

        /// <summary>With rising rpm. Empty for a curve made from the peak.</summary>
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
        /// <summary>Per wheel at full pedal.</summary>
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

        /// <summary>Of the whole wheel; 0 to derive it from the size.</summary>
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

        /// <summary>Carried along; the four below are what counts.</summary>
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

        // Ten times this many newtons at 27.8 m/s.
        public float frontDownforce;
        public float rearDownforce;
    }
}
