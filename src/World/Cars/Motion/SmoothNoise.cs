/*
 * Blends the values of the four grid corners around a point, each computed from a direction that
 * is hashed from the corner's coordinates alone. No state is kept, so equal inputs give equal
 * results.
 */
namespace QVX.Race;

/// <summary>Two-dimensional gradient noise from 0 to 1, ½ at whole numbers: idle motion that never repeats.</summary>
internal static class SmoothNoise
{
    public static float At(float x, float y)
    {
        int cellX = (int)MathF.Floor(x), cellY = (int)MathF.Floor(y);
        float u = x - cellX, v = y - cellY;
        var low = Mix(Slope(cellX, cellY, u, v), Slope(cellX + 1, cellY, u - 1, v), Ease(u));
        var high = Mix(Slope(cellX, cellY + 1, u, v - 1), Slope(cellX + 1, cellY + 1, u - 1, v - 1), Ease(u));
        return Math.Clamp(.5f + .7f * Mix(low, high, Ease(v)), 0, 1);
    }

    private static float Slope(int cellX, int cellY, float x, float y)
    {
        var hash = unchecked((uint)(cellX * 374761393 + cellY * 668265263));
        hash = unchecked((hash ^ (hash >> 13)) * 1274126177);
        // The upper 24 bits fit a float exactly, giving a share of a turn from 0 to just under 1.
        var (sin, cos) = MathF.SinCos((hash >> 8) / (float)(1 << 24) * MathF.Tau);
        return cos * x + sin * y;
    }

    /// <summary>
    /// Flat at 0 and 1, so the motion has no kink where cells meet.
    /// </summary>
    private static float Ease(float t) => t * t * t * (t * (6 * t - 15) + 10);

    private static float Mix(float a, float b, float share) => a + (b - a) * share;
}
