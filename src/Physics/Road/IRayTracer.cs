using FixMath;

namespace Vyro;

public interface IRayTracer
{
    /// <summary>Looks for the road between two points.</summary>
    bool RayTrace(Fix64Vector3 p1, Fix64Vector3 p2, ref RayTraceInfo rti);
}
