using System.Drawing;
using System.Numerics;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>Maths helpers for code outside the race simulation: comparisons, fractions, angles in degrees, rectangles and segments.</summary>
public static class MathfUtils
{
    public static bool IsZero(float v) => MathF.Abs(v) < float.Epsilon;
    public static bool IsZero(double v) => Math.Abs(v) < float.Epsilon;
    public static bool IsZero(Vector2 v) => IsZero(v.X) && IsZero(v.Y);
    public static bool IsZero(Vector3 v) => IsZero(v.X) && IsZero(v.Y) && IsZero(v.Z);
    public static bool IsZero(Vector4 v) => IsZero(v.X) && IsZero(v.Y) && IsZero(v.Z) && IsZero(v.W);

    public static bool EqualsByEpsilon(double d1, double d2) => Math.Abs(d1 - d2) < float.Epsilon;
    public static bool EqualsByEpsilon(float f1, float f2) => EqualsByCustomEpsilon(f1, f2, float.Epsilon);
    public static bool EqualsByCustomEpsilon(float f1, float f2, float epsilon) => Delta(f1, f2) < epsilon;

    public static float Delta(float f1, float f2) => MathF.Max(f1, f2) - MathF.Min(f1, f2);
    public static int Delta(int i1, int i2) => Math.Max(i1, i2) - Math.Min(i1, i2);

    public static float Middle(float f1, float f2) => (f1 + f2) * 0.5f;

    public static float FromPercent100(float val) => val / 100;

    /// <summary>Returns the position of a value between two others as a fraction, which is not clamped to 0..1.</summary>
    public static float ToPercent(float val, float min, float max) => IsZero(max - min) ? 0 : (val - min) / (max - min);

    /// <summary>Returns the position of a value between two others in percent, without clamping.</summary>
    public static float ToPercent(int val, int min, int max) =>
        max == min ? 0 : (float)(val - min) / (max - min) * 100;

    /// <summary>Returns the position of a value between two bounds, clamped to 0..1. The bounds may be in either order.</summary>
    public static float ToPercentClamp01(float val, float min, float max) =>
        Clamp01(ToPercent(val, MathF.Min(min, max), MathF.Max(min, max)));

    public static float FromRelative(float relative, float min, float max) => min + (max - min) * Clamp01(relative);
    public static float ToRelative(float value, float min, float max) => Clamp01((value - min) / (max - min));

    public static double Clamp01(double value) => value < 0 ? 0 : value > 1 ? 1 : value;

    /// <summary>Clamps a value. The bounds may be in either order.</summary>
    public static double Clamp(double value, double min, double max) =>
        Math.Max(Math.Min(value, Math.Max(min, max)), Math.Min(min, max));

    public static double Lerp(double a, double b, double value) => a + (b - a) * value;

    public static double InverseLerp(double a, double b, double value) =>
        EqualsByEpsilon(a, b) ? 0 : (value - a) / (b - a);

    /// <summary>Converts to the nearest float; values out of range become the largest or smallest one.</summary>
    public static float ToFloat(double value) => (float)Math.Clamp(value, float.MinValue, float.MaxValue);

    /// <summary>Steps through a cyclic range. A step may wrap around once.</summary>
    public static int RouletteStep(int value, int step, int min, int max)
    {
        int count = max - min + 1;
        value += step;
        if (value < min)
            value += count;
        return value > max ? value - count : value;
    }

    public static float NormalizeAngle180(float a)
    {
        a %= 360;
        return a > 180 ? a - 360 : a < -180 ? a + 360 : a;
    }

    public static float NormalizeAngle360(float angle)
    {
        angle %= 360;
        return angle < 0 ? angle + 360 : angle;
    }

    /// <summary>Converts a fraction to thousandths, the format that the back end uses.</summary>
    public static int ToServerValue(float f)
    {
        f *= 1000;
        return float.IsPositiveInfinity(f) ? int.MinValue : (int)f;
    }

    public static float FromServerValue(int i) => i / 1000f;

    /// <summary>Whether two rectangles overlap or touch.</summary>
    public static bool Intersect(RectangleF rect1, RectangleF rect2) =>
        rect1.Left <= rect2.Right && rect1.Right >= rect2.Left &&
        rect1.Top <= rect2.Bottom && rect1.Bottom >= rect2.Top;

    public static bool Intersect(RectangleF rect, Vector3 point) =>
        rect.Left <= point.X && point.X <= rect.Right && rect.Top <= point.Y && point.Y <= rect.Bottom;

    public static bool Contains(RectangleF r1, RectangleF r2) => r1.Contains(r2);

    /// <summary>Whether two segments cross. Touching or overlapping does not count.</summary>
    public static bool SegmentsIntersect(Vector2 s1p1, Vector2 s1p2, Vector2 s2p1, Vector2 s2p2) =>
        Side(s2p1, s2p2, s1p1) * Side(s2p1, s2p2, s1p2) < 0 && Side(s1p1, s1p2, s2p1) * Side(s1p1, s1p2, s2p2) < 0;

    public static bool SegmentsIntersectExceptEndPoints(Vector2 s1p1, Vector2 s1p2, Vector2 s2p1, Vector2 s2p2) =>
        s1p1 != s2p1 && s1p1 != s2p2 && s1p2 != s2p1 && s1p2 != s2p2 && SegmentsIntersect(s1p1, s1p2, s2p1, s2p2);

    private static float Clamp01(float value) => value < 0 ? 0 : value > 1 ? 1 : value;

    // Positive on one side of the line, negative on the other.
    private static float Side(Vector2 from, Vector2 to, Vector2 point)
    {
        Vector2 d = to - from;
        return d.X * point.Y - d.Y * point.X - (d.X * from.Y - d.Y * from.X);
    }
}
