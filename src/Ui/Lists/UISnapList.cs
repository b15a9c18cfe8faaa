using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum SnapAlignment { MinBound = 0, Center = 1, MaxBound = 2 }

public enum SelectType { SnapImmediate = 0, RunAnimation = 1 }

/// <summary>
/// Turns a scroll view into a carousel: it stops where no tile is cut off at the leading edge, and
/// can scroll to any tile. Tiles out of view are deactivated, so the layout runs only once;
/// after changing the tiles, call <see cref="Align"/>.
/// </summary>
public sealed class UISnapList : UiComponent, IPointerDrag
{
    /// <summary>Minimum speed while the list snaps, in tiles per second.</summary>
    private const float SnapTiles = 4;

    private ScrollView? _scroll;
    private LayoutGroup? _layout;
    private FitContent? _fitter;
    private AutoPosition? _selectAnim;
    private bool _isScrolling, _scheduleSnap, _couldScroll;
    private float _initialDecelerationRate;
    private Vector2? _snapTarget;
    private Vector2 _minScrollSpeed, _visibilityPosition;

    /// <summary>Seconds to scroll by the length of the view.</summary>
    [Authored] public float FullWidthMoveTime { get; set; } = .5f;

    /// <summary>How far beyond the view tiles stay active, in halves of their length.</summary>
    [Authored] public int NumOfVisibleElemsOutOfScroll { get; set; }

    /// <summary>The area in which tiles count as visible; null uses the view.</summary>
    [Authored(Optional = true)] public RectTransform? ElementVisibilityMask { get; set; }
    [Authored(Optional = true)] public UISnapListPaginator? Paginator { get; set; }

    public event Action<UISnapList>? Aligned;

    public RectTransform ContentRoot => Scroll.Content;
    public bool IsHorizontal => _layout is Row;

    private ScrollView Scroll => _scroll ??= Get<ScrollView>()!;
    private int ElemBoundsScale => NumOfVisibleElemsOutOfScroll + 1;

    public float GetSide(RectTransform rect) => GetAxis(rect.Size);
    public float GetAxis(Vector2 v) => IsHorizontal ? v.X : v.Y;
    public bool ContentIsSmaller() => GetSide(ContentRoot) <= GetSide(Scroll.Rect);

    /// <summary>Runs the layout of the tiles again.</summary>
    /// <param name="keepTheSamePos">Whether to keep the first tile at its position on the screen.</param>
    public void Align(bool keepTheSamePos)
    {
        if (_layout is null) InitComponents();
        if (ContentRoot.Children.Count == 0 || _layout is null) return;
        var first = (RectTransform)ContentRoot.Children[0];
        var before = Scroll.Rect.ToLocalPoint(first.Position);
        SetLayoutEnabled(true);
        foreach (var child in ContentRoot.Children.ToArray()) child.Object.SetActive(true);
        ContentRoot.LayOutNow();
        SetLayoutEnabled(false);
        if (keepTheSamePos)
        {
            var offset = before - Scroll.Rect.ToLocalPoint(first.Position);
            ContentRoot.AnchoredPosition += Scroll.AxisSensor(new Vector2(offset.X, offset.Y));
            UpdatePageIndicator();
        }
        // With fewer tiles it may lie beyond the end, which the list would never reach.
        if (_snapTarget is { } target) _snapTarget = Scroll.ClampContentPositionInScrollBounds(Scroll.Rect, target);
        UpdateVisibility();
        _minScrollSpeed = SnapTiles * Scroll.AxisSensor(first.Size);
        Aligned.Fire(this);
    }

    public void SnapTo(RectTransform tile, SnapAlignment alignment, SelectType selectType = SelectType.RunAnimation, Action<UISnapList>? onFinished = null)
    {
        switch (alignment)
        {
            case SnapAlignment.MinBound: SnapToMinBound(tile, selectType, onFinished); break;
            case SnapAlignment.Center: SnapCenter(tile, selectType, onFinished); break;
            case SnapAlignment.MaxBound: SnapToMaxBound(tile, selectType, onFinished); break;
            default: throw new ArgumentOutOfRangeException(nameof(alignment));
        }
    }

    public void SnapToMinBound(RectTransform tile, SelectType selectType = SelectType.RunAnimation, Action<UISnapList>? onFinished = null) =>
        SelectWithAnimation(tile, tile.Area.Min, Scroll.Rect.Area.Min, onFinished, selectType);

