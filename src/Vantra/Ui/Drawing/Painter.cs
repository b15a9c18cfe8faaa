using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Draws interface graphics. Boxes are in canvas units from the upper left corner of the canvas, y down; their sides and thin
/// edges are snapped to whole pixels of the window, unless something above them is rotated or scaled.
/// </summary>
public sealed class Painter
{
    /// <summary>How far a slanted shape shifts to the right per unit of height.</summary>
    public const float Slant = .2f;

    private static readonly SKSamplingOptions Sharp = new(SKFilterMode.Nearest);
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private PainterState _state = new() { Opacity = 1, Ink = Style.Text };

    private readonly SKPaint _fill = new() { IsAntialias = true };

    // A stroke without width adds nothing, but makes Skia fill the letters' outlines itself: Windows would snap them to whole pixels.
    private readonly SKPaint _type = new() { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 0 };
    private readonly SKPaint _line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke };
    private readonly SKPaint _box = new() { IsDither = true };
    private readonly Dictionary<float, SKMaskFilter> _blurs = [];
    private readonly Dictionary<SKColor, SKColorFilter> _tints = [];
    private readonly SKRoundRect _corners = new();

    /// <summary>For anything that this class does not offer. Restore its matrix and clip afterwards.</summary>
    public SKCanvas Canvas { get; private set; } = null!;

    /// <summary>Window pixels per canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Multiplied into everything that is drawn.</summary>
    public float Opacity { get => _state.Opacity; set => _state.Opacity = value; }

    /// <summary>Reduces the opacity of a control's content, until <see cref="Brighten"/>.</summary>
    internal void Dim(float opacity)
    {
        Opacity *= opacity;
        _state.Dimmed = 1 - (1 - _state.Dimmed) * opacity;
    }

    internal void Brighten()
    {
        if (_state.Dimmed >= 1) return;
        Opacity /= 1 - _state.Dimmed;
        _state.Dimmed = 0;
    }

    /// <summary>The colour of texts and icons that have none of their own; a lime button sets it to ink.</summary>
    public Color Ink { get => _state.Ink; set => _state.Ink = value; }

    /// <summary>Whether coloured icons are drawn in the ink as well.</summary>
    public bool IsPlain { get => _state.IsPlain; set => _state.IsPlain = value; }

    /// <summary>Whether controls look usable; false below a group that is not interactable.</summary>
    public bool IsEnabled { get => !_state.IsDisabled; internal set => _state.IsDisabled = !value; }

    internal bool Snaps { get => !_state.IsTurned; set => _state.IsTurned = !value; }

    /// <summary>Called with the result of each text, while texts are measured. Digits drawn by <see cref="Number"/> always fit.</summary>
    internal Action<DrawnText>? Measured { get; set; }

    /// <summary>Collects the textures that a recording refers to; null when nothing is recorded.</summary>
    internal List<Texture>? Textures { get; set; }

    /// <summary>The context that the canvas belongs to; null for a surface in memory.</summary>
    public GRContext? Context { get; private set; }

    /// <summary>What applies to an object and everything below it.</summary>
    internal PainterState State { get => _state; set => _state = value; }

    /// <summary>Begins a picture: sets the canvas's scale, and the painter's initial state.</summary>
    public void Begin(SKCanvas canvas, float scale, GRContext? context = null)
    {
        (Canvas, Scale, Context) = (canvas, scale, context);
        _state = new() { Opacity = 1, Ink = Style.Text };
        canvas.ResetMatrix();
        canvas.Scale(scale);
    }

    /// <summary>Continues a picture that was interrupted for another one.</summary>
    internal void Continue(SKCanvas canvas, PainterState state) => (Canvas, _state) = (canvas, state);

    /// <summary>Whether the current clip shows anything of a box, its glow included.</summary>
    internal bool IsVisible(SKRect box)
    {
        const float glow = 100;
        box.Inflate(glow, glow);
        return !Canvas.QuickReject(box);
    }

    /// <summary>Rounds to the nearest whole pixel.</summary>
    public float Snap(float value) => Snaps ? MathF.Round(value * Scale) / Scale : value;

    /// <summary>Rounds each side separately, so that neighbours stay flush.</summary>
    public SKRect Snap(SKRect box) => new(Snap(box.Left), Snap(box.Top), Snap(box.Right), Snap(box.Bottom));

    public void Box(BoxStyle style, SKRect box, float opacity = 1)
    {
        box = Snap(box);
        if (box.Width <= 0 || box.Height <= 0) return;
        _box.Shader = BoxShader.Get(style, box.Width, box.Height, Scale);
        _box.Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp(opacity * Opacity, 0, 1) + .5f));
        var reach = BoxShader.Reach(style);
        Canvas.Save();
        Canvas.Translate(box.MidX, box.MidY);
        if (style.IsSlanted) Canvas.Skew(-Slant, 0);
        Canvas.DrawRect(
            -box.Width / 2 - reach, -box.Height / 2 - reach, box.Width + 2 * reach, box.Height + 2 * reach, _box);
        Canvas.Restore();
    }

    /// <summary>Fills a box with one colour: a bar, a badge, a mark.</summary>
    public void Fill(SKRect box, Color color, float radius = 0, bool isSlanted = false)
    {
        box = Snap(box);
        _fill.Color = color.ToSkia(Opacity);
        if (isSlanted)
        {
            Canvas.Save();
            Canvas.Translate(box.MidX, box.MidY);
            Canvas.Skew(-Slant, 0);
            box.Offset(-box.MidX, -box.MidY);
        }
        if (radius > 0) Canvas.DrawRoundRect(box, radius, radius, _fill);
        else Canvas.DrawRect(box, _fill);
        if (isSlanted) Canvas.Restore();
    }

    /// <summary>Draws only an edge, inside the box.</summary>
    public void Outline(SKRect box, Color color, float width, float radius, bool isSlanted = false)
    {
        box = Snap(box);
        box.Inflate(-width / 2, -width / 2);
        _line.Color = color.ToSkia(Opacity);
        _line.StrokeWidth = width;
        Canvas.Save();
        Canvas.Translate(box.MidX, box.MidY);
        if (isSlanted) Canvas.Skew(-Slant, 0);
        box.Offset(-box.MidX, -box.MidY);
        Canvas.DrawRoundRect(box, radius - width / 2, radius - width / 2, _line);
        Canvas.Restore();
    }

    /// <summary>Rotates what is drawn until the scope ends: <c>using (painter.Turned(30, center)) …</c></summary>
    /// <param name="degrees">Clockwise.</param>
    public TurnedScope Turned(float degrees, Vector2 center)
    {
        var scope = new TurnedScope(this, _state);
        Canvas.Save();
        Canvas.RotateDegrees(degrees, center.X, center.Y);
        _state.IsTurned = true;
        return scope;
    }

    public readonly struct TurnedScope : IDisposable
    {
        private readonly Painter _painter;
        private readonly PainterState _before;

        internal TurnedScope(Painter painter, PainterState before) => (_painter, _before) = (painter, before);

        public void Dispose()
        {
            _painter.Canvas.Restore();
            _painter.State = _before;
        }
    }

    public void Disc(Vector2 center, float radius, Color color)
    {
        _fill.Color = color.ToSkia(Opacity);
        Canvas.DrawCircle(center.X, center.Y, radius, _fill);
    }

    /// <summary>Draws a part of a ring; angles in degrees, clockwise from the top.</summary>
    /// <param name="radius">Measured to the middle of the line.</param>
    public void Arc(Vector2 center, float radius, float width, float from, float sweep, Color color, bool roundEnds = false)
    {
        _line.Color = color.ToSkia(Opacity);
        _line.StrokeWidth = width;
        _line.StrokeCap = roundEnds ? SKStrokeCap.Round : SKStrokeCap.Butt;
        var box = new SKRect(center.X - radius, center.Y - radius, center.X + radius, center.Y + radius);
        if (MathF.Abs(sweep) >= 360) Canvas.DrawCircle(center.X, center.Y, radius, _line);
        else Canvas.DrawArc(box, from - 90, sweep, false, _line);
    }

    /// <summary>Draws a straight line, with round ends unless it is dashed.</summary>
    /// <param name="dash">Length of a dash; 0 for none.</param>
    public void Line(Vector2 from, Vector2 to, Color color, float width, float dash = 0, float gap = 0)
    {
        _line.Color = color.ToSkia(Opacity);
        _line.StrokeWidth = width;
        _line.StrokeCap = dash > 0 ? SKStrokeCap.Butt : SKStrokeCap.Round;
        var length = Vector2.Distance(from, to);
        if (dash <= 0)
        {
            Canvas.DrawLine(from.X, from.Y, to.X, to.Y, _line);
            return;
        }
        for (var at = 0f; at < length; at += dash + gap)
        {
            var start = Vector2.Lerp(from, to, at / length);
            var end = Vector2.Lerp(from, to, MathF.Min(1, (at + dash) / length));
            Canvas.DrawLine(start.X, start.Y, end.X, end.Y, _line);
        }
    }

    public void Text(TextBlock text, SKRect box, Color? color = null, Align align = Align.MiddleLeft, Shadow? shadow = null)
    {
        if (text.Text.Length == 0) return;
        if (shadow is { } below)
        {
            var shifted = box;
            shifted.Offset(below.X, below.Y);
            _type.Color = below.Color.ToSkia(Opacity);
            _type.MaskFilter = BlurOf(below.Softness);
            text.Draw(Canvas, shifted, align, _type);
            _type.MaskFilter = null;
        }
        _type.Color = (color ?? Ink).ToSkia(Opacity);
        text.Draw(Canvas, box, align, _type);
        if (Measured is not null && Opacity > .05f) Measured(text.Measure());
    }

    private SKMaskFilter BlurOf(float softness)
    {
        ref var blur = ref CollectionsMarshal.GetValueRefOrAddDefault(_blurs, softness, out _);
        return blur ??= SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness / 2);
    }

    /// <summary>Draws a number that changes in each frame, on one line and without any allocation.</summary>
    public void Number(ReadOnlySpan<char> text, TextStyle style, SKRect box, Color? color = null, Align align = Align.MiddleLeft)
    {
        var strip = Fonts.Get(style.Weight, style.Width).StripAt(style.Size);
        var spacing = style.Spacing * style.Size;
        var x = box.Left + (box.Width - strip.Measure(text, spacing)) * align.X();
        var y = box.Top + (box.Height - style.Height) * align.Y() + style.Baseline(style.Height);
        _type.Color = (color ?? Ink).ToSkia(Opacity);
        strip.Draw(Canvas, text, x, y, spacing, _type);
    }

    /// <summary>Draws an image pixel by pixel, without scaling, centred on a point.</summary>
    public void Image(SKImage image, float centerX, float centerY, Color tint)
    {
        float width = image.Width / Scale, height = image.Height / Scale;
        var left = Snap(centerX - width / 2);
        var top = Snap(centerY - height / 2);
        _fill.Color = tint.ToSkia(Opacity);
        Canvas.DrawImage(image, new SKRect(left, top, left + width, top + height), Snaps ? Sharp : Smooth, _fill);
    }

    /// <summary>Fills a box with a given shader, which is stretched to it.</summary>
    /// <param name="unit">The part of the shader's plane that the box shows.</param>
    public void Shade(SKShader shader, SKRect unit, SKRect box, float radius = 0)
    {
        box = Snap(box);
        if (box.Width <= 0 || box.Height <= 0) return;
        _box.Shader = shader;
        _box.Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp(Opacity, 0, 1) + .5f));
        Canvas.Save();
        if (radius > 0)
        {
            _corners.SetRect(box, radius, radius);
            Canvas.ClipRoundRect(_corners, antialias: true);
        }
        Canvas.Translate(box.Left, box.Top);
        Canvas.Scale(box.Width / unit.Width, box.Height / unit.Height);
        Canvas.Translate(-unit.Left, -unit.Top);
        Canvas.DrawRect(unit, _box);
        Canvas.Restore();
    }

    /// <summary>Draws a photograph or a rendered picture. Round corners cost nothing extra.</summary>
    /// <param name="source">The part that is shown, in pixels from its upper left.</param>
    /// <param name="tint">Multiplied into its colours.</param>
    public void Picture(SKImage image, SKRect source, SKRect box, Color tint, float radius = 0)
    {
        box = Snap(box);
        _fill.Color = tint.ToSkia(Opacity);
        _fill.ColorFilter = TintOf(tint);
        DrawPicture(image, source, box, radius);
        _fill.ColorFilter = null;
    }

    private void DrawPicture(SKImage image, SKRect source, SKRect box, float radius)
    {
        if (radius <= 0)
        {
            Canvas.DrawImage(image, source, box, Smooth, _fill);
            return;
        }
        var place = SKMatrix.CreateScaleTranslation(
            box.Width / source.Width, box.Height / source.Height,
            box.Left - source.Left * box.Width / source.Width, box.Top - source.Top * box.Height / source.Height);
        using (_fill.Shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth, place))
            Canvas.DrawRoundRect(box, radius, radius, _fill);
        _fill.Shader = null;
    }

    /// <summary>Returns null for white, which changes nothing.</summary>
    private SKColorFilter? TintOf(Color tint)
    {
        const int mostKept = 256; // a tint that fades creates many
        var color = tint.WithAlpha(1).ToSkia();
        if (color == SKColors.White) return null;
        if (_tints.TryGetValue(color, out var filter)) return filter;
        if (_tints.Count >= mostKept)
        {
            foreach (var old in _tints.Values) old.Dispose();
            _tints.Clear();
        }
        return _tints[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }
}

/// <summary>The state that a painter passes from an object to everything below it.</summary>
internal struct PainterState
{
    public float Opacity;
    public Color Ink;
    public bool IsPlain, IsDisabled, IsTurned;

    /// <summary>The part of the opacity that disabled controls have removed: 0 for nothing, 1 for all.</summary>
    public float Dimmed;
}
