using FixMath;
using Vyro.Internal;

namespace Vyro;

/// <summary>Where a wheel's ray has hit the road.</summary>
public struct RayTraceInfo
{
    public Fix64Vector3 target;
    public Fix64Vector3 normal;

    /// <summary>Null for the default road.</summary>
    public BaseRoadMaterial? material;

    /// <summary>A custom value of the surface.</summary>
    public int userData;

    /// <summary>Whether the ray has hit the road. Also false for a hit exactly at the world's origin.</summary>
    public readonly bool HasHit => target != Fix64Vector3.Zero;
}
