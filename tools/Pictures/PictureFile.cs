using SkiaSharp;

namespace Pictures;

internal static class PictureFile
{
    private static readonly SKWebpEncoderOptions Format = new(SKWebpEncoderCompression.Lossy, 90);

    public static void Save(string address, SKImage picture)
    {
        var path = $"content/{address}.webp";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using (picture)
        using (var pixels = picture.PeekPixels())
        using (var file = File.Create(path))
            if (!pixels.Encode(file, Format)) throw new IOException($"{path} cannot be encoded.");
        Console.WriteLine($"{path} {new FileInfo(path).Length / 1024} kB");
    }
}
