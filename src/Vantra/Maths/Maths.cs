using System.Numerics;

namespace Vantra;

/// <summary>What <see cref="MathF"/> and <see cref="System.Numerics"/> lack. Angles are in degrees.</summary>
public static class Maths
{
    /// <summary>A shorter vector has no direction.</summary>
    private const float ShortestLength = .00001f;

    public static float Lerp(float from, float to, float share) => from + (to - from) * Math.Clamp(share, 0, 1);
    public static float LerpUnclamped(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Returns where a value lies between two others, 0 to 1; 0 when they are equal.</summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    /// <summary>Interpolates between two values, with a slope of 0 at both ends.</summary>
    public static float SmoothStep(float from, float to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return from + (to - from) * share * share * (3 - 2 * share);
    }

    /// <summary>Wraps a value into the range from 0 (included) to <paramref name="length"/> (excluded), negative values as well.</summary>
    public static float Repeat(float value, float length)
    {
        var rest = value - MathF.Floor(value / length) * length;
        return rest >= length ? 0 : rest;
    }

    public static float MoveTowards(float from, float to, float largestStep) =>
        MathF.Abs(to - from) <= largestStep ? to : from + MathF.Sign(to - from) * largestStep;

    /// <summary>Returns the shorter rotation from one angle to another, -180 to 180.</summary>
    public static float AngleBetween(float from, float to)
    {
        var difference = Repeat(to - from, 360);
        return difference > 180 ? difference - 360 : difference;
    }

    /// <summary>Whether two numbers differ by no more than the noise of single precision.</summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    public static float ToRadians(float degrees) => degrees * (MathF.PI / 180);
    public static float ToDegrees(float radians) => radians * (180 / MathF.PI);

    /// <summary>Returns the vector with length 1, or zero if it is too short to have a direction.</summary>
    public static Vector3 Normalize(Vector3 vector)
    {
        var length = vector.Length();
        return length > ShortestLength ? vector / length : Vector3.Zero;
    }

    /// <summary>Returns the unsigned angle between two directions, 0 to 180.</summary>
    public static float Angle(Vector3 from, Vector3 to)
    {
        var lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f ? 0 : ToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / lengths, -1, 1)));
    }
}
