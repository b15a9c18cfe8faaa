namespace Vantra;

/// <summary>Smooth random noise: nearby points have similar values, and a point always has the same value.</summary>
public static class Noise
{
    /// <summary>Returns 0 to 1, and .5 at whole numbers; repeats every 256 units.</summary>
    public static float Perlin(float x, float y)
    {
        var (left, low) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (dx, dy) = (x - left, y - low);
        var (shareX, shareY) = (Fade(dx), Fade(dy));
        var below = Maths.LerpUnclamped(Slope(left, low, dx, dy), Slope(left + 1, low, dx - 1, dy), shareX);
        var above = Maths.LerpUnclamped(Slope(left, low + 1, dx, dy - 1), Slope(left + 1, low + 1, dx - 1, dy - 1), shareX);
        return Math.Clamp(Maths.LerpUnclamped(below, above, shareY) * .7071f + .5f, 0, 1);
    }

    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// <summary>Returns the height at a distance from a grid point, on a slope in one of eight directions.</summary>
    private static float Slope(int x, int y, float dx, float dy)
    {
        var hash = (uint)((x & 255) * 374761393 + (y & 255) * 668265263);
        hash = (hash ^ hash >> 13) * 1274126177;
        return (hash >> 28 & 7) switch
        {
            0 => dx + dy,
            1 => dx - dy,
            2 => dy - dx,
            3 => -dx - dy,
            4 => dx * 1.4142f,
            5 => dx * -1.4142f,
            6 => dy * 1.4142f,
            _ => dy * -1.4142f,
        };
    }
}
