using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The flat road at height 0. Every simulated car uses it, so that client and server find the same contacts without a
/// scene.
/// </summary>
public sealed class FastRayTracer : IRayTracer
{
    public bool RayTrace(Fix64Vector3 p1, Fix64Vector3 p2, ref RayTraceInfo rti)
    {
        rti = new RayTraceInfo { normal = Fix64Vector3.UnitY };
        Fix64 height = p1.Y - p2.Y;
        if (height == Fix64.Zero)
            return false;

        Fix64 t = p1.Y / height;
        if (t < Fix64.Zero || t > Fix64.One)
            return false;

        rti.target = p1 * (Fix64.One - t) + p2 * t;
        return true;
    }
}