    public void SnapCenter(RectTransform tile, SelectType selectType = SelectType.RunAnimation, Action<UISnapList>? onFinished = null) =>
        SelectWithAnimation(tile, tile.Area.Center, Scroll.Rect.Area.Center, onFinished, selectType);

    public void SnapToMaxBound(RectTransform tile, SelectType selectType = SelectType.RunAnimation, Action<UISnapList>? onFinished = null) =>
        SelectWithAnimation(tile, tile.Area.Max, Scroll.Rect.Area.Max, onFinished, selectType);

    /// <param name="index">Sibling index of the tile.</param>
    public void SnapTo(int index, SnapAlignment alignment, SelectType selectType = SelectType.RunAnimation, Action<UISnapList>? onFinished = null) =>
        SnapTo((RectTransform)ContentRoot.Children[index], alignment, selectType, onFinished);

    /// <summary>Activates the tiles that are visible and deactivates the others.</summary>
    public void UpdateVisibility()
    {
        _visibilityPosition = ContentRoot.AnchoredPosition;
        var mask = WorldArea(ElementVisibilityMask ?? Scroll.Rect);
        for (var i = 0; i < ContentRoot.Children.Count; i++)
        {
            if (ContentRoot.Children[i] is not RectTransform child) continue;
            var area = WorldArea(child);
            var distance = MathF.Abs(GetAxis(area.Center - mask.Center));
            child.Object.SetActive(distance < GetAxis(mask.Size + area.Size * ElemBoundsScale) / 2);
        }
    }

    public void UpdatePageIndicator()
    {
        var count = ContentRoot.Children.Count;
        if (Paginator is null || count == 0 || GetSide(ContentRoot) <= 0) return;
        Paginator.SetPage((int)MathF.Round(MathF.Abs(GetAxis(ContentRoot.AnchoredPosition)) / (GetSide(ContentRoot) / count)));
    }

    void IPointerDrag.OnInitializePotentialDrag(PointerEvent e) => (_isScrolling, _scheduleSnap) = (true, false);
    void IPointerDrag.OnBeginDrag(PointerEvent e) => ClearSnapTarget();
    void IPointerDrag.OnDrag(PointerEvent e) { }
    void IPointerDrag.OnEndDrag(PointerEvent e) => _scheduleSnap = true;

    protected override void OnStart()
    {
        if (_layout is null) InitComponents();
        Paginator?.Init(ContentRoot.Children.Count);
        if (_layout is { Enabled: true }) Align(true);
    }

    protected override void Update()
    {
        if (ContentRoot.Children.Count == 0) return;
        _isScrolling &= Input.IsPointerHeld();
        if (_scheduleSnap && Scroll.Velocity.Length() <= _minScrollSpeed.Length())
        {
            CalculateScrollSnap();
            UpdatePageIndicator();
        }
        if (_snapTarget is { } target) WatchSnap(target);
    }

    /// <summary>Follows every movement, whether from dragging, the wheel, keys, or the spring at the ends.</summary>
    protected override void LateUpdate()
    {
        if (ContentRoot.AnchoredPosition != _visibilityPosition) UpdateVisibility();
    }

    private void InitComponents()
    {
        _initialDecelerationRate = Scroll.Deceleration;
        _layout = ContentRoot.Get<LayoutGroup>();
        _fitter = ContentRoot.Get<FitContent>();
    }

    private void SetLayoutEnabled(bool value)
    {
        _layout!.Enabled = value;
        if (_fitter is not null) _fitter.Enabled = value;
    }

    /// <summary>After a fling, selects the position at which no tile is cut off at the leading edge.</summary>
    private void CalculateScrollSnap()
    {
        _scheduleSnap = false;
        var speed = GetAxis(Scroll.Velocity);
        if (ContentIsSmaller() || speed == 0) return;
        var (content, view) = (WorldArea(ContentRoot), WorldArea(Scroll.Rect));
        if (GetAxis(content.Max) < GetAxis(view.Max) || GetAxis(content.Min) > GetAxis(view.Min)) return;

        var offset = Scroll.AxisSensor(new Vector2(OffsetToEdge(speed)));
        _snapTarget = Scroll.ClampContentPositionInScrollBounds(Scroll.Rect, ContentRoot.AnchoredPosition - offset);
        Scroll.Velocity = Scroll.AxisSensor(Scroll.Velocity);
        if (Scroll.Velocity.Length() < _minScrollSpeed.Length()) Scroll.Velocity = MathF.Sign(speed) * _minScrollSpeed;
        Scroll.Deceleration = 1; // constant speed towards the target
    }

