using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Which part of an image is shown, for gauges.</summary>
public enum ImageFill
{
    Whole,
    FromLeft, FromRight, FromBottom, FromTop,

    /// <summary>A sector round the middle.</summary>
    Ring,
}

/// <summary>A sprite, or without one a plain rectangle in a colour: a line, a bar, an overlay.</summary>
public sealed class Image : Graphic, IHasContentSize
{
    [Authored(Optional = true)] public Sprite? Sprite { get; set => SetPaint(ref field, value); }

    /// <summary>Corner radius of the plain rectangle and of pictures.</summary>
    [Authored] public float Radius { get; set => SetPaint(ref field, value); }

    /// <summary>Whether the sides of the plain rectangle are slanted.</summary>
    [Authored] public bool IsSlanted { get; set => SetPaint(ref field, value); }

    /// <summary>Width of an icon's lines on its grid of 24; large icons need thinner ones.</summary>
    [Authored] public float LineWidth { get; set => SetPaint(ref field, value); } = Icon.Line;

    [Authored] public ImageFill Fill { get; set => SetPaint(ref field, value); }

    /// <summary>0 to 1.</summary>
    [Authored] public float FillAmount { get; set => SetPaint(ref field, Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>Where a ring begins: degrees from the top, clockwise. 180 is the bottom.</summary>
    [Authored] public float FillOrigin { get; set => SetPaint(ref field, value); }
    [Authored] public bool FillsCounterclockwise { get; set => SetPaint(ref field, value); }

    /// <summary>The edges of a picture that keep their size while the middle stretches, in its pixels.</summary>
    [Authored] public Padding Slices { get; set => SetPaint(ref field, value); }

    /// <summary>Repeats a picture at its own size along the image.</summary>
    [Authored] public bool IsTiled { get; set => SetPaint(ref field, value); }

    public float ContentWidth => (Sprite as Picture)?.Size.Width ?? 0;
    public float ContentHeight(float width) => (Sprite as Picture)?.Size.Height ?? 0;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (Fill == ImageFill.Whole || FillAmount >= 1)
        {
            DrawWhole(painter, box);
            return;
        }
        if (FillAmount <= 0) return;
        painter.Canvas.Save();
        Clip(painter, box);
        DrawWhole(painter, box);
        painter.Canvas.Restore();
    }

    private void DrawWhole(Painter painter, SKRect box)
    {
        switch (Sprite)
        {
            case null:
                painter.Fill(box, Color, Radius, IsSlanted);
                break;
            case Picture picture when IsTiled:
                picture.DrawTiled(painter, box, OwnColor);
                break;
            case Picture picture when Slices != default:
                picture.DrawSliced(painter, box, OwnColor, Slices);
                break;
            case Picture picture:
                picture.Draw(painter, box, OwnColor, Radius);
                break;
            case Icon icon:
                icon.Draw(painter, box, OwnColor, LineWidth);
                break;
            case var sprite:
                sprite.Draw(painter, box, OwnColor);
                break;
        }
    }

    private void Clip(Painter painter, SKRect box)
    {
        if (Fill == ImageFill.Ring)
        {
            var radius = box.Width + box.Height;
            var circle = new SKRect(box.MidX - radius, box.MidY - radius, box.MidX + radius, box.MidY + radius);
            using var builder = new SKPathBuilder();
            builder.MoveTo(box.MidX, box.MidY);
            builder.ArcTo(circle, FillOrigin - 90, (FillsCounterclockwise ? -360 : 360) * FillAmount, false);
            builder.Close();
            using var sector = builder.Detach();
            painter.Canvas.ClipPath(sector, antialias: true);
            return;
        }
        var (width, height) = (box.Width * FillAmount, box.Height * FillAmount);
        painter.Canvas.ClipRect(painter.Snap(Fill switch
        {
            ImageFill.FromLeft => box with { Right = box.Left + width },
            ImageFill.FromRight => box with { Left = box.Right - width },
            ImageFill.FromBottom => box with { Top = box.Bottom - height },
            _ => box with { Bottom = box.Top + height },
        }));
    }
}
