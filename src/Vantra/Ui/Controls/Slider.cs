using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>A slider for a value in a range, from left to right.</summary>
public sealed class Slider : Control, IPointerDrag
{
    private const float TrackHeight = 8, HandleWidth = 28, HandleHeight = 40;

    private static readonly BoxStyle Handle = new()
    {
        Fill = Color.White, Radius = 5, IsSlanted = true, Glow = Color.Black.WithAlpha(.5f), GlowSize = 12, GlowDrop = 4,
    };

    private float _minimum, _maximum = 1, _value;

    /// <summary>A change of range clamps the value and raises no event; set the range first, then the value.</summary>
    [Authored] public float Minimum { get => _minimum; set { _minimum = value; SetSilently(_value); } }
    [Authored] public float Maximum { get => _maximum; set { _maximum = value; SetSilently(_value); } }

    /// <summary>Setting it raises the event, as a drag does.</summary>
    [Authored] public float Value { get => _value; set => Set(value, isSilent: false); }

    [Authored] public bool HasWholeSteps { get; set; }

    /// <summary>Change by an arrow key; 0 for one whole step, or else a twentieth of the range.</summary>
    [Authored] public float Step { get; set; }

    /// <summary>Change by a page key; 0 for five steps.</summary>
    [Authored] public float LargeStep { get; set; }

    /// <summary>The value that a reset restores, which is marked on the track.</summary>
    [Authored(Optional = true)] public float? ResetValue { get; set => SetPaint(ref field, value); }

    /// <summary>Whether it is only a thin mark on another slider's track, without input.</summary>
    [Authored]
    public bool IsMarker
    {
        get;
        set
        {
            SetPaint(ref field, value);
            CatchesPointer = !value;
        }
    }

    /// <summary>Whether the track is drawn. Off over a gradient that shows the range itself.</summary>
    [Authored] public bool HasTrack { get; set => SetPaint(ref field, value); } = true;

    /// <summary>A label that moves with the handle.</summary>
    [Authored(Optional = true)] public Label? HandleLabel { get; set; }

    /// <summary>Where the value lies in its range, 0 to 1; 0 in an empty range.</summary>
    public float Share
    {
        get => Maths.InverseLerp(_minimum, _maximum, _value);
        set => Value = Maths.Lerp(_minimum, _maximum, value);
    }

    public event Action<float>? Changed;

    /// <summary>Replaces all handlers of <see cref="Changed"/>; null removes them.</summary>
    public void SetAction(Action<float>? action) => Changed = action;

    public void SetSilently(float value) => Set(value, isSilent: true);

    protected internal override bool Steer(Vector2 direction, bool isFar)
    {
        if (direction.X == 0 || !IsUsable) return false;
        var step = Step > 0 ? Step : HasWholeSteps ? 1 : (_maximum - _minimum) / 20;
        Value += MathF.Sign(direction.X) * (isFar ? LargeStep > 0 ? LargeStep : 5 * step : step);
        return true;
    }

    void IPointerDrag.OnBeginDrag(PointerEvent e) { }
    void IPointerDrag.OnDrag(PointerEvent e) => Follow(e);
    void IPointerDrag.OnEndDrag(PointerEvent e) { }

    protected override void OnPress(PointerEvent e) => Follow(e);

    protected internal override void OnEnable()
    {
        base.OnEnable();
        MoveLabel();
    }

    protected internal override void Draw(Painter painter, SKRect box)
    {
        var x = box.Left + box.Width * Share;
        var track = new SKRect(box.Left, box.MidY - TrackHeight / 2, box.Right, box.MidY + TrackHeight / 2);
        var state = StateIn(painter);
        var isDim = state == ControlState.Disabled;
        if (IsMarker)
        {
            painter.Fill(new SKRect(x - 2, box.MidY - 14, x + 2, box.MidY + 14), OwnColor ?? Style.Go, 2);
            return;
        }
        if (HasTrack) painter.Fill(track, Style.Track, TrackHeight / 2);
        if (HasTrack) painter.Fill(track with { Right = x }, isDim ? Style.QuietText : OwnColor ?? Style.Text, TrackHeight / 2);
        if (ResetValue is { } stock)
        {
            var mark = box.Left + box.Width * Maths.InverseLerp(_minimum, _maximum, stock);
            painter.Fill(new SKRect(mark - 2, box.MidY - 14, mark + 2, box.MidY + 14), isDim ? Style.Track : Style.Text.WithAlpha(.75f), 1);
        }
        var handle = GetHandle(box);
        if (isDim) painter.Fill(handle, Style.QuietText, Handle.Radius, isSlanted: true);
        else painter.Box(Handle, handle);
        if (state == ControlState.Hover) painter.Outline(Inflated(handle, 5), Color.White.WithAlpha(.36f), 2, 8, isSlanted: true);
        if (HasFocusRing) painter.Outline(Inflated(handle, 7), Color.White, 3, 9, isSlanted: true);
    }

    /// <summary>The handle also catches the pointer where it protrudes from the box: by half its width at both ends.</summary>
    protected internal override bool Contains(Vector2 point, SKRect box) => base.Contains(point, box) || GetHandle(box).Contains(point.X, point.Y);

    private SKRect GetHandle(SKRect box)
    {
        var x = box.Left + box.Width * Share;
        return new(x - HandleWidth / 2, box.MidY - HandleHeight / 2, x + HandleWidth / 2, box.MidY + HandleHeight / 2);
    }

    private static SKRect Inflated(SKRect box, float by)
    {
        box.Inflate(by, by);
        return box;
    }

    private void Follow(PointerEvent e)
    {
        if (!IsPressed || IsMarker || e.Canvas is not { } canvas) return;
        var local = Rect.ToLocalPoint(new(canvas.FromPixels(e.Position), 0));
        var area = Rect.Area;
        Share = (local.X - area.X) / MathF.Max(1, area.Width);
    }

    private void Set(float value, bool isSilent)
    {
        if (HasWholeSteps) value = MathF.Round(value);
        if (float.IsNaN(value)) value = _minimum; // a share of an empty range
        value = Math.Clamp(value, _minimum, MathF.Max(_minimum, _maximum));
        var isSame = _value == value;
        _value = value;
        MoveLabel(); // a new range moves it, too
        MarkPaint();
        if (isSame) return;
        if (!isSilent) Changed?.Invoke(value);
    }

    private void MoveLabel()
    {
        if (HandleLabel is not { } label || !IsActiveAndEnabled) return;
        label.Rect.AnchorMin = label.Rect.AnchorMax = new(Share, .5f);
    }
}