    private float OffsetToEdge(float speed)
    {
        var view = Scroll.Rect;
        var (near, far, half) = (GetAxis(view.Area.Min), GetAxis(view.Area.Max), _layout!.Spacing / 2);
        var children = ContentRoot.Children;
        for (var i = 0; i < children.Count; i++)
        {
            // In order along the axis: a column's last tile has the lowest position.
            if (children[IsHorizontal ? i : children.Count - 1 - i] is not RectTransform child) continue;
            var edge = view.ToLocalPoint(child.ToWorldPoint(new(speed < 0 ? child.Area.Max + new Vector2(half) : child.Area.Min - new Vector2(half), 0)));
            var point = GetAxis(new(edge.X, edge.Y));
            if (speed < 0 && point > far) return point - far;
            if (speed > 0 && near - point < GetSide(child) + 2 * half) return point - near;
        }
        return 0;
    }

    /// <summary>Moves towards the snap position until it is reached or the wheel is used.</summary>
    private void WatchSnap(Vector2 target)
    {
        if (Input.Wheel == Vector2.Zero)
        {
            var distance = GetAxis(target - ContentRoot.AnchoredPosition);
            // A press pauses the movement, which continues after the release.
            if (Scroll.Velocity == Vector2.Zero && !_isScrolling) Scroll.Velocity = MathF.Sign(distance) * _minScrollSpeed;
            if (MathF.Abs(GameTime.UnscaledDelta * GetAxis(Scroll.Velocity)) < MathF.Abs(distance)) return;
            (ContentRoot.AnchoredPosition, Scroll.Velocity) = (target, Vector2.Zero);
        }
        ClearSnapTarget();
        UpdatePageIndicator();
    }

    private void ClearSnapTarget()
    {
        _snapTarget = null;
        Scroll.Deceleration = _initialDecelerationRate;
    }

    private void SelectWithAnimation(RectTransform tile, Vector2 contentPoint, Vector2 scrollPoint, Action<UISnapList>? onFinished, SelectType selectType)
    {
        if (_layout is null) InitComponents();
        if (ContentIsSmaller())
        {
            onFinished.Fire(this);
            return;
        }
        if (_selectAnim is { Playing: true })
        {
            _selectAnim.Cancel(finalize: false); // the latest request wins
            Scroll.Enabled = _couldScroll;
        }
        Scroll.Velocity = Vector2.Zero;
        ClearSnapTarget();
        var from = ContentRoot.AnchoredPosition;
        var offset = Scroll.AxisSensor(Scroll.Rect.Distance(tile, contentPoint, Scroll.Rect, scrollPoint));
        var target = Scroll.ClampContentPositionInScrollBounds(Scroll.Rect, from + offset);
        if (selectType == SelectType.SnapImmediate)
        {
            ContentRoot.AnchoredPosition = target;
            Finish();
            return;
        }
        _selectAnim ??= NewAnimation();
        _selectAnim.Init(ContentRoot, from, target, FullWidthMoveTime * Math.Clamp(MathF.Abs(GetAxis(target - from)) / GetSide(Scroll.Rect), 0, 1));
        _couldScroll = Scroll.Enabled;
        Scroll.Enabled = false; // no dragging until the animation has ended
        _selectAnim.Play(() =>
        {
            Scroll.Enabled = _couldScroll;
            Finish();
        });

        void Finish()
        {
            UpdateVisibility();
            onFinished.Fire(this);
            UpdatePageIndicator();
        }
    }

    private AutoPosition NewAnimation()
    {
        var animation = new AutoPosition { RunOnStart = false, IgnoreTimeScale = true, ChangeCurve = Ease.Both.Over(0, 0, 1, 1) };
        Object.Add(animation);
        return animation;
    }

    private static Area WorldArea(RectTransform rect)
    {
        var bounds = rect.GetWorldBounds();
        return Area.Between(bounds.Min.AsVector2(), bounds.Max.AsVector2());
    }
}
