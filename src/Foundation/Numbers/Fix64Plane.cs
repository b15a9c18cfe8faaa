/*
 * Pairs a normal with an offset and stores both unchecked. Equality compares the stored values,
 * not the points: normal (0, 1, 0) with D = -2 and normal (0, 2, 0) with D = -4 describe one plane
 * but are unequal.
 */
using System.Numerics;

namespace FixMath;

/// <summary>The points p with Dot(<see cref="Normal"/>, p) + <see cref="D"/> = 0.</summary>
public struct Fix64Plane : IEquatable<Fix64Plane>
{
    public Fix64Vector3 Normal;
    /// <summary>
    /// Has the opposite sign to the height along a unit normal.
    /// </summary>
    public Fix64 D;

    public Fix64Plane(Fix64Vector3 normal, Fix64 d)
    {
        Normal = normal;
        D = d;
    }

    public Fix64Plane(Fix64 x, Fix64 y, Fix64 z, Fix64 d)
        : this(new Fix64Vector3(x, y, z), d)
    {
    }

    public readonly bool Equals(Fix64Plane other) => Normal == other.Normal && D == other.D;
    public override readonly bool Equals(object? obj) => obj is Fix64Plane other && Equals(other);
    public override readonly int GetHashCode() => unchecked(Normal.GetHashCode() + D.GetHashCode());

    public static explicit operator Fix64Plane(Plane plane) => new((Fix64Vector3)plane.Normal, (Fix64)plane.D);
    public static explicit operator Plane(Fix64Plane plane) => new((Vector3)plane.Normal, (float)plane.D);
}
