using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lamps of the city out of focus, doubled in the wet road: the ground of screens without a scene.</summary>
public sealed class NightLights : Graphic
{
    // Everything in it is soft, so a quarter of the pixels does.
    private const int Width = 480, Height = 270, Horizon = 165, Lamps = 46;

    private static readonly Color[] Colors =
        [Style.Nitro, Style.Rival, Color.Parse("#FFD9A0"), Color.Parse("#A8D8FF"), Color.White, Style.Wait, Color.Parse("#6A4BFF")];

    private Picture? _picture;
    private int _paintedSeed;

    /// <summary>Each number has lights of its own.</summary>
    [Authored] public int Seed { get; set => SetPaint(ref field, value); }

    protected override void Draw(Painter painter, SKRect box)
    {
        if (_picture is null || _paintedSeed != Seed)
        {
            _picture?.DestroyNow();
            (_picture, _paintedSeed) = (Picture.Paint("night", Width, Height, Paint), Seed);
        }
        // Wider or higher than the picture, the screen shows its middle.
        var scale = MathF.Max(box.Width / Width, box.Height / Height);
        var (width, height) = (Width * scale / 2, Height * scale / 2);
        painter.Canvas.Save();
        painter.Canvas.ClipRect(box);
        _picture.Draw(painter, new SKRect(box.MidX - width, box.MidY - height, box.MidX + width, box.MidY + height), null);
        painter.Canvas.Restore();
    }

    protected override void OnDestroyed()
    {
        _picture?.DestroyNow();
        base.OnDestroyed();
    }

    private void Paint(SKCanvas canvas)
    {
        canvas.Clear(Style.Night.ToSkia());
        Fill(canvas, new SKRect(0, 0, Width, Horizon), Color.Parse("#080B14"), Color.Parse("#1A1130"));
        Fill(canvas, new SKRect(0, Horizon, Width, Height), Color.Parse("#150D24"), Style.Night);
        var chance = new Random(Seed * 7919 + 11);
        for (var i = 0; i < Lamps; i++)
        {
            var color = Colors[chance.Next(Colors.Length)];
            // Near lamps are large, high and faint; the far ones line the horizon.
            var near = MathF.Pow(chance.NextSingle(), 2);
            var (x, above, size) = (chance.NextSingle() * Width, 4 + near * 62 + chance.NextSingle() * 8, 2 + near * 10);
            var strength = (.1f + chance.NextSingle() * .5f) * (1 - .65f * near);
            Lamp(canvas, x, Horizon - above, size, size, color.WithAlpha(strength), blur: .7f + near);
            Lamp(canvas, x, Horizon + above * .7f + 10, size * .8f + 1, size * 2.4f + 6, color.WithAlpha(strength * .4f), blur: 5);
        }
    }

    private static void Fill(SKCanvas canvas, SKRect box, Color top, Color bottom)
    {
        using var shader = SKShader.CreateLinearGradient(
            new(0, box.Top), new(0, box.Bottom), [top.ToSkia(), bottom.ToSkia()], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(box, paint);
    }

    private static void Lamp(SKCanvas canvas, float x, float y, float width, float height, Color color, float blur)
    {
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint { IsAntialias = true, Color = color.ToSkia(), MaskFilter = soft, BlendMode = SKBlendMode.Plus };
        canvas.DrawOval(x, y, width, height, paint);
    }
}
