using FixMath;

namespace Vyro.Internal;

/// <summary>The properties and the initial state of a body.</summary>
public struct RigidBodyDesc
{
    public Fix64 mass;
    public Inertia inertia;
    public Fix64Matrix4x4 localToWorldMatrix;
    public Fix64Vector3 localCenterMass;
    public Fix64Vector3 velocity;
    public Fix64Vector3 angularVelocity;
}

/// <summary>Moments and products of inertia in the body's frame.</summary>
public struct Inertia
{
    public Fix64 Ixx, Ixy, Ixz, Iyy, Iyz, Izz;

    public Inertia(Fix64Vector3 moments) => (Ixx, Iyy, Izz) = (moments.X, moments.Y, moments.Z);

    public static explicit operator Fix64Vector3(Inertia inertia) => new(inertia.Ixx, inertia.Iyy, inertia.Izz);
}
