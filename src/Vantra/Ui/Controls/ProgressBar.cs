using SkiaSharp;

namespace Vantra.Ui;

/// <summary>How much of something there is, and what would be gained.</summary>
public sealed class ProgressBar : Graphic
{
    /// <summary>0 to 1.</summary>
    [Authored] public float Value { get; set => SetPaint(ref field, value); }

    /// <summary>Where the value would go: the piece between is lime.</summary>
    [Authored] public float Gain { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var radius = box.Height / 2;
        painter.Fill(box, Style.Track, radius);
        if (Gain > Value) painter.Fill(box with { Right = Along(Gain) }, Style.Go, radius);
        if (Value > 0) painter.Fill(box with { Right = Along(Value) }, Color, radius);

        float Along(float share) => box.Left + MathF.Max(box.Height, box.Width * Math.Clamp(share, 0, 1));
    }
}
