using System.Numerics;
using FixMath;
using Vantra;

namespace Vyro;

/// <summary>
/// Finds the ground of a scene: the top faces of the bounding boxes of all objects on the given layers.
/// Cars use the flat road of their own physics instead.
/// </summary>
public sealed class DefaultRayTracer(uint layerMask) : IRayTracer
{
    public bool RayTrace(Fix64Vector3 p1, Fix64Vector3 p2, ref RayTraceInfo rti)
    {
        rti = default;
        Vector3 from = (Vector3)p1, to = (Vector3)p2;
        if (from.Y <= to.Y) return false;

        var nearest = float.MaxValue;
        foreach (var surface in Scenes.FindAll<MeshRenderer>())
        {
            if ((layerMask >> surface.Object.Layer & 1) == 0) continue;
            var box = surface.Bounds;
            var share = (from.Y - box.Max.Y) / (from.Y - to.Y);
            if (share < 0 || share > 1 || share >= nearest) continue;
            var point = Vector3.Lerp(from, to, share);
            if (MathF.Abs(point.X - box.Center.X) > box.Extents.X || MathF.Abs(point.Z - box.Center.Z) > box.Extents.Z) continue;
            nearest = share;
            rti.target = (Fix64Vector3)point;
            rti.normal = Fix64Vector3.UnitY;
        }
        return nearest <= 1;
    }
}
