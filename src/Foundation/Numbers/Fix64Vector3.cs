/*
 * Provides fixed-point vector arithmetic, on which the matrix and plane types build. The operators
 * work on each component, and the geometric functions are composed from them: Normalize divides by
 * Length, which takes the root of LengthSquared, which is a Dot of the vector with itself. A
 * change to the rounding of one of these therefore reaches everything above it.
 */
using System.Numerics;

namespace FixMath;

/// <summary>
/// A position, direction or force. The order of operations is part of each result:
/// client, server and replay must round in the same order.
/// </summary>
public struct Fix64Vector3 : IEquatable<Fix64Vector3>
{
    public Fix64 X;
    public Fix64 Y;
    public Fix64 Z;

    public Fix64Vector3(Fix64 x, Fix64 y, Fix64 z)
    {
        X = x;
        Y = y;
        Z = z;
    }

    public static Fix64Vector3 Zero => default;
    public static Fix64Vector3 One => new(Fix64.One, Fix64.One, Fix64.One);
    public static Fix64Vector3 UnitX => new(Fix64.One, Fix64.Zero, Fix64.Zero);
    public static Fix64Vector3 UnitY => new(Fix64.Zero, Fix64.One, Fix64.Zero);
    public static Fix64Vector3 UnitZ => new(Fix64.Zero, Fix64.Zero, Fix64.One);

    public static Fix64Vector3 operator +(Fix64Vector3 a, Fix64Vector3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static Fix64Vector3 operator -(Fix64Vector3 a, Fix64Vector3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static Fix64Vector3 operator -(Fix64Vector3 a) => new(-a.X, -a.Y, -a.Z);
    /// <summary>
    /// Multiplies component by component; Dot gives the scalar product.
    /// </summary>
    public static Fix64Vector3 operator *(Fix64Vector3 a, Fix64Vector3 b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);
    public static Fix64Vector3 operator *(Fix64Vector3 a, Fix64 s) => new(a.X * s, a.Y * s, a.Z * s);
    /// <summary>
    /// Forwards to the other overload, so both argument orders round alike.
    /// </summary>
    public static Fix64Vector3 operator *(Fix64 s, Fix64Vector3 a) => a * s;
    public static Fix64Vector3 operator /(Fix64Vector3 a, Fix64Vector3 b) => new(a.X / b.X, a.Y / b.Y, a.Z / b.Z);

    /// <summary>Multiplies by the reciprocal, which rounds differently from dividing each element.</summary>
    public static Fix64Vector3 operator /(Fix64Vector3 a, Fix64 s) => a * (Fix64.One / s);

    /// <summary>
    /// Exact, without a tolerance, and the basis of Equals here and in the plane and matrix types.
    /// </summary>
    public static bool operator ==(Fix64Vector3 a, Fix64Vector3 b) => a.X == b.X && a.Y == b.Y && a.Z == b.Z;
    public static bool operator !=(Fix64Vector3 a, Fix64Vector3 b) => !(a == b);

    public static Fix64 Dot(Fix64Vector3 a, Fix64Vector3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    /// <summary>
    /// Swapping the arguments flips the sign. UnitX and UnitY give UnitZ, which
    /// MatrixOrthonormalize needs to get forward from right and up.
    /// </summary>
    public static Fix64Vector3 Cross(Fix64Vector3 a, Fix64Vector3 b) =>
        new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    /// <summary>
    /// Squaring narrows the usable range: the result can leave the range of Fix64 although the
    /// length itself would fit.
    /// </summary>
    public readonly Fix64 LengthSquared() => Dot(this, this);
    public readonly Fix64 Length() => Fix64.Sqrt(LengthSquared());

    /// <summary>Returns the vector scaled to length one. A zero vector throws a <see cref="DivideByZeroException"/>.</summary>
    public static Fix64Vector3 Normalize(Fix64Vector3 v) => v / v.Length();

    /// <summary>
    /// Chooses for each component, so the result may equal neither argument: (1, 5, 0) and (3, 2,
    /// 0) give (1, 2, 0).
    /// </summary>
    public static Fix64Vector3 Min(Fix64Vector3 a, Fix64Vector3 b) =>
        new(Fix64.Min(a.X, b.X), Fix64.Min(a.Y, b.Y), Fix64.Min(a.Z, b.Z));

    public static Fix64Vector3 Abs(Fix64Vector3 v) => new(Fix64.Abs(v.X), Fix64.Abs(v.Y), Fix64.Abs(v.Z));

    public readonly bool Equals(Fix64Vector3 other) => this == other;
    public override readonly bool Equals(object? obj) => obj is Fix64Vector3 other && Equals(other);

    /// <summary>
    /// Folds in X, Y and Z in turn, so that vectors with swapped components usually hash
    /// differently.
    /// </summary>
    public override readonly int GetHashCode() => HashCodeHelper.CombineHashCodes(
        HashCodeHelper.CombineHashCodes(X.GetHashCode(), Y.GetHashCode()), Z.GetHashCode());

    public override readonly string ToString() => $"<{X}, {Y}, {Z}>";

    public static explicit operator Fix64Vector3(Vector3 v) => new((Fix64)v.X, (Fix64)v.Y, (Fix64)v.Z);
    public static explicit operator Vector3(Fix64Vector3 v) => new((float)v.X, (float)v.Y, (float)v.Z);

    public static class HashCodeHelper
    {
        /// <summary>
        /// The multiplication may wrap around, and it makes the order count: 1 and 2 give 33 ^ 2 =
        /// 35, while 2 and 1 give 66 ^ 1 = 67.
        /// </summary>
        public static int CombineHashCodes(int h1, int h2) => unchecked(h1 * 33) ^ h2;
    }
}
