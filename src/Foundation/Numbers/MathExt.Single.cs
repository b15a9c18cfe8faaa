using System.Numerics;

namespace Vyro.Internal;

/// <summary>
/// The matrix functions of the physics in single precision, with the same conventions and names. Sums of products are
/// formed in double precision and rounded once.
/// </summary>
public static partial class MathExt
{
    public const float PI = 3.1415927f;
    public const float HalfPI = 1.5707964f;
    public const float TwoPI = 6.2831855f;
    public const float Deg2Rad = 0.017453292f;
    public const float Rad2Deg = 57.29578f;
    public const float Epsilon = float.Epsilon;

    // Ten turns, one float step above the nearest value.
    private const float AngleLimit = 62.83185577392578f;

    public static Vector3 vForward => Vector3.UnitZ;
    public static Vector3 vUp => Vector3.UnitY;
    public static Vector3 vRight => Vector3.UnitX;
    public static Vector3 vZero => Vector3.Zero;
    public static Matrix4x4 mIdentity => Matrix4x4.Identity;
    public static Matrix4x4 mZero => default;

    /// <summary>Returns 0 for NaN.</summary>
    public static float Clamp01(float value) => Clamp(value, 0, 1);

    public static float Clamp(float v, float min, float max)
    {
        float raised = v >= min ? v : min;
        return raised <= max ? raised : max;
    }

    public static float Lerp(float from, float to, float t) => from + (to - from) * t;

    /// <inheritdoc cref="NormalizeAngles(ref FixMath.Fix64, ref FixMath.Fix64)"/>
    public static void NormalizeAngles(ref float a, ref float b)
    {
        if (a > AngleLimit && b > AngleLimit)
        {
            a -= AngleLimit;
            b -= AngleLimit;
        }
        if (a < 0 && b < 0)
        {
            a += AngleLimit;
            b += AngleLimit;
        }
    }

    /// <summary>Transforms a point by a projection matrix, including the perspective division.</summary>
    public static Vector3 MultiplyPoint(in Matrix4x4 m, Vector3 v)
    {
        float w = 1 / (m.M14 * v.X + m.M24 * v.Y + m.M34 * v.Z + m.M44);
        return MultiplyPoint3x4(m, v) * w;
    }

    public static Vector3 MultiplyPoint3x4(in Matrix4x4 m, Vector3 v) => MultiplyVector(m, v) + m.Translation;

    public static Vector3 MultiplyVector(in Matrix4x4 m, Vector3 v) => new(
        (float)((double)m.M11 * v.X + (double)m.M21 * v.Y + (double)m.M31 * v.Z),
        (float)((double)m.M12 * v.X + (double)m.M22 * v.Y + (double)m.M32 * v.Z),
        (float)((double)m.M13 * v.X + (double)m.M23 * v.Y + (double)m.M33 * v.Z));

    /// <summary>Applies <paramref name="rhs"/> first and <paramref name="lhs"/> after it.</summary>
    public static Matrix4x4 MatrixMultiply4x4(in Matrix4x4 lhs, in Matrix4x4 rhs) => rhs * lhs;

    public static Matrix4x4 MatrixMultiply3x3(in Matrix4x4 lhs, in Matrix4x4 rhs) => MatrixTransform(
        Vector3.Zero,
        MultiplyVector(lhs, GetRight(rhs)),
        MultiplyVector(lhs, GetUp(rhs)),
        MultiplyVector(lhs, GetForward(rhs)));

    public static Matrix4x4 MatrixTransform(Vector3 origin, Vector3 ox, Vector3 oy, Vector3 oz) => new(
        ox.X, ox.Y, ox.Z, 0,
        oy.X, oy.Y, oy.Z, 0,
        oz.X, oz.Y, oz.Z, 0,
        origin.X, origin.Y, origin.Z, 1);

    /// <summary>Returns the inverse of a frame, which must be orthonormal.</summary>
    public static Matrix4x4 MatrixGetInverse(in Matrix4x4 m)
    {
        Vector3 x = GetRight(m), y = GetUp(m), z = GetForward(m), origin = m.Translation;
        return MatrixTransform(
            -new Vector3(Vector3.Dot(x, origin), Vector3.Dot(y, origin), Vector3.Dot(z, origin)),
            new(x.X, y.X, z.X), new(x.Y, y.Y, z.Y), new(x.Z, y.Z, z.Z));
    }

    public static Matrix4x4 CrossProductMatrix(Vector3 v) => new()
    {
        M12 = -v.Z, M13 = v.Y,
        M21 = v.Z, M23 = -v.X,
        M31 = -v.Y, M32 = v.X,
    };

    public static void MatrixAdd3x3(ref Matrix4x4 a, in Matrix4x4 m) => a = Matrix4x4.Add(a, m) with
    {
        M14 = a.M14,
        M24 = a.M24,
        M34 = a.M34,
        M41 = a.M41,
        M42 = a.M42,
        M43 = a.M43,
        M44 = a.M44,
    };

    public static void MatrixSetTranslate(ref Matrix4x4 m, Vector3 v) => m.Translation = v;

    public static void MatrixTranslate(ref Matrix4x4 m, Vector3 v) =>
        m = MatrixMultiply4x4(Matrix4x4.CreateTranslation(v), m);

    /// <summary>Rotates a frame, including its origin, about an axis of unit length through the world's origin.</summary>
    public static void MatrixRotateFast(ref Matrix4x4 m, float angle, Vector3 axis) =>
        m = MatrixMultiply4x4(Matrix4x4.CreateFromAxisAngle(axis, angle), m);

    /// <summary>Makes a frame orthonormal. Row 3 is recomputed from the other two.</summary>
    public static void MatrixOrthonormalize(ref Matrix4x4 m)
    {
        Vector3 ox = GetRight(m), oy = GetUp(m);
        Vector3Normalize(ref ox);
        oy -= ox * Vector3.Dot(ox, oy);
        Vector3Normalize(ref oy);
        m = MatrixTransform(m.Translation, ox, oy, Cross(ox, oy));
    }

    public static void Vector3Normalize(ref Vector3 v) => v *= 1 / QuantizedLength(v);

    /// <summary>Normalises a vector unless it is too short to have a direction.</summary>
    public static void Vector3NormalizeSafe(ref Vector3 v)
    {
        if (QuantizedLength(v) > 0.0001f)
            Vector3Normalize(ref v);
    }

    public static float Dot(Vector3 a, Vector3 b) => Quantize.Quant(a.X * b.X + a.Y * b.Y + a.Z * b.Z);

    public static Vector3 Cross(Vector3 a, Vector3 b) => Vector3.Cross(a, b);

    private static float QuantizedLength(Vector3 v) =>
        Quantize.Quant(Math.Sqrt((double)v.X * v.X + (double)v.Y * v.Y + (double)v.Z * v.Z));
}
