using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A colour at its place along a <see cref="Gradient"/>, from 0 to 1.</summary>
public readonly record struct GradientStop(float At, Color Color);

/// <summary>A fill that runs from one colour to others: behind a colour slider, or as a veil over a scene.</summary>
public sealed class Gradient : Graphic
{
    /// <summary>All hues, from red to red.</summary>
    public static readonly IReadOnlyList<GradientStop> Hues =
        [.. Enumerable.Range(0, 7).Select(i => new GradientStop(i / 6f, Color.FromHsv(i / 6f, 1, 1)))];

    private BoxStyle? _style;
    private SKShader? _shader;

    /// <summary>The colour at the left or, if upright, at the top.</summary>
    [Authored] public Color First { get; set => Set(ref field, value); } = Color.White;
    [Authored] public Color Second { get; set => Set(ref field, value); } = Color.Black;

    /// <summary>If set, used instead of the two colours; in ascending order.</summary>
    [Authored(Optional = true)] public IReadOnlyList<GradientStop>? Stops { get; set => Set(ref field, value); }

    [Authored] public bool IsUpright { get; set => Set(ref field, value); }
    [Authored] public float Radius { get; set => Set(ref field, value); }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        if (Stops is null) painter.Box(_style ??= BoxStyle.Gradient(First, Second) with { RunsAcross = !IsUpright, Radius = Radius }, box);
        else painter.Shade(_shader ??= Make(Stops), new(0, 0, 1, 1), box, Radius);
    }

    protected override void OnDestroyed()
    {
        _shader?.Dispose();
        base.OnDestroyed();
    }

    private SKShader Make(IReadOnlyList<GradientStop> stops) => SKShader.CreateLinearGradient(
        new(0, 0), IsUpright ? new(0, 1) : new(1, 0),
        [.. stops.Select(stop => stop.Color.ToSkia())], [.. stops.Select(stop => stop.At)], SKShaderTileMode.Clamp);

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _style = null;
        _shader?.Dispose();
        _shader = null;
        MarkPaint();
    }
}
