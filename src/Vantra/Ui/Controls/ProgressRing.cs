using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A value as a ring, clockwise from the top.</summary>
public sealed class ProgressRing : Graphic
{
    /// <summary>0 to 1.</summary>
    [Authored] public float Value { get; set => SetPaint(ref field, value); }
    [Authored] public float Width { get; set => SetPaint(ref field, value); } = 8;

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var radius = (MathF.Min(box.Width, box.Height) - Width) / 2;
        painter.Arc(new(box.MidX, box.MidY), radius, Width, 0, 360, Style.Track);
        if (Value > 0) painter.Arc(new(box.MidX, box.MidY), radius, Width, 0, 360 * MathF.Min(Value, 1), Color);
    }
}
