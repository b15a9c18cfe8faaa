/*
 * Keeps a box as its center and half its size and derives the corners on access: size (4, 2, 6)
 * around zero gives Min (-2, -1, -3).
 */
using FixMath;

namespace Vyro.Internal;

/// <summary>An axis-aligned box from <see cref="Min"/> to <see cref="Max"/>.</summary>
public sealed class Fix64Bounds(Fix64Vector3 center, Fix64Vector3 size)
{
    private readonly Fix64Vector3 _center = center;
    private readonly Fix64Vector3 _extents = size * FConst.F0_5;

    public Fix64Vector3 Center => _center;
    public Fix64Vector3 Extents => _extents;
    public Fix64Vector3 Min => _center - _extents;
    public Fix64Vector3 Max => _center + _extents;
    public Fix64Vector3 Size => _extents * FConst.F2;
}
