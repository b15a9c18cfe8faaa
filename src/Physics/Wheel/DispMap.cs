using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Bumps of the road: one tile of smooth hills, repeated over the whole plane. It comes from a fixed seed, so that
/// every car meets the same bumps in the same place on every machine. Rows run along the world's z, columns along its x.
/// </summary>
public sealed class DispMap
{
    public const int SizeX = 128;
    public const int SizeY = 128;

    private readonly Fix64[] _map = new Fix64[SizeX * SizeY];

    public DispMap() => GenerateMap(new MTRandom());

    /// <summary>The map used by all wheels. It is created when the first wheel drives on a bumpy road.</summary>
    public static DispMap Shared => Holder.Map;

    /// <summary>
    /// Returns the height at a position in the world, between <paramref name="ampMin"/> and
    /// <paramref name="ampMax"/>. The range is the area that one tile covers.
    /// </summary>
    public Fix64 GetValue(
        Fix64 x, Fix64 y, Fix64 ampMin, Fix64 ampMax,
        Fix64 rangeMinX, Fix64 rangeMinY, Fix64 rangeMaxX, Fix64 rangeMaxY)
    {
        Fix64 column = ToCells((x - rangeMinX) / (rangeMaxX - rangeMinX), (Fix64)SizeX);
        Fix64 row = ToCells((y - rangeMinY) / (rangeMaxY - rangeMinY), (Fix64)SizeY);
        int ix = (int)(long)column, iy = (int)(long)row;
        Fix64 tx = column - Fix64.Floor(column), ty = row - Fix64.Floor(row);

        Fix64 left = Cell(iy, ix) * (Fix64.One - ty) + Cell(iy + 1, ix) * ty;
        Fix64 right = Cell(iy, ix + 1) * (Fix64.One - ty) + Cell(iy + 1, ix + 1) * ty;
        Fix64 height = left * (Fix64.One - tx) + right * tx;
        return ampMin + height * (ampMax - ampMin);
    }

    /// <summary>
    /// Wraps an index into the tile. Negative indices are one cell lower than the
    /// mathematical remainder; the hills at the seam depend on that.
    /// </summary>
    public static int WrapInt(int val, int size) => val >= 0 ? val % size : size - 1 - -val % size;

    // A cell's height applies at its centre.
    private static Fix64 ToCells(Fix64 share, Fix64 size) => (share - FConst.F0_5 / size) * size;

    private ref Fix64 Cell(int row, int column) => ref _map[WrapInt(row, SizeY) * SizeX + WrapInt(column, SizeX)];

    private void GenerateMap(MTRandom random)
    {
        PutHills(random, count: 10, heights: 2000, size: 20);
        PutHills(random, count: 20, heights: 1500, size: 15);
        PutHills(random, count: 50, heights: 600, size: 5);

        // Smoothed in place: each cell uses the smoothed values of the cells before it.
        for (int hy = 0; hy < SizeY; hy++)
        {
            for (int hx = 0; hx < SizeX; hx++)
                Cell(hy, hx) = Smooth(hx, hy, size: 5);
        }
    }

    private void PutHills(MTRandom random, int count, uint heights, int size)
    {
        for (int i = 0; i < count; i++)
        {
            int hx = (int)(random.Next() % SizeX);
            int hy = (int)(random.Next() % SizeY);
            PutHill(hx, hy, (Fix64)(random.Next() % heights) / (Fix64)999, size);
        }
    }

    private void PutHill(int hx, int hy, Fix64 height, int size)
    {
        for (int y = hy - size; y <= hy + size; y++)
        {
            for (int x = hx - size; x <= hx + size; x++)
            {
                Fix64 d = Distance(x - hx, y - hy, size);
                if (d <= FConst.F1_001)
                    Cell(y, x) += height * (Fix64.One - d * d);
            }
        }
    }

    private Fix64 Smooth(int hx, int hy, int size)
    {
        Fix64 sum = Fix64.Zero, weights = Fix64.Zero;
        for (int y = hy - size; y <= hy + size; y++)
        {
            for (int x = hx - size; x <= hx + size; x++)
            {
                Fix64 d = Distance(x - hx, y - hy, size);
                if (d > FConst.F1_001)
                    continue;
                weights += Fix64.One - d;
                sum += (Fix64.One - d) * Cell(y, x);
            }
        }
        return Fix64.Min(sum / weights, Fix64.One);
    }

    private static Fix64 Distance(int dx, int dy, int size) => Fix64.Sqrt((Fix64)(dx * dx + dy * dy)) / (Fix64)size;

    private static class Holder
    {
        public static readonly DispMap Map = new();
    }
}
