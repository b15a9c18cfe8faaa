/*
 * Holds fixed-point frames and transformations, with the operations that build, move, apply,
 * compare and convert them. Identity, rotations and orthonormalised frames are built by
 * MatrixTransform, which sets three axis rows and an origin beside a fourth column of (0, 0, 0,
 * 1). MultiplyPoint3x4 and MultiplyVector take that column for granted and do not read it.
 * MatrixMultiply4x4 lets its left argument act last, so MatrixTranslate and MatrixRotateFast pass
 * the new step on the left and the existing frame on the right.
 */
using System.Numerics;

namespace FixMath;

/// <summary>
/// A frame or transformation for row vectors. In a frame, row 1 points right, row 2 up and row 3 forward; row 4 is
/// the origin. As in <see cref="Fix64Vector3"/>, the order of operations is part of each result.
/// </summary>
public partial struct Fix64Matrix4x4 : IEquatable<Fix64Matrix4x4>
{
    public Fix64 M11, M12, M13, M14;
    public Fix64 M21, M22, M23, M24;
    public Fix64 M31, M32, M33, M34;
    public Fix64 M41, M42, M43, M44;

    public Fix64Matrix4x4(
        Fix64 m11, Fix64 m12, Fix64 m13, Fix64 m14,
        Fix64 m21, Fix64 m22, Fix64 m23, Fix64 m24,
        Fix64 m31, Fix64 m32, Fix64 m33, Fix64 m34,
        Fix64 m41, Fix64 m42, Fix64 m43, Fix64 m44)
    {
        (M11, M12, M13, M14) = (m11, m12, m13, m14);
        (M21, M22, M23, M24) = (m21, m22, m23, m24);
        (M31, M32, M33, M34) = (m31, m32, m33, m34);
        (M41, M42, M43, M44) = (m41, m42, m43, m44);
    }

    public static Fix64Matrix4x4 Identity =>
        MatrixTransform(Fix64Vector3.Zero, Fix64Vector3.UnitX, Fix64Vector3.UnitY, Fix64Vector3.UnitZ);

    /// <summary>
    /// This is also what default gives. M44 is zero too, so it is not a frame, and MultiplyPoint3x4
    /// sends each point to the origin.
    /// </summary>
    public static Fix64Matrix4x4 Zero => default;

    /// <summary>
    /// The comparison is exact: a rotation there and back that leaves a rounding error in one
    /// element is no longer the identity.
    /// </summary>
    public readonly bool IsIdentity => Equals(Identity);

    public Fix64Vector3 Translation
    {
        readonly get => new(M41, M42, M43);
        // Leaves M44 and the axis rows as they are.
        set => (M41, M42, M43) = (value.X, value.Y, value.Z);
    }

    public static Fix64Vector3 GetRight(in Fix64Matrix4x4 m) => new(m.M11, m.M12, m.M13);
    public static Fix64Vector3 GetUp(in Fix64Matrix4x4 m) => new(m.M21, m.M22, m.M23);
    public static Fix64Vector3 GetForward(in Fix64Matrix4x4 m) => new(m.M31, m.M32, m.M33);
    public static Fix64Vector3 GetOrigin(in Fix64Matrix4x4 m) => new(m.M41, m.M42, m.M43);

    /// <summary>
    /// Stores the vectors as given: the caller must supply unit, perpendicular axes if the result
    /// goes to MatrixGetInverse.
    /// </summary>
    public static Fix64Matrix4x4 MatrixTransform(
        Fix64Vector3 origin, Fix64Vector3 ox, Fix64Vector3 oy, Fix64Vector3 oz) =>
        new(
            ox.X, ox.Y, ox.Z, Fix64.Zero,
            oy.X, oy.Y, oy.Z, Fix64.Zero,
            oz.X, oz.Y, oz.Z, Fix64.Zero,
            origin.X, origin.Y, origin.Z, Fix64.One);

    /// <summary>
    /// Replaces the origin in place, whereas MatrixTranslate returns a copy moved by the vector.
    /// </summary>
    public void MatrixSetTranslate(Fix64Vector3 v) => Translation = v;

    /// <summary>Moves a frame by a vector in its parent space.</summary>
    public static Fix64Matrix4x4 MatrixTranslate(in Fix64Matrix4x4 m, Fix64Vector3 v)
    {
        Fix64Matrix4x4 translation = Identity;
        translation.Translation = v;
        // With the translation on the left, v is added to the origin without being turned by the
        // axes of m: origin (1, 0, 0) moved by (0, 2, 0) gives (1, 2, 0).
        return MatrixMultiply4x4(translation, m);
    }

    /// <summary>
    /// Adds row 4 as it stands, so the point has an implied fourth element of one. There is no
    /// perspective division.
    /// </summary>
    public static Fix64Vector3 MultiplyPoint3x4(in Fix64Matrix4x4 m, Fix64Vector3 p) => new(
        m.M11 * p.X + m.M21 * p.Y + m.M31 * p.Z + m.M41,
        m.M12 * p.X + m.M22 * p.Y + m.M32 * p.Z + m.M42,
        m.M13 * p.X + m.M23 * p.Y + m.M33 * p.Z + m.M43);

    /// <summary>
    /// Leaves row 4 out, because a direction must not change when the frame moves.
    /// </summary>
    public static Fix64Vector3 MultiplyVector(in Fix64Matrix4x4 m, Fix64Vector3 d) => new(
        m.M11 * d.X + m.M21 * d.Y + m.M31 * d.Z,
        m.M12 * d.X + m.M22 * d.Y + m.M32 * d.Z,
        m.M13 * d.X + m.M23 * d.Y + m.M33 * d.Z);

