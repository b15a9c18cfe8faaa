using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A progress bar, with a possible gain.</summary>
public sealed class ProgressBar : Graphic
{
    private const float LeastGain = 8;

    /// <summary>0 to 1.</summary>
    [Authored] public float Value { get; set => SetPaint(ref field, value); }

    /// <summary>The value after the gain. The part between both is lime.</summary>
    [Authored] public float Gain { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var radius = box.Height / 2;
        painter.Fill(box, Style.Track, radius);
        var value = Value > 0 ? Along(Value) : box.Left;
        if (Gain > Value)
        {
            // A small gain must stay visible; in a full bar it takes its space from the value.
            var gain = MathF.Min(box.Right, MathF.Max(Along(Gain), value + LeastGain));
            value = MathF.Min(value, gain - LeastGain);
            painter.Fill(box with { Right = gain }, Style.Go, radius);
        }
        if (value > box.Left) painter.Fill(box with { Right = value }, Color, radius);

        float Along(float share) => box.Left + MathF.Max(box.Height, box.Width * Math.Clamp(share, 0, 1));
    }
}
