using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Presentation;

/// <summary>Decals to try the projection with.</summary>
internal static class DecalSamples
{
    private static readonly TextStyle Digits = new(170, 900, 75);

    /// <summary>Returns a decal in its own colours: a start number on a disc.</summary>
    public static Texture2D Number(string number) => Texture2D.Paint(256, 256, canvas =>
    {
        canvas.Clear();
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawCircle(128, 128, 124, paint);
        paint.Color = new(0x12, 0x14, 0x1C);
        using var text = new TextBlock { Text = number, Style = Digits };
        text.Draw(canvas, new(0, 0, 256, 256), Align.Center, paint);
    }, mipmaps: true);

    /// <summary>Returns a decal that can be coloured: a stripe that tapers towards the front.</summary>
    public static Texture2D Flash() => Texture2D.Paint(512, 64, canvas =>
    {
        canvas.Clear();
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var shape = SKPath.ParseSvgPathData("M0 38 L500 8 L512 44 L240 50 L250 58 L200 60 L204 52 Z");
        canvas.DrawPath(shape, paint);
    }, mipmaps: true);
}
