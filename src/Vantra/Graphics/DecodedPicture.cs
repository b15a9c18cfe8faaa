namespace Vantra;

/// <summary>A decoded picture file, as a texture needs it. It can be created on any thread.</summary>
/// <param name="Pixels">Red, green, blue, alpha by rows from the bottom; the colours are multiplied by alpha.</param>
/// <param name="Mipmaps">The picture at half the size, a quarter, and so on. Software renderers take far longer to create them.</param>
internal sealed record DecodedPicture(int Width, int Height, byte[] Pixels, byte[][] Mipmaps)
{
    /// <summary>Null when the bytes are no PNG, JPEG or WebP.</summary>
    public static DecodedPicture? From(ReadOnlySpan<byte> file, bool mipmaps)
    {
        using var bitmap = PictureFile.Decode(file);
        if (bitmap is null) return null;
        var rows = bitmap.GetPixelSpan();
        var row = bitmap.RowBytes;
        var pixels = new byte[rows.Length];
        for (var at = 0; at < rows.Length; at += row) rows.Slice(at, row).CopyTo(pixels.AsSpan(rows.Length - row - at));
        return new(bitmap.Width, bitmap.Height, pixels, mipmaps ? [.. CreateMipmaps(pixels, bitmap.Width, bitmap.Height)] : []);
    }

    public static IEnumerable<byte[]> CreateMipmaps(byte[] pixels, int width, int height)
    {
        while (width > 1 || height > 1)
        {
            pixels = Halve(pixels, width, height);
            (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
            yield return pixels;
        }
    }

    private static byte[] Halve(byte[] from, int width, int height)
    {
        var (right, up) = (width > 1 ? 4 : 0, height > 1 ? width * 4 : 0); // to the neighbours that share the new pixel
        var (newWidth, newHeight) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        var to = new byte[newWidth * newHeight * 4];
        for (int y = 0, i = 0; y < newHeight; y++)
            for (var x = 0; x < newWidth; x++)
            {
                var at = (y * 2 * width + x * 2) * 4;
                for (var c = 0; c < 4; c++, at++)
                    to[i++] = (byte)((from[at] + from[at + right] + from[at + up] + from[at + up + right] + 2) / 4);
            }
        return to;
    }
}
