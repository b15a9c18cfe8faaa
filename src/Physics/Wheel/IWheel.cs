using System.Numerics;
using FixMath;
using Vyro.Internal;

namespace Vyro;

/// <summary>
/// One wheel, as used by the car's description, its facade and the game's effects. Metres, newtons and radians; toe,
/// camber, caster and wobble in degrees. Forces are means over the last step, in world space.
/// </summary>
public interface IWheel
{
    RayTraceInfo LastRayTraceResult { get; }

    /// <summary>Whether the wheel takes part in the simulation.</summary>
    bool enabled { get; set; }

    /// <summary>Whether the wheel's model faces the other way and is drawn rotated by half a turn.</summary>
    bool leftHanded { get; set; }

    float additionalRollingFriction { get; set; }

    /// <summary>Distance of the hub from the wheel's centre.</summary>
    float deformOffset { get; set; }

    /// <summary>Wobble of the wheel about the vertical.</summary>
    float deformAngle { get; set; }

    /// <summary>Upper mount of the suspension in the car's frame.</summary>
    Fix64Vector3 TopPosition { get; }

    /// <summary>Unloaded radius. The loaded radius is updated in the next step.</summary>
    double radius { set; }

    double width { get; }

    /// <summary>Also sets the wheel's inertia, using the current radius.</summary>
    double mass { get; set; }

    /// <summary>Pascal.</summary>
    float tyrePressure { get; set; }

    /// <summary>Travel of the suspension.</summary>
    float maxSpringLen { get; set; }

    float springCoef { get; set; }

    /// <summary>Not used by the simulation, which uses the four values below. Kept for callers that describe a damper by one number.</summary>
    float absorbCoef { get; set; }

    float rollAngle { get; set; }

    /// <summary>Spin in radians a second.</summary>
    float w { get; }

    /// <summary>The spin at which the wheel would roll without slip.</summary>
    float w0 { get; }

    Vector3 longForce { get; }
    Vector3 latForce { get; }
    Vector3 vertForce { get; }

    /// <summary>Moment of the contact about the steering axis.</summary>
    float alignMom { get; }

    /// <summary>Velocity of the tread over the ground.</summary>
    Vector3 smokeVelocity { get; }

    /// <summary>Grip factor of the tyre.</summary>
    float frictionMultiplier { get; set; }

    void AddFrictionMultiplier(Fix64 rawValue);

    float toeIn { get; set; }
    float camber { get; set; }
    float caster { get; set; }

    /// <summary>Damping in N·s/m up to 0.1 m/s. The fast values apply to the part of the speed above that.</summary>
    float slowBump { get; set; }

    float fastBump { get; set; }
    float slowRebound { get; set; }
    float fastRebound { get; set; }

    float sa { get; }
    float sr { get; }

    /// <summary>Loudness of the sideways slide.</summary>
    float saVol { get; }

    /// <summary>Loudness of the wheelspin.</summary>
    float srVol { get; }

    /// <summary>Returns the custom value of the surface below the wheel; false if the wheel is in the air.</summary>
    bool GetUserData(out int userData);

    void SetRayTraceResult(bool result, RayTraceInfo info);

    /// <summary>Returns the ray that finds the road in this step: from the mount to below the reach of the tyre.</summary>
    bool GetRayTracePoints(out Fix64Vector3 p1, out Fix64Vector3 p2);

    /// <summary>Whether the tyre touches the ground.</summary>
    bool HasPatch();

    /// <summary>Returns 0 to 2, for the loudness of the tyre, the darkness of its mark and the density of its smoke.</summary>
    float GetSkidVolume();

    bool GetSmoke();

    /// <summary>Returns the pose for drawing. The quaternion is not normalised.</summary>
    void GetRotationAndPosition(out Quaternion rot, out Vector3 pos);

    /// <summary>Returns the tyre's deformation. Always false, because it is not simulated.</summary>
    bool GetDeform(
        out Vector3 patchCnt, out Vector3 latDeformVec, out Vector3 longDeformVec, out Plane vertDeformPlane);

    /// <summary>Returns the contact on the bumpy road, as a segment across the direction of travel.</summary>
    bool GetPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n);

    /// <summary>Like <see cref="GetPatch"/>, on the flat surface that a skid mark is drawn on.</summary>
    bool GetMarkPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n);

    /// <summary>Places the wheel below the given mount and enables it.</summary>
    void Activate(Vector3 topPosition);
}
