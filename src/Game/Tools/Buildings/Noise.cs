namespace QVX.Tools.Buildings;

/// <summary>Smooth noise that is the same at every call.</summary>
internal static class Noise
{
    private static readonly byte[] Order = Shuffle();

    /// <returns>0 to 1.</returns>
    public static float Perlin(float x, float y)
    {
        var (left, below) = (MathF.Floor(x), MathF.Floor(y));
        var (cellX, cellY, atX, atY) = ((int)left, (int)below, x - left, y - below);
        var (easeX, easeY) = (Ease(atX), Ease(atY));
        var low = float.Lerp(Slope(cellX, cellY, atX, atY), Slope(cellX + 1, cellY, atX - 1, atY), easeX);
        var high = float.Lerp(Slope(cellX, cellY + 1, atX, atY - 1), Slope(cellX + 1, cellY + 1, atX - 1, atY - 1), easeX);
        return Math.Clamp((float.Lerp(low, high, easeY) + 1) / 2, 0, 1);
    }

    private static float Slope(int cellX, int cellY, float x, float y)
    {
        var (sin, cos) = MathF.SinCos(Order[(Order[cellX & 255] + cellY) & 255] * MathF.Tau / 256);
        return (x * cos + y * sin) * MathF.Sqrt(2);
    }

    private static float Ease(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static byte[] Shuffle()
    {
        byte[] order = [.. Enumerable.Range(0, 256).Select(i => (byte)i)];
        new Random(1).Shuffle(order);
        return order;
    }
}
