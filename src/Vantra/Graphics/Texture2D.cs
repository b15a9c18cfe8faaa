using System.Buffers.Binary;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Vantra;

/// <summary>A picture whose pixels code can read and write; they reach the device with <see cref="Apply"/>.</summary>
public sealed class Texture2D : Texture
{
    private readonly bool _mipmaps;
    private byte[] _pixels;
    private uint _handle;
    private bool _changed = true;

    public Texture2D(int width, int height, bool mipmaps = false)
    {
        Width = width;
        Height = height;
        _mipmaps = mipmaps;
        _pixels = new byte[width * height * 4];
    }

    /// <summary>Red, green, blue, alpha by rows from the bottom.</summary>
    public Span<byte> Pixels => _pixels;

    private protected override bool HasMipmaps => _mipmaps;

    /// <summary>A PNG or JPEG; null when the bytes are neither.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, bool mipmaps = false)
    {
        using var bitmap = PictureFile.Decode(file, SKAlphaType.Unpremul);
        if (bitmap is null) return null;
        var texture = new Texture2D(bitmap.Width, bitmap.Height, mipmaps);
        CopyRowsUpsideDown(bitmap.GetPixelSpan(), texture._pixels, bitmap.RowBytes);
        return texture;
    }

    /// <summary>A picture drawn by code, y down as the canvas has it.</summary>
    public static Texture2D Paint(int width, int height, Action<SKCanvas> paint, bool mipmaps = false)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap)) paint(canvas);
        var texture = new Texture2D(width, height, mipmaps);
        CopyRowsUpsideDown(bitmap.GetPixelSpan(), texture._pixels, width * 4);
        return texture;
    }

    public byte[] EncodePng()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var rows = new byte[_pixels.Length];
        CopyRowsUpsideDown(_pixels, rows, info.RowBytes);
        using var image = SKImage.FromPixelCopy(info, rows);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    public Color GetPixel(int x, int y)
    {
        var pixel = _pixels.AsSpan((y * Width + x) * 4, 4);
        return Color.FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
    }

    public void SetPixel(int x, int y, Color color) =>
        BinaryPrimitives.WriteUInt32BigEndian(_pixels.AsSpan((y * Width + x) * 4), color.ToRgba32());

    /// <summary>Hands the pixels to the device at the next use.</summary>
    public void Apply() => _changed = true;

    /// <summary>Takes what a target (null: the screen) shows, and its size.</summary>
    public void Read(RenderTarget? source)
    {
        (Width, Height) = source is null ? Graphics.ScreenSize : (source.Width, source.Height);
        if (_pixels.Length != Width * Height * 4) _pixels = new byte[Width * Height * 4];
        Graphics.World.Device?.ReadPixels(source, _pixels, Width, Height);
        _changed = true;
    }

    private protected override unsafe uint Prepare(GraphicsDevice device)
    {
        var gl = device.Gl;
        if (Meet(device))
        {
            _handle = gl.GenTexture();
            _changed = true;
            ForgetParameters();
        }
        if (!_changed) return _handle;
        _changed = false;
        gl.BindTexture(TextureTarget.Texture2D, _handle);
        fixed (byte* pixels = _pixels)
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        if (_mipmaps) gl.GenerateMipmap(TextureTarget.Texture2D);
        return _handle;
    }

    protected override void OnDestroyed()
    {
        Device?.Gl.DeleteTexture(_handle);
        _pixels = [];
    }

    private static void CopyRowsUpsideDown(ReadOnlySpan<byte> from, Span<byte> to, int rowBytes)
    {
        for (int at = 0, last = to.Length - rowBytes; at <= last; at += rowBytes)
            from.Slice(at, rowBytes).CopyTo(to[(last - at)..]);
    }
}
