using System.Buffers.Binary;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Vantra;

/// <summary>A picture whose pixels code can read and write; they reach the device with <see cref="Apply"/>.</summary>
public sealed class Texture2D : Texture
{
    private readonly bool _mipmaps;
    private byte[] _pixels;
    private byte[][] _smaller = [];
    private uint _handle;
    private bool _changed = true;

    public Texture2D(int width, int height, bool mipmaps = false)
    {
        Width = width;
        Height = height;
        _mipmaps = mipmaps;
        _pixels = new byte[width * height * 4];
    }

    private Texture2D(DecodedPicture picture)
    {
        Width = picture.Width;
        Height = picture.Height;
        _pixels = picture.Pixels;
        _smaller = picture.Mipmaps;
        _mipmaps = _smaller.Length > 0;
    }

    /// <summary>Red, green, blue, alpha by rows from the bottom. In pictures for the interface the colours are multiplied by alpha.</summary>
    public Span<byte> Pixels => _pixels;

    internal override bool HasMipmaps => _mipmaps;

    /// <summary>Decodes a PNG, JPEG or WebP file; returns null for anything else.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, bool mipmaps = false) =>
        DecodedPicture.From(file, mipmaps) is { } picture ? new(picture) : null;

    /// <summary>Like <see cref="Decode"/>, but decodes on another thread.</summary>
    public static async Task<Texture2D?> DecodeAsync(byte[] file, bool mipmaps = false) =>
        await Task.Run(() => DecodedPicture.From(file, mipmaps)) is { } picture ? new(picture) : null;

    /// <summary>Creates a texture that code draws, with y down as on the canvas.</summary>
    public static Texture2D Paint(int width, int height, Action<SKCanvas> paint, bool mipmaps = false)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap)) paint(canvas);
        var texture = new Texture2D(width, height, mipmaps);
        CopyRowsUpsideDown(bitmap.GetPixelSpan(), texture._pixels, width * 4);
        if (mipmaps) texture.MakeMipmaps();
        return texture;
    }

    /// <summary>
    /// Computes the mipmaps from the pixels, on any thread. Otherwise the device does, which takes far
    /// longer with a software renderer.
    /// </summary>
    public void MakeMipmaps() => _smaller = [.. DecodedPicture.CreateMipmaps(_pixels, Width, Height)];

    public byte[] EncodePng()
    {
        using var image = ToImage();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>Returns a copy that can be drawn on a canvas.</summary>
    public SKImage ToImage()
    {
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var rows = new byte[_pixels.Length];
        CopyRowsUpsideDown(_pixels, rows, info.RowBytes);
        return SKImage.FromPixelCopy(info, rows);
    }

    public Color GetPixel(int x, int y)
    {
        var pixel = _pixels.AsSpan((y * Width + x) * 4, 4);
        return Color.FromBytes(pixel[0], pixel[1], pixel[2], pixel[3]);
    }

    public void SetPixel(int x, int y, Color color) =>
        BinaryPrimitives.WriteUInt32BigEndian(_pixels.AsSpan((y * Width + x) * 4), color.ToRgba32());

    /// <summary>Uploads the pixels to the device at the next use.</summary>
    public void Apply() => (_changed, _smaller) = (true, []);

    /// <summary>Copies the content and the size of a target (null: the screen).</summary>
    public void Read(RenderTarget? source)
    {
        (Width, Height) = source is null ? Graphics.ScreenSize : (source.Width, source.Height);
        if (_pixels.Length != Width * Height * 4) _pixels = new byte[Width * Height * 4];
        Graphics.World.Device?.ReadPixels(source, _pixels, Width, Height);
        Apply();
    }

    private protected override unsafe uint Prepare(GraphicsDevice device)
    {
        var gl = device.Gl;
        if (AttachTo(device))
        {
            _handle = gl.GenTexture();
            _changed = true;
            ForgetParameters();
        }
        if (!_changed) return _handle;
        _changed = false;
        gl.BindTexture(TextureTarget.Texture2D, _handle);
        Upload(0, _pixels);
        for (var i = 0; i < _smaller.Length; i++) Upload(i + 1, _smaller[i]);
        if (_mipmaps && _smaller.Length == 0) gl.GenerateMipmap(TextureTarget.Texture2D);
        return _handle;

        void Upload(int level, byte[] data)
        {
            fixed (byte* pixels = data)
                gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)Math.Max(Width >> level, 1), (uint)Math.Max(Height >> level, 1), 0,
                    PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
    }

    protected override void OnDestroyed()
    {
        Device?.Gl.DeleteTexture(_handle);
        (_pixels, _smaller) = ([], []);
    }

    private static void CopyRowsUpsideDown(ReadOnlySpan<byte> from, Span<byte> to, int rowBytes)
    {
        for (int at = 0, last = to.Length - rowBytes; at <= last; at += rowBytes)
            from.Slice(at, rowBytes).CopyTo(to[(last - at)..]);
    }
}
