using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A value as a ring, clockwise from the top, or an arc that rotates during a search.</summary>
public sealed class ProgressRing : Graphic
{
    /// <summary>0 to 1.</summary>
    [Authored] public float Value { get; set => SetPaint(ref field, value); }
    [Authored] public float Width { get; set => SetPaint(ref field, value); } = 8;

    /// <summary>Where the arc begins: degrees from the top, clockwise.</summary>
    [Authored] public float Start { get; set => SetPaint(ref field, value); }

    /// <summary>Seconds for one rotation of the arc; 0 for none.</summary>
    [Authored] public float TurnSeconds { get; set => SetPaint(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var start = Start;
        if (TurnSeconds > 0)
        {
            start += (float)(GameTime.UnscaledNow / TurnSeconds % 1) * 360;
            MarkPaint();
        }
        var radius = (MathF.Min(box.Width, box.Height) - Width) / 2;
        painter.Arc(new(box.MidX, box.MidY), radius, Width, 0, 360, Style.Track);
        if (Value > 0) painter.Arc(new(box.MidX, box.MidY), radius, Width, start, 360 * MathF.Min(Value, 1), Color);
    }
}
