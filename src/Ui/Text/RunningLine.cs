using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum CloningMode
{
    CloneToRun = 0,

    /// <summary>Does not move content that clearly fits.</summary>
    OnlyWhenContentIsWider = 1,
}

/// <summary>
/// Scrolls a row or column endlessly: items are copied until the view is full, and an item that
/// leaves at one end re-enters at the other. Call <see cref="Run"/> after changing the content.
/// </summary>
public sealed class RunningLine : UiComponent, IPointerPress
{
    private const int MaxCopies = 64;

    private double _lastUpdate = -1, _nextUpdate = -1;
    private bool _onHold;

    /// <summary>Speed in canvas units per second along the row or column; (-60, 0) scrolls to the left.</summary>
    [Authored] public Vector2 DistancePerSecond { get; set; }

    /// <summary>Speed factor while the pointer is held down.</summary>
    [Authored] public float HoldSpeedUp { get; set; } = 15;
    [Authored] public int UpdatesCountSec { get; set; } = 60;

    /// <summary>The row or column. Its object also needs a <see cref="FitContent"/> for both axes.</summary>
    [Authored] public required LayoutGroup TargetPanel { get; set; }

    /// <summary>The visible area.</summary>
    [Authored] public required RectTransform Mask { get; set; }
    [Authored] public bool RunOnStart { get; set; }
    [Authored] public CloningMode CloningMode { get; set; }

    private RectTransform Content => TargetPanel.Rect;
    private int Axis => DistancePerSecond.X == 0 ? 1 : 0;
    private Vector2 AxisSensor => Axis == 0 ? Vector2.UnitX : Vector2.UnitY;
    private bool LeftOrUp => DistancePerSecond.X < 0 || DistancePerSecond.Y > 0;
    private bool ContentIsWider => Content.Size[Axis] >= Mask.Size[Axis];

    /// <summary>Fills the view with copies and starts at the beginning.</summary>
    public void Run()
    {
        ResetTimers();
        foreach (var child in Content.Children.ToArray())
            if (!child.Object.ActiveSelf) child.Object.DestroyNow();
        ExpandContent();
        if (ContentIsWider) SnapExtensions.SnapRectMin(Mask, Content, AxisSensor);
    }

    public void RemoveContent()
    {
        Content.DestroyChildren();
        Content.AnchoredPosition = Vector2.Zero;
    }

    public void ResetTimers() => (_nextUpdate, _lastUpdate) = (-1, GameTime.Now);

    void IPointerPress.OnPointerDown(PointerEvent e) => _onHold = true;
    void IPointerPress.OnPointerUp(PointerEvent e) => _onHold = false;

    protected override void OnStart()
    {
        if (RunOnStart) Run();
    }

    /// <summary>Continues from the same position, however long it was hidden.</summary>
    protected override void OnEnable() => ResetTimers();

    protected override void OnDisable() => _onHold = false;

    protected override void Update()
    {
        if (GameTime.Now <= _nextUpdate || !ContentIsWider) return;
        var seconds = _lastUpdate < 0 ? 0 : (float)(GameTime.Now - _lastUpdate);
        Content.AnchoredPosition += DistancePerSecond * seconds * (_onHold ? HoldSpeedUp : 1);
        (_nextUpdate, _lastUpdate) = (GameTime.Now + 1.0 / UpdatesCountSec, GameTime.Now);
        Recycle();
    }

    private void ExpandContent()
    {
        Content.LayOutNow();
        var items = Content.Children.Where(child => child.Object.ActiveSelf).ToArray();
        var (content, window) = (Content.Size[Axis], Mask.Size[Axis]);
        if (items.Length == 0 || content <= 0) return;
        if (CloningMode == CloningMode.OnlyWhenContentIsWider && content < window - content / items.Length) return;
        // The other items must fill the view while the longest one leaves it.
        if (content >= 2 * window && items.Length > 2 && content - items.Max(item => ((RectTransform)item).Size[Axis]) >= window) return;

        var length = content + TargetPanel.Spacing;
        var copies = items.Length == 1 ? MathF.Ceiling(window / length) + 1 : MathF.Max(2, MathF.Ceiling(window / length) + 1);
        for (var pass = 1; pass < Math.Min(copies, MaxCopies); pass++)
            foreach (var item in items) Content.Object.Add(item.Object.Copy());
        Content.LayOutNow();
    }

    /// <summary>Moves an item that has left the view to the other end, without a visible jump.</summary>
    private void Recycle()
    {
        if (Content.Children.Count < 2) return;
        var (leaving, next) = LeftOrUp ? (Content.Children[0], Content.Children[1]) : (Content.Children[^1], Content.Children[^2]);
        var (item, reference) = ((RectTransform)leaving, (RectTransform)next);
        var distance = MathF.Abs(Mask.Distance(item, item.Area.Center, Mask, Mask.Area.Center)[Axis]);
        if (distance < (item.Size[Axis] + Mask.Size[Axis]) / 2) return;

        var before = reference.AnchoredPosition;
        if (LeftOrUp) item.MoveToLast();
        else item.MoveToFirst();
        Content.LayOutNow();
        Content.AnchoredPosition -= (reference.AnchoredPosition - before) * AxisSensor;
        ResetTimers();
    }
}
