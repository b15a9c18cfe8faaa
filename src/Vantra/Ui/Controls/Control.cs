using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

public enum ControlState { Normal, Hover, Pressed, Disabled }

/// <summary>Something that can be pressed or set, by pointer, keys or gamepad.</summary>
public abstract class Control : Graphic, IPointerHover, IPointerPress
{
    private const float FadeSeconds = .12f, PressSeconds = .06f, ReleaseSeconds = .16f;
    private const float FocusWidth = 3;

    private ControlLook? _look, _lookBefore;
    private double _lookSince;
    private AnimatedValue _scale;
    private bool _wasUnusable;

    protected Control() => CatchesPointer = true;

    /// <summary>Whether the control can be used. Otherwise it is dimmed, but the pointer still reaches other components on its object.</summary>
    [Authored] public bool IsInteractable { get; set => SetPaint(ref field, value); } = true;

    /// <summary>Whether arrow keys skip it, because it has a key of its own.</summary>
    [Authored] public bool IsSkippedByKeys { get; set; }

    /// <summary>For pictures of controls: the state to show instead of the actual one, unless it is normal.</summary>
    public ControlState ShownState { get; set => SetPaint(ref field, value); }

    /// <summary>Whether the control and all groups above it are interactable.</summary>
    public bool IsUsable
    {
        get
        {
            if (!IsInteractable || !IsActiveAndEnabled) return false;
            for (var above = Object; above != null; above = above.Parent)
                if (above.Get<UiGroup>() is { Enabled: true, IsInteractable: false }) return false;
            return true;
        }
    }

    public bool IsHovered { get; private set => SetPaint(ref field, value); }
    public bool IsPressed { get; private set => SetPaint(ref field, value); }

    /// <summary>Whether keys and gamepad act on this control; only one can be selected.</summary>
    public bool IsSelected
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            MarkPaint();
            OnSelected(value);
        }
    }

    protected internal virtual void OnSelected(bool isSelected) { }

    /// <summary>Handles a direction key or stick, or with <paramref name="isFar"/> the page keys.</summary>
    /// <returns>Whether the control used it; otherwise the selection moves on.</returns>
    protected internal virtual bool Steer(Vector2 direction, bool isFar) => false;

    void IPointerHover.OnPointerEnter(PointerEvent e) => IsHovered = true;
    void IPointerHover.OnPointerExit(PointerEvent e) => IsHovered = false;

    void IPointerPress.OnPointerDown(PointerEvent e)
    {
        if (e.Button != 0) return;
        _wasUnusable = !IsUsable;
        if (_wasUnusable) return;
        IsPressed = true;
        if (!IsSkippedByKeys) UserInterface.Current.Select(this);
        OnPress(e);
    }

    void IPointerPress.OnPointerUp(PointerEvent e)
    {
        if (!IsPressed) return;
        IsPressed = false;
        OnRelease(e);
    }

    /// <summary>Whether a click counts: the control must have been usable when it was pressed, too, because players press what they see.</summary>
    protected bool Accepts(PointerEvent click) => click.Button == 0 && IsUsable && !_wasUnusable;

    protected virtual void OnPress(PointerEvent e) { }
    protected virtual void OnRelease(PointerEvent e) { }

    protected internal override void OnDisable()
    {
        IsHovered = IsPressed = false;
        if (IsSelected) UserInterface.Current.Select(null);
        base.OnDisable();
    }

    /// <summary>Returns the current scale of the control and its content, about the middle.</summary>
    internal float ScaleNow(float pressedScale)
    {
        var scale = _scale.To(
            IsPressed || ShownState == ControlState.Pressed ? pressedScale : 1, IsPressed ? PressSeconds : ReleaseSeconds, Ease.Out, out var isMoving);
        if (isMoving) MarkPaint();
        return scale;
    }

    protected internal virtual float PressedScale => 1;

    protected ControlState StateIn(Painter painter) =>
        ShownState != ControlState.Normal ? ShownState
        : !IsInteractable || !painter.IsEnabled ? ControlState.Disabled
        : IsPressed ? ControlState.Pressed
        : IsHovered || HasFocusRing ? ControlState.Hover
        : ControlState.Normal;

    /// <summary>Draws the background of the current state, which fades in, and sets ink and opacity of the content.</summary>
    protected void DrawLook(Painter painter, SKRect box, ControlStyle style, bool isChosen = false)
    {
        var look = StateIn(painter) switch
        {
            ControlState.Disabled => style.Disabled,
            ControlState.Pressed => style.Pressed,
            _ when isChosen && style.Chosen is { } chosen => chosen,
            ControlState.Hover => style.Hover,
            _ => style.Normal,
        };

        var now = GameTime.UnscaledNow;
        if (look != _look) (_lookBefore, _look, _lookSince) = (_look, look, now);
        // The pressed look appears at once; all others fade in.
        var share = _lookBefore is null || IsPressed ? 1 : (float)((now - _lookSince) / FadeSeconds);
        if (share < 1)
        {
            if (_lookBefore?.Box is { } before) painter.Box(before, box);
            MarkPaint();
        }
        if (look.Box is { } background) painter.Box(background, box, MathF.Min(share, 1));
        if (HasFocusRing) DrawFocus(painter, box, look.Box, style.FocusGap);
        painter.Ink = share < 1 ? Color.Lerp(_lookBefore!.Ink, look.Ink, share) : look.Ink;
        painter.IsPlain = look.IsPlain;
        painter.Dim(look.ContentOpacity);
    }

    protected bool HasFocusRing => IsSelected && UserInterface.Current.ShowsFocus;

    private static void DrawFocus(Painter painter, SKRect box, BoxStyle? shape, float gap)
    {
        box.Inflate(gap + FocusWidth, gap + FocusWidth);
        painter.Outline(box, Color.White, FocusWidth, MathF.Max(2, (shape?.Radius ?? 8) + gap), shape?.IsSlanted ?? false);
    }
}
