namespace QVX.Presentation.Models;

/// <summary>Smooth steps, and rounded intersections and unions of solids that are given as distance functions.</summary>
internal static class Smooth
{
    public static double Step(double from, double to, double x)
    {
        var t = Math.Clamp((x - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    public static double Mix(double a, double b, double t) => a + (b - a) * t;

    /// <summary>Intersection of two solids; the edge between them is rounded over about <paramref name="k"/>.</summary>
    public static double Max(double a, double b, double k)
    {
        var h = k - Math.Abs(a - b);
        if (h <= 0) return Math.Max(a, b);
        h /= k;
        return Math.Max(a, b) + k * h * h * h / 6;
    }

    /// <summary>Union of two solids, their inner corner filled.</summary>
    public static double Min(double a, double b, double k) => -Max(-a, -b, k);
}
