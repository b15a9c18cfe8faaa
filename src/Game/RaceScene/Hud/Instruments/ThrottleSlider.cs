using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Shows how far the throttle is open, from the bottom up. The finger may move anywhere in the right half of the window.</summary>
public sealed class ThrottleSlider : Graphic
{
    private static readonly BoxStyle Track = new()
    {
        Fill = Style.Ink.WithAlpha(.85f), Radius = 12, Edge = 2, EdgeColor = Color.White.WithAlpha(.16f),
    };

    /// <summary>0 to 1.</summary>
    public float Value { get; set => SetPaint(ref field, value); }

    protected override void Draw(Painter painter, SKRect box)
    {
        const float inset = 8, handle = 12;
        painter.Box(Track, box);
        var room = box.Height - 2 * inset - handle;
        var top = box.Bottom - inset - handle - room * Math.Clamp(Value, 0, 1);
        var inner = new SKRect(box.Left + inset, top, box.Right - inset, box.Bottom - inset);
        painter.Fill(inner, Color.Lerp(Style.Go.WithAlpha(.35f), Style.Go, Value), 6);
        painter.Fill(inner with { Bottom = top + handle }, Style.Text, 4);
        Icon.Pedal.Draw(painter, new SKRect(box.MidX - 18, box.Bottom - 56, box.MidX + 18, box.Bottom - 20), Value > .2f ? Style.Ink : Style.SecondText);
    }
}
