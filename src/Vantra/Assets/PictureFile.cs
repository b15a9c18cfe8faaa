using SkiaSharp;

namespace Vantra;

/// <summary>Reads PNG, JPEG and WebP files, on any thread.</summary>
internal static class PictureFile
{
    /// <summary>Decodes a picture to RGBA with premultiplied alpha, in rows from the top; returns null when the bytes are no picture.</summary>
    public static SKBitmap? Decode(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return null;
        // With an explicit colour space: otherwise the dark areas of files that carry a gamma value would be too light.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul, SKColorSpace.CreateSrgb());
        var bitmap = new SKBitmap(info);
        if (codec.GetPixels(info, bitmap.GetPixels()) is SKCodecResult.Success or SKCodecResult.IncompleteInput) return bitmap;
        bitmap.Dispose();
        return null;
    }
}
