using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A texture or a render target in the interface: a car that turns in a window, a downloaded picture.</summary>
public sealed class RawImage : Graphic, IHasContentSize
{
    private const uint Texture2DKind = 0x0DE1, Rgba8 = 0x8058;

    /// <summary>If null, the <see cref="Sprite"/> is drawn instead.</summary>
    [Authored(Optional = true)] public Texture? Texture { get; set => SetLayout(ref field, value); }

    /// <summary>For pictures that are drawn by code. Callers need not know which ones are.</summary>
    [Authored(Optional = true)] public Sprite? Sprite { get; set => SetLayout(ref field, value); }

    /// <summary>The visible part, in shares from the lower left. It stays when the texture changes.</summary>
    [Authored] public Area Window { get; set => SetPaint(ref field, value); } = new(0, 0, 1, 1);

    [Authored] public float Radius { get; set => SetPaint(ref field, value); }

    public float ContentWidth => Texture.Exists() ? Texture.Width * Window.Width : 0;
    public float ContentHeight(float width) => Texture.Exists() ? Texture.Height * Window.Height : 0;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (!Texture.Exists())
        {
            if (Sprite is Picture picture) picture.Draw(painter, box, OwnColor, Radius);
            else Sprite?.Draw(painter, box, OwnColor);
        }
        if (!Texture.Exists() || painter.Context is not { } context || Vantra.Graphics.World.Device is not { } device) return;

        // Getting the texture may upload or resolve it, which changes the OpenGL state that Skia caches.
        context.Flush();
        var handle = Texture.HandleFor(device);
        context.ResetContext();

        using var texture = new GRBackendTexture(Texture.Width, Texture.Height, Texture.HasMipmaps, new GRGlTextureInfo(Texture2DKind, handle, Rgba8));
        using var image = SKImage.FromTexture(context, texture, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (image is null) return;
        var source = new SKRect(
            Window.X * image.Width, (1 - Window.Max.Y) * image.Height, Window.Max.X * image.Width, (1 - Window.Y) * image.Height);
        painter.Picture(image, source, box, OwnColor ?? Color.White, Radius);
        painter.Textures?.Add(Texture);
        if (Texture is RenderTarget) MarkPaint(); // its content changes without notice
    }
}