    /// <summary>
    /// Moves row 4 into column 4, which is why MatrixGetInverse resets that column and sets a new
    /// translation afterwards.
    /// </summary>
    public static Fix64Matrix4x4 Transpose(in Fix64Matrix4x4 m) => new(
        m.M11, m.M21, m.M31, m.M41,
        m.M12, m.M22, m.M32, m.M42,
        m.M13, m.M23, m.M33, m.M43,
        m.M14, m.M24, m.M34, m.M44);

    /// <summary>The matrix that turns a row vector u into Cross(u, <paramref name="v"/>).</summary>
    public static Fix64Matrix4x4 CrossProductMatrix(Fix64Vector3 v) => new()
    {
        M12 = -v.Z, M13 = v.Y,
        M21 = v.Z, M23 = -v.X,
        M31 = -v.Y, M32 = v.X,
    };

    /// <summary>Returns a rotation about an axis, which must be of unit length.</summary>
    public static Fix64Matrix4x4 MatrixFromRotation(Fix64 angle, Fix64Vector3 axis)
    {
        Fix64 c = Fix64.Cos(angle);
        Fix64Vector3 s = axis * Fix64.Sin(angle);
        Fix64Vector3 t = axis * (Fix64.One - c);
        // The terms with t are symmetric and those with s change sign across the diagonal, which
        // sets the sense of the turn. A quarter turn about (0, 0, 1) has c = 0, s = t = (0, 0, 1),
        // up to rounding, so right becomes (0, 1, 0) and up becomes (-1, 0, 0).
        return MatrixTransform(
            Fix64Vector3.Zero,
            new(c + axis.X * t.X, s.Z + axis.X * t.Y, axis.X * t.Z - s.Y),
            new(axis.X * t.Y - s.Z, c + axis.Y * t.Y, s.X + axis.Y * t.Z),
            new(s.Y + axis.X * t.Z, axis.Y * t.Z - s.X, c + axis.Z * t.Z));
    }

    /// <summary>Rotates a frame, including its origin, about an axis through the world's origin.</summary>
    public static Fix64Matrix4x4 MatrixRotateFast(in Fix64Matrix4x4 m, Fix64 angle, Fix64Vector3 axis) =>
        MatrixMultiply4x4(MatrixFromRotation(angle, axis), m);

    /// <summary>Makes a frame orthonormal. Row 3 is recomputed from the other two.</summary>
    public static Fix64Matrix4x4 MatrixOrthonormalize(in Fix64Matrix4x4 m)
    {
        // Right keeps its direction and up gives way to it. A zero right row throws in Normalize.
        Fix64Vector3 ox = Fix64Vector3.Normalize(GetRight(m));
        Fix64Vector3 oy = GetUp(m);
        // Takes away the part of up that lies along right; ox must already have unit length for
        // this. Right (2, 0, 0) and up (3, 4, 0) give ox (1, 0, 0), a remainder of (0, 4, 0) and
        // oy (0, 1, 0). If nothing remains, Normalize throws.
        oy = Fix64Vector3.Normalize(oy - ox * Fix64Vector3.Dot(ox, oy));
        // The old forward row is not read, so a mirrored frame comes out unmirrored.
        return MatrixTransform(GetOrigin(m), ox, oy, Fix64Vector3.Cross(ox, oy));
    }

    public readonly bool Equals(Fix64Matrix4x4 other) =>
        GetRight(this) == GetRight(other) && M14 == other.M14 &&
        GetUp(this) == GetUp(other) && M24 == other.M24 &&
        GetForward(this) == GetForward(other) && M34 == other.M34 &&
        Translation == other.Translation && M44 == other.M44;

    public override readonly bool Equals(object? obj) => obj is Fix64Matrix4x4 other && Equals(other);

    /// <summary>
    /// A plain sum ignores position, so a matrix and its transpose share a hash code; Equals tells
    /// them apart.
    /// </summary>
    public override readonly int GetHashCode() => unchecked(
        M11.GetHashCode() + M12.GetHashCode() + M13.GetHashCode() + M14.GetHashCode() +
        M21.GetHashCode() + M22.GetHashCode() + M23.GetHashCode() + M24.GetHashCode() +
        M31.GetHashCode() + M32.GetHashCode() + M33.GetHashCode() + M34.GetHashCode() +
        M41.GetHashCode() + M42.GetHashCode() + M43.GetHashCode() + M44.GetHashCode());

    public override readonly string ToString() =>
        $"{{ {{M11:{M11} M12:{M12} M13:{M13} M14:{M14}}} {{M21:{M21} M22:{M22} M23:{M23} M24:{M24}}} " +
        $"{{M31:{M31} M32:{M32} M33:{M33} M34:{M34}}} {{M41:{M41} M42:{M42} M43:{M43} M44:{M44}}} }}";

    public static explicit operator Fix64Matrix4x4(Matrix4x4 m) => new(
        (Fix64)m.M11, (Fix64)m.M12, (Fix64)m.M13, (Fix64)m.M14,
        (Fix64)m.M21, (Fix64)m.M22, (Fix64)m.M23, (Fix64)m.M24,
        (Fix64)m.M31, (Fix64)m.M32, (Fix64)m.M33, (Fix64)m.M34,
        (Fix64)m.M41, (Fix64)m.M42, (Fix64)m.M43, (Fix64)m.M44);

    /// <summary>
    /// Rounds each element to float, so converting back need not restore the same matrix.
    /// </summary>
    public static explicit operator Matrix4x4(Fix64Matrix4x4 m) => new(
        (float)m.M11, (float)m.M12, (float)m.M13, (float)m.M14,
        (float)m.M21, (float)m.M22, (float)m.M23, (float)m.M24,
        (float)m.M31, (float)m.M32, (float)m.M33, (float)m.M34,
        (float)m.M41, (float)m.M42, (float)m.M43, (float)m.M44);
}
