using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public enum CloningMode
{
    CloneToRun = 0,

    /// <summary>Content that easily fits stands still.</summary>
    OnlyWhenContentIsWider = 1,
}

/// <summary>
/// Lets a row or column run through its window without end: items are copied until the window is full, and what
/// leaves at one end comes in again at the other. After its content changed, call <see cref="Run"/>.
/// </summary>
public sealed class RunningLine : UiComponent, IPointerPress
{
    private const int MostCopies = 64;

    private double _lastUpdate = -1, _nextUpdate = -1;
    private bool _onHold;

    /// <summary>Canvas units a second along the row or column; (-60, 0) runs to the left.</summary>
    [Authored] public Vector2 DistancePerSecond { get; set; }

    /// <summary>Speed factor while the pointer holds the line.</summary>
    [Authored] public float HoldSpeedUp { get; set; } = 15;
    [Authored] public int UpdatesCountSec { get; set; } = 60;

    /// <summary>The row or column. Its object also has a <see cref="FitContent"/> of both sizes.</summary>
    [Authored] public required LayoutGroup TargetPanel { get; set; }

    /// <summary>The window.</summary>
    [Authored] public required RectTransform Mask { get; set; }
    [Authored] public bool RunOnStart { get; set; }
    [Authored] public CloningMode CloningMode { get; set; }

    private RectTransform Content => TargetPanel.Rect;
    private int Axis => DistancePerSecond.X == 0 ? 1 : 0;
    private Vector2 AxisSensor => Axis == 0 ? Vector2.UnitX : Vector2.UnitY;
    private bool LeftOrUp => DistancePerSecond.X < 0 || DistancePerSecond.Y > 0;
    private bool ContentIsWider => Content.Size[Axis] >= Mask.Size[Axis];

    /// <summary>Fills the window and begins at its near edge.</summary>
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

    /// <summary>It goes on where it was hidden, however long that is ago.</summary>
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
        // While the longest item leaves, the others have to fill the window.
        if (content >= 2 * window && items.Length > 2 && content - items.Max(item => ((RectTransform)item).Size[Axis]) >= window) return;

        var length = content + TargetPanel.Spacing;
        var copies = items.Length == 1 ? MathF.Ceiling(window / length) + 1 : MathF.Max(2, MathF.Ceiling(window / length) + 1);
        for (var pass = 1; pass < Math.Min(copies, MostCopies); pass++)
            foreach (var item in items) Content.Object.Add(item.Object.Copy());
        Content.LayOutNow();
    }

    /// <summary>Moves an item that has left the window to the other end of the row, without a visible jump.</summary>
    private void Recycle()
    {
        if (Content.Children.Count < 2) return;
        var (leaving, next) = LeftOrUp ? (Content.Children[0], Content.Children[1]) : (Content.Children[^1], Content.Children[^2]);
        var (item, reference) = ((RectTransform)leaving, (RectTransform)next);
        var way = MathF.Abs(Mask.Distance(item, item.Area.Center, Mask, Mask.Area.Center)[Axis]);
        if (way < (item.Size[Axis] + Mask.Size[Axis]) / 2) return;

        var before = reference.AnchoredPosition;
        if (LeftOrUp) item.MoveToLast();
        else item.MoveToFirst();
        Content.LayOutNow();
        Content.AnchoredPosition -= (reference.AnchoredPosition - before) * AxisSensor;
        ResetTimers();
    }
}
