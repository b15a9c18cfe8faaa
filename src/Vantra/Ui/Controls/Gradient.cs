using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A fill that runs from one colour to another: behind a colour slider, or as a veil over a scene.</summary>
public sealed class Gradient : Graphic
{
    private BoxStyle? _style;

    /// <summary>At the left, or at the top.</summary>
    [Authored] public Color First { get; set { SetPaint(ref field, value); _style = null; } } = Color.White;
    [Authored] public Color Second { get; set { SetPaint(ref field, value); _style = null; } } = Color.Black;
    [Authored] public bool IsUpright { get; set { SetPaint(ref field, value); _style = null; } }
    [Authored] public float Radius { get; set { SetPaint(ref field, value); _style = null; } }

    protected internal override void Draw(Painter painter, SKRect box) =>
        painter.Box(_style ??= BoxStyle.Gradient(First, Second) with { RunsAcross = !IsUpright, Radius = Radius }, box);
}
