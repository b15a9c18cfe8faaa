namespace QVX.Packing;

/// <summary>An image whose pixels are read and written in blocks, in rows from bottom to top.</summary>
public interface IPixelBlocks<TPixel>
{
    int Width { get; }
    int Height { get; }

    TPixel[] GetPixels(int x, int y, int blockWidth, int blockHeight);
    void SetPixels(int x, int y, int blockWidth, int blockHeight, TPixel[] colors);

    /// <summary>Applies the written pixels.</summary>
    void Apply();
}

/// <summary>
/// Fills the padding around the tiles of an atlas, so that texture filtering does not blend in colours of neighbouring tiles: with
/// the opposite side of a repeating tile, otherwise with the tile's own edge.
/// </summary>
public static class EdgeBleeding
{
    /// <param name="texturePositions">The tiles in relative coordinates.</param>
    public static void BleedEdges<TPixel>(IPixelBlocks<TPixel> texture, int padding, IEnumerable<UVRect> texturePositions, bool repeatingTextures)
    {
        if (padding == 0) return;

        foreach (var position in texturePositions)
        {
            var tile = new Tile(
                Pixel(position.X, texture.Width), Pixel(position.Right, texture.Width), Pixel(position.Width, texture.Width),
                Pixel(position.Y, texture.Height), Pixel(position.Top, texture.Height), Pixel(position.Height, texture.Height));
            if (repeatingTextures) Repeat(texture, tile, padding / 2);
            else Stretch(texture, tile, padding / 2);
        }
        texture.Apply();
    }

    /// <summary>Offsets a position and wraps it around.</summary>
    public static int OffsetPos(int pos, int offset, int max) => pos + offset > max ? pos + offset - max : pos + offset < 0 ? pos + offset + max : pos + offset;

    private static void Repeat<TPixel>(IPixelBlocks<TPixel> texture, Tile tile, int p)
    {
        var (x0, x1, w, y0, y1, h) = tile;
        var (left, below) = (OffsetPos(x0, -p, texture.Width), OffsetPos(y0, -p, texture.Height));
        var (right, top) = (OffsetPos(x1, -p, texture.Width), OffsetPos(y1, -p, texture.Height));
        ((int X, int Y) To, (int X, int Y) From, int Width, int Height)[] blocks =
        [
            ((left, y1), (right, y0), p, p), ((x0, y1), (x0, y0), w, p), ((x1, y1), (x0, y0), p, p),
            ((left, y0), (right, y0), p, h), ((x1, y0), (x0, y0), p, h),
            ((left, below), (right, top), p, p), ((x0, below), (x0, top), w, p), ((x1, below), (x0, top), p, p),
        ];
        // All blocks are read before the first is written, since some overlap.
        var pixels = blocks.Select(block => texture.GetPixels(block.From.X, block.From.Y, block.Width, block.Height)).ToArray();
        for (var i = 0; i < blocks.Length; i++)
            Write(texture, blocks[i].To.X, blocks[i].To.Y, blocks[i].Width, blocks[i].Height, pixels[i]);
    }

    private static void Stretch<TPixel>(IPixelBlocks<TPixel> texture, Tile tile, int p)
    {
        var (x0, x1, w, y0, y1, h) = tile;
        if (w == 0 || h == 0) return;

        var top = texture.GetPixels(x0, y1 - 1, w, 1);
        var bottom = texture.GetPixels(x0, y0, w, 1);
        var right = texture.GetPixels(x1 - 1, y0, 1, h);
        var left = texture.GetPixels(x0, y0, 1, h);
        var (outside, below) = (OffsetPos(x0, -p, texture.Width), OffsetPos(y0, -p, texture.Height));

        Write(texture, x0, y1, w, p, StretchPaddingH(top, p));
        Write(texture, x0, below, w, p, StretchPaddingH(bottom, p));
        Write(texture, outside, y0, p, h, StretchPaddingV(left, p));
        Write(texture, x1, y0, p, h, StretchPaddingV(right, p));
        Write(texture, outside, y1, p, p, Enumerable.Repeat(top[0], p * p).ToArray());
        Write(texture, x1, y1, p, p, Enumerable.Repeat(top[^1], p * p).ToArray());
        Write(texture, outside, below, p, p, Enumerable.Repeat(bottom[0], p * p).ToArray());
        Write(texture, x1, below, p, p, Enumerable.Repeat(bottom[^1], p * p).ToArray());
    }

    private static TPixel[] StretchPaddingH<TPixel>(TPixel[] row, int times) => [.. Enumerable.Repeat(row, times).SelectMany(pixels => pixels)];
    private static TPixel[] StretchPaddingV<TPixel>(TPixel[] column, int times) => [.. column.SelectMany(pixel => Enumerable.Repeat(pixel, times))];

    /// <summary>Writes the part of a block that lies inside the texture.</summary>
    private static void Write<TPixel>(IPixelBlocks<TPixel> texture, int x, int y, int width, int height, TPixel[] pixels)
    {
        var (visibleWidth, visibleHeight) = (Math.Min(width, texture.Width - x), Math.Min(height, texture.Height - y));
        if (visibleWidth <= 0 || visibleHeight <= 0) return;
        texture.SetPixels(x, y, visibleWidth, visibleHeight, [.. Enumerable.Range(0, visibleHeight).SelectMany(row => pixels[(row * width)..(row * width + visibleWidth)])]);
    }

    private static int Pixel(float part, int size) => Math.Clamp((int)(part * size), 0, size - 1);

    private readonly record struct Tile(int Left, int Right, int Width, int Bottom, int Top, int Height);
}
