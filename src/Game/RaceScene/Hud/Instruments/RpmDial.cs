using System.Numerics;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The rev counter: blocks that light up to the needle, numbers, the limiter in red and the best window outside.
/// All values are shares of the scale.
/// </summary>
public sealed class RpmDial : Graphic
{
    /// <summary>Half the scale, in degrees from the top.</summary>
    public const float HalfAngle = 130;

    private const float FaceRadius = 300, NumberRadius = 162, WindowRadius = 232, WindowWidth = 14;
    private const float NeedleFrom = 184, NeedleTo = 252;
    private const float FlashSeconds = .5f;

    private static readonly TextStyle NumberText = new(30, 800, 75);

    private readonly Halo _face = new(Style.Ink.WithAlpha(.94f), 224, FaceRadius);
    private readonly CachedImage _background;
    private readonly DialBlocks _blocks = new();
    private readonly DialBlocks.Colors _blockColors;
    private double _flashSince = double.NegativeInfinity;
    private Color _flash;

    public RpmDial()
    {
        _background = new(2 * FaceRadius, DrawBackground);
        _blockColors = ColorsOf;
    }

    /// <summary>Thousands on the scale.</summary>
    public int Thousands { get; set => SetPaint(ref field, value); } = 8;
    public float Value { get; set => SetPaint(ref field, value); }
    public float Limiter { get; set => SetPaint(ref field, value); } = 1;

    /// <summary>Numbers above it are red, and so are the lit blocks once the needle has reached it.</summary>
    public float WarningThreshold { get; set => SetPaint(ref field, value); } = 1;

    public bool ShowsWindow { get; set => SetBackground(ref field, value); }
    public float WindowFrom { get; set => SetBackground(ref field, value); }
    public float WindowTo { get; set => SetBackground(ref field, value); }

    /// <summary>Lights the rim for a moment in the colour of a shift's grade.</summary>
    public void Flash(Color color) => (_flash, _flashSince) = (color, GameTime.UnscaledNow);

    protected override void Draw(Painter painter, SKRect box)
    {
        // Aligned to whole pixels, as the cached images are.
        var background = _background.Get(painter);
        var half = _background.Middle / painter.Scale;
        var center = new Vector2(painter.Snap(box.MidX - half) + half, painter.Snap(box.MidY - half) + half);
        painter.Image(background, center.X, center.Y, Color.White);
        DrawFlash(painter, center);
        _blocks.Thousands = Thousands;
        _blocks.Draw(painter, center, Value, _blockColors);
        DrawNumbers(painter, center);
        DrawNeedle(painter, center);
    }

    protected override void OnDestroyed()
    {
        _background.Dispose();
        _blocks.Dispose();
        _face.Dispose();
        base.OnDestroyed();
    }

    /// <summary>Returns the angle from the top, in degrees.</summary>
    internal static float Angle(float share) => HalfAngle * (2 * Math.Clamp(share, 0, 1) - 1);

    private void SetBackground<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        SetPaint(ref field, value);
        _background.Forget();
    }

    private void DrawBackground(Painter painter, Vector2 center)
    {
        _face.Draw(painter, center);
        if (ShowsWindow) DrawWindow(painter, center);
    }

    private (Color Lit, Color Unlit) ColorsOf(float from, float to)
    {
        var isOver = from >= Limiter - .001f;
        var strength = .38f + .62f * MathF.Min(1, to / MathF.Max(Value, .01f));
        return (
            isOver || Value >= WarningThreshold ? Style.Bad.WithAlpha(MathF.Max(strength, .6f)) : Style.Text.WithAlpha(strength),
            isOver ? Style.Bad.WithAlpha(.68f) : Style.Track);
    }

    private void DrawNumbers(Painter painter, Vector2 center)
    {
        Span<char> text = stackalloc char[4];
        for (var i = 0; i <= Thousands; i++)
        {
            var share = (float)i / Thousands;
            var (sin, cos) = MathF.SinCos(Maths.ToRadians(Angle(share)));
            var place = center + new Vector2(sin, -cos) * NumberRadius;
            i.TryFormat(text, out var length);
            var color = share > WarningThreshold ? Style.Bad : share <= Value ? Style.Text : Style.QuietText;
            painter.Number(text[..length], NumberText, new SKRect(place.X - 30, place.Y - 20, place.X + 30, place.Y + 20), color, Align.Center);
        }
    }

    /// <summary>The glow is a few wider arcs: a blur would cost more than the whole dial.</summary>
    private void DrawWindow(Painter painter, Vector2 center)
    {
        float from = Angle(WindowFrom), sweep = Angle(WindowTo) - from;
        for (var reach = 4f; reach <= 28; reach += 4)
            painter.Arc(center, WindowRadius, reach, from, sweep, Style.Go.WithAlpha(.08f), roundEnds: true);
        painter.Arc(center, WindowRadius, WindowWidth, from, sweep, Style.Go);
    }

    private void DrawNeedle(Painter painter, Vector2 center)
    {
        using var turned = painter.Turned(Angle(Value), center);
        Bar(14, NeedleTo + 3, NeedleFrom - 3, Style.Ink);
        Bar(7, NeedleTo, NeedleFrom, Style.Text);

        void Bar(float width, float far, float near, Color color) => painter.Fill(
            new SKRect(center.X - width / 2, center.Y - far, center.X + width / 2, center.Y - near), color, width / 2);
    }

    private void DrawFlash(Painter painter, Vector2 center)
    {
        var age = (float)(GameTime.UnscaledNow - _flashSince) / FlashSeconds;
        if (age >= 1) return;
        var strength = 1 - Ease.Both.At(age);
        painter.Arc(center, 222, 5, -HalfAngle, 2 * HalfAngle, _flash.WithAlpha(strength));
        painter.Arc(center, 222, 22, -HalfAngle, 2 * HalfAngle, _flash.WithAlpha(.25f * strength));
        MarkPaint();
    }
}
