using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// Scrolls content that is larger than its parent: by drag, wheel and code. The component belongs to the parent, which also
/// needs a <see cref="Mask"/>. While it is disabled, the content cannot be dragged.
/// </summary>
public sealed class ScrollView : Graphic, IPointerDrag, IPointerWheel
{
    private const float WheelStep = 140, WheelShare = 14; // units per notch; share of the distance per second
    private const float SpringSeconds = .1f, Give = .55f, SmallestSpeed = 4;

    private Vector2 _velocity, _wheel, _dragStart, _contentStart, _lastOffset, _knownSize, _knownView;
    private Vector2? _wanted;
    private bool _isDragged, _wasAtBottom = true;
    private RectTransform? _anchorRow;
    private float _anchorTop;

    public ScrollView() => CatchesPointer = true;

    [Authored] public required RectTransform Content { get; set; }
    [Authored] public bool IsHorizontal { get; set; }
    [Authored] public bool IsVertical { get; set; } = true;

    /// <summary>The share of the speed that is left after a second; 1 keeps it.</summary>
    [Authored] public float Deceleration { get; set; } = .05f;

    /// <summary>Whether a list that shows its end stays there when it grows, as in a chat.</summary>
    [Authored] public bool StaysAtBottom { get; set; }

    /// <summary>Canvas units per second. The content moves by exactly this times the length of the frame.</summary>
    public Vector2 Velocity { get => _velocity; set => (_velocity, _wheel) = (value, Vector2.Zero); }

    /// <summary>Raised when the content moved.</summary>
    public event Action? Moved;

    /// <summary>
    /// 0 to 1 on each axis, 0 at the left and at the bottom; outside of that while the content is pulled past
    /// an end. 0 for content that fits.
    /// </summary>
    public Vector2 Position
    {
        get => new(GetPosition(0), GetPosition(1));
        set
        {
            // If a layout is still pending, the position is set again after it.
            _wanted = value;
            _velocity = _wheel = Vector2.Zero;
            GoTo(value);
        }
    }

    public bool IsAtBottom => Hidden.Y <= 0 || GetPosition(1) * Hidden.Y < 2;

    /// <summary>How far the content extends beyond each side.</summary>
    internal Padding HiddenAtSides
    {
        get
        {
            var (offset, beyond) = (Offset, Content.Size + Offset - Rect.Size);
            return new(
                IsHorizontal ? -offset.X : 0, IsVertical ? beyond.Y : 0,
                IsHorizontal ? beyond.X : 0, IsVertical ? -offset.Y : 0);
        }
    }

