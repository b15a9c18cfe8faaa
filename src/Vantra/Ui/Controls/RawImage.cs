using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A texture or a render target in the interface: a car that turns in a window, a downloaded picture.</summary>
public sealed class RawImage : Graphic, IHasContentSize
{
    private const uint Texture2DKind = 0x0DE1, Rgba8 = 0x8058;

    /// <summary>Without one the <see cref="Sprite"/> is drawn, or nothing.</summary>
    [Authored(Optional = true)] public Texture? Texture { get; set => SetLayout(ref field, value); }

    /// <summary>For pictures that are drawn by code: who shows them need not know which those are.</summary>
    [Authored(Optional = true)] public Sprite? Sprite { get; set => SetLayout(ref field, value); }

    /// <summary>The part that is shown, in shares from the lower left; it outlives a change of texture.</summary>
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

        // Asking for the texture may upload or resolve it, which changes what Skia remembers of OpenGL's state.
        context.Flush();
        var handle = Texture.HandleFor(device);
        context.ResetContext();

        using var texture = new GRBackendTexture(Texture.Width, Texture.Height, Texture.HasMipmaps, new GRGlTextureInfo(Texture2DKind, handle, Rgba8));
        using var image = SKImage.FromTexture(context, texture, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (image is null) return;
        var source = new SKRect(
            Window.X * image.Width, (1 - Window.Max.Y) * image.Height, Window.Max.X * image.Width, (1 - Window.Y) * image.Height);
        painter.Picture(image, source, box, OwnColor ?? Color.White, Radius);
        if (Texture is RenderTarget) MarkPaint(); // its picture changes without a word
    }
}
