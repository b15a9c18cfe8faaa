using FixMath;
using Vyro.Internal;

namespace Vyro;

/// <summary>What a wheel's probe found of the road.</summary>
public struct RayTraceInfo
{
    public Fix64Vector3 target;
    public Fix64Vector3 normal;

    /// <summary>Null for the default road.</summary>
    public BaseRoadMaterial? material;

    /// <summary>A free value of the surface.</summary>
    public int userData;

    /// <summary>False also for a hit exactly at the world's origin.</summary>
    public readonly bool HasHit => target != Fix64Vector3.Zero;
}