    /// <summary>Scrolls as little as needed to bring a row into sight.</summary>
    public void Show(RectTransform row)
    {
        var low = Rect.ToLocalPoint(row.ToWorldPoint(new(row.Area.Min, 0)));
        var high = Rect.ToLocalPoint(row.ToWorldPoint(new(row.Area.Max, 0)));
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Scrolls(axis)) continue;
            var below = Rect.Area.Min[axis] - low[axis];
            var above = high[axis] - Rect.Area.Max[axis];
            _wheel[axis] = below > 0 ? below : above > 0 ? -above : 0;
        }
    }

    void IPointerDrag.OnInitializePotentialDrag(PointerEvent e) => _velocity = _wheel = Vector2.Zero;

    void IPointerDrag.OnBeginDrag(PointerEvent e)
    {
        _isDragged = true;
        (_dragStart, _contentStart) = (e.Position, Offset);
    }

    void IPointerDrag.OnDrag(PointerEvent e)
    {
        if (!_isDragged || e.Canvas is not { } canvas) return;
        var goal = _contentStart + canvas.FromPixels(e.Position - _dragStart);
        var offset = Offset;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Scrolls(axis)) continue;
            var inside = Clamp(axis, goal[axis]);
            var beyond = goal[axis] - inside;
            var room = MathF.Max(1, Rect.Size[axis]);
            // The further the content is pulled past its end, the greater the resistance.
            offset[axis] = inside + MathF.Sign(beyond) * room * (1 - 1 / (MathF.Abs(beyond) * Give / room + 1));
        }
        Offset = offset;
    }

    void IPointerDrag.OnEndDrag(PointerEvent e) => _isDragged = false;

    /// <summary>Scrolls by keys, as a notch of the wheel does.</summary>
    /// <param name="up">1 or -1.</param>
    internal void Turn(float up)
    {
        _velocity = Vector2.Zero;
        _wheel.Y -= up * WheelStep;
    }

    void IPointerWheel.OnWheel(PointerEvent e)
    {
        _velocity = Vector2.Zero;
        if (IsVertical) _wheel.Y -= e.Wheel.Y * WheelStep;
        else if (IsHorizontal) _wheel.X += e.Wheel.Y * WheelStep;
        if (IsHorizontal) _wheel.X -= e.Wheel.X * WheelStep;
    }

    protected internal override void Draw(Painter painter, SKRect box) { }

    protected internal override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Scrolled.Add(this);
    }

    protected internal override void OnDisable()
    {
        _isDragged = false;
        _velocity = _wheel = Vector2.Zero;
        UserInterface.Current.Scrolled.Remove(this);
        base.OnDisable();
    }

    protected internal override void LateUpdate()
    {
        var seconds = GameTime.UnscaledDelta;
        var offset = Offset;
        if (seconds > 0)
        {
            if (_isDragged) _velocity = Vector2.Lerp(_velocity, (offset - _lastOffset) / seconds, MathF.Min(1, seconds * 10));
            else offset = ApplyMomentum(offset, seconds);
        }
        if (offset != Offset) Offset = offset;
        if (offset != _lastOffset) Moved?.Invoke();
        _lastOffset = offset;
    }

    private Vector2 ApplyMomentum(Vector2 offset, float seconds)
    {
        for (var axis = 0; axis < 2; axis++)
        {
            if (!Scrolls(axis)) continue;
            var beyond = offset[axis] - Clamp(axis, offset[axis]);
            if (beyond != 0 && _wheel[axis] == 0)
            {
                offset[axis] -= MathF.Abs(beyond) < .5f ? beyond : beyond * MathF.Min(1, seconds / SpringSeconds);
                _velocity[axis] = 0;
                continue;
            }
            var step = _wheel[axis] * MathF.Min(1, seconds * WheelShare);
            _wheel[axis] = MathF.Abs(_wheel[axis] - step) < .5f || beyond != 0 ? 0 : _wheel[axis] - step;
            offset[axis] += step + _velocity[axis] * seconds;
            _velocity[axis] *= MathF.Pow(Deceleration, seconds);
            if (MathF.Abs(_velocity[axis]) < SmallestSpeed && Deceleration < 1) _velocity[axis] = 0;
        }
        return offset;
    }

    /// <summary>Remembers where the first visible row is, so that it can stay there when a layout changes the list around it.</summary>
    internal void OnLayingOut()
    {
        if (_anchorRow.Exists()) _anchorTop = TopInView(_anchorRow);
    }

    internal void OnLaidOut()
    {
        var isNew = _knownSize != Content.Size || _knownView != Rect.Size;
        if (isNew && _wanted is { } wanted) GoTo(wanted);
        else if (isNew || _anchorRow.Exists() && _anchorTop != TopInView(_anchorRow)) KeepAnchorInPlace();
        (_knownSize, _knownView, _wanted) = (Content.Size, Rect.Size, null);
        FindAnchorRow();
    }

    private void KeepAnchorInPlace()
    {
        var offset = Offset;
        if (StaysAtBottom && _wasAtBottom) offset.Y = Hidden.Y > 0 ? 0 : RestOffset(1);
        else if (_anchorRow.Exists() && _anchorRow.Parent == Content && _anchorRow.Object.ActiveSelf)
            offset.Y += _anchorTop - TopInView(_anchorRow);
        if (!_isDragged) offset = new(Clamp(0, offset.X), Clamp(1, offset.Y));
        else _contentStart += offset - Offset;
        Offset = offset;
        _lastOffset = offset;
    }

    private void FindAnchorRow()
    {
        _wasAtBottom = IsAtBottom;
        _anchorRow = null;
        if (!IsVertical) return;
        var view = Rect.Size.Y;
        for (var i = 0; i < Content.Children.Count; i++)
        {
            if (Content.Children[i] is not RectTransform row || !row.Object.ActiveSelf) continue;
            var top = TopInView(row);
            if (top - row.Size.Y >= view || top <= 0) continue;
            _anchorRow = row;
            return;
        }
    }

    private float TopInView(RectTransform row) =>
        Offset.Y + Content.Size.Y * row.AnchorMax.Y + row.OffsetMax.Y;

    private void GoTo(Vector2 position)
    {
        var offset = Offset;
        for (var axis = 0; axis < 2; axis++)
            if (Scrolls(axis)) offset[axis] = Hidden[axis] > 0 ? -position[axis] * Hidden[axis] : RestOffset(axis);
        Offset = offset;
        _lastOffset = offset;
    }

    private float GetPosition(int axis)
    {
        if (Hidden[axis] > 0) return -Offset[axis] / Hidden[axis];
        // For short content: how far it is pulled, below 0 in one direction and above 1 in the other.
        var pulled = (RestOffset(axis) - Offset[axis]) / MathF.Max(1, Rect.Size[axis]);
        return MathF.Abs(pulled) < .0001f ? 0 : pulled > 0 ? 1 + pulled : pulled;
    }

    private float Clamp(int axis, float offset) =>
        Hidden[axis] > 0 ? Math.Clamp(offset, -Hidden[axis], 0) : RestOffset(axis);

    /// <summary>How much larger the content is than the view.</summary>
    private Vector2 Hidden => Vector2.Max(Vector2.Zero, Content.Size - Rect.Size);

    private bool Scrolls(int axis) => axis == 0 ? IsHorizontal : IsVertical;

    /// <summary>Distance of the content's lower left corner from that of the view.</summary>
    private Vector2 Offset
    {
        get => Rect.Size * Content.AnchorMin + Content.OffsetMin;
        set => Content.AnchoredPosition += value - Offset;
    }

    /// <summary>The offset at which short content rests: upper left.</summary>
    private float RestOffset(int axis) => axis == 0 ? 0 : Rect.Size.Y - Content.Size.Y;
}
