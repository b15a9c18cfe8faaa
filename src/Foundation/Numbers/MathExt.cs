using System.Numerics;
using FixMath;

namespace Vyro.Internal;

/// <summary>Small functions for the physics and, in single precision, for code that draws its results.</summary>
public static partial class MathExt
{
    /// <summary>Interpolates between two raw values of a stored state.</summary>
    public static Fix64 Lerp(long from, long to, Fix64 t) => Fix64.Lerp(Fix64.FromRaw(from), Fix64.FromRaw(to), t);

    public static int Lerp(long from, long to, float t) => (int)(from + (to - from) * t);

    public static int Clamp(int value, int min, int max) => value < min ? min : value > max ? max : value;

    /// <summary>Keeps two wheel angles small by adding or subtracting ten turns from both, so that their difference stays the same.</summary>
    public static void NormalizeAngles(ref Fix64 a, ref Fix64 b)
    {
        Fix64 limit = FConst.F20 * Fix64.Pi;
        if (a > limit && b > limit)
        {
            a -= limit;
            b -= limit;
        }
        if (a < Fix64.Zero && b < Fix64.Zero)
        {
            a += limit;
            b += limit;
        }
    }

    /// <summary>Returns the rotation of a frame. The quaternion must still be normalised: the identity gives (0, 0, 0, 4).</summary>
    public static Quaternion QuaternionFromMatrix(in Matrix4x4 m)
    {
        // Four times the square of the largest element, so that the root below is never taken of a small number.
        float s;
        Quaternion q;
        if (m.M11 + m.M22 + m.M33 > 0)
        {
            s = m.M11 + m.M22 + m.M33 + 1;
            q = new(m.M23 - m.M32, m.M31 - m.M13, m.M12 - m.M21, s);
        }
        else if (m.M11 > m.M22 && m.M11 > m.M33)
        {
            s = m.M11 - m.M22 - m.M33 + 1;
            q = new(s, m.M12 + m.M21, m.M31 + m.M13, m.M23 - m.M32);
        }
        else if (m.M22 > m.M33)
        {
            s = m.M22 - m.M11 - m.M33 + 1;
            q = new(m.M12 + m.M21, s, m.M23 + m.M32, m.M31 - m.M13);
        }
        else
        {
            s = m.M33 - m.M11 - m.M22 + 1;
            q = new(m.M31 + m.M13, m.M23 + m.M32, s, m.M12 - m.M21);
        }
        return q * (0.5f * MathF.Sqrt(s));
    }

    public static Vector3 GetRight(in Matrix4x4 m) => new(m.M11, m.M12, m.M13);
    public static Vector3 GetUp(in Matrix4x4 m) => new(m.M21, m.M22, m.M23);
    public static Vector3 GetForward(in Matrix4x4 m) => new(m.M31, m.M32, m.M33);
    public static Vector3 GetOrigin(in Matrix4x4 m) => m.Translation;
}
