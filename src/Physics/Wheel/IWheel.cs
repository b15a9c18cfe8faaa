using System.Numerics;
using FixMath;
using Vyro.Internal;

namespace Vyro;

/// <summary>
/// One wheel as the car's description, its facade and the game's effects see it. Metres, newtons and radians; toe,
/// camber, caster and wobble in degrees. Forces are means over the last step, in world space.
/// </summary>
public interface IWheel
{
    RayTraceInfo LastRayTraceResult { get; }

    /// <summary>A wheel that is not enabled takes no part in the simulation.</summary>
    bool enabled { get; set; }

    /// <summary>The wheel's model faces the other way and is shown turned by half a turn.</summary>
    bool leftHanded { get; set; }

    float additionalRollingFriction { get; set; }

    /// <summary>How far the hub sits off the wheel's centre.</summary>
    float deformOffset { get; set; }

    /// <summary>Wobble of the wheel about the vertical.</summary>
    float deformAngle { get; set; }

    /// <summary>Upper mount of the suspension in the car's frame.</summary>
    Fix64Vector3 TopPosition { get; }

    /// <summary>Unloaded radius. The loaded one follows at the next step.</summary>
    double radius { set; }

    double width { get; }

    /// <summary>Also sets the wheel's inertia, from the radius of the moment.</summary>
    double mass { get; set; }

    /// <summary>Pascal.</summary>
    float tyrePressure { get; set; }

    /// <summary>Travel of the suspension.</summary>
    float maxSpringLen { get; set; }

    float springCoef { get; set; }

    /// <summary>Kept for those who describe a damper by one number; the four below are what counts.</summary>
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

    /// <summary>Damping in N·s/m up to 0.1 m/s; the fast ones apply to what exceeds that.</summary>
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

    /// <summary>The free value of the surface below the wheel; false in the air.</summary>
    bool GetUserData(out int userData);

    void SetRayTraceResult(bool result, RayTraceInfo info);

    /// <summary>Where to look for the road in this step: from the mount down to beyond the tyre's reach.</summary>
    bool GetRayTracePoints(out Fix64Vector3 p1, out Fix64Vector3 p2);

    /// <summary>Whether the tyre touches the ground.</summary>
    bool HasPatch();

    /// <summary>0 to 2: loudness of the tyre, darkness of its mark, density of its smoke.</summary>
    float GetSkidVolume();

    bool GetSmoke();

    /// <summary>Pose for drawing. The quaternion is not of unit length.</summary>
    void GetRotationAndPosition(out Quaternion rot, out Vector3 pos);

    /// <summary>Deformation of the tyre. This tyre reports none.</summary>
    bool GetDeform(
        out Vector3 patchCnt, out Vector3 latDeformVec, out Vector3 longDeformVec, out Plane vertDeformPlane);

    /// <summary>The contact as a segment across the direction of travel, on the bumpy road.</summary>
    bool GetPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n);

    /// <summary>Like <see cref="GetPatch"/>, on the flat surface that a skid mark is drawn on.</summary>
    bool GetMarkPatch(out Vector3 left, out Vector3 right, out Vector3 cnt, out Vector3 n);

    /// <summary>Places the wheel below the given mount and enables it.</summary>
    void Activate(Vector3 topPosition);
}
