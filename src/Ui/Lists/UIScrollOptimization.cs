using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The content of a scroll view with many rows, of which only those in sight exist. It sits on the content, beside a
/// <see cref="FitContent"/>, and asks its owner for a row whenever one comes into view:
/// <code>
/// _list.Init(i => { var row = _pool.Get(); row.Set(_model.Racers[i]); return row.Rect; }, (_, row) => _pool.Return(row));
/// _list.ReserveItems(model.Racers.Count);
/// </code>
/// Rows may differ in height; what the player looks at stays in its place when the heights around it become known.
/// </summary>
[RunOrder(FrameStage.LateUpdate, AfterScrolling)]
public sealed class UIScrollOptimization : LayoutGroup
{
    private const int AfterScrolling = 10;

    /// <summary>Rows are made a little before they are seen, as a share of the view.</summary>
    private const float ScaleViewport = .05f;

    private readonly List<PlaceHolderInfo> _placeHolders = [];
    private Func<int, RectTransform?>? _onCreateItem;
    private Action<int, RectTransform>? _onReleaseItem;
    private int _first, _end; // the rows that exist lie between
    private bool _hasNewHeights;

    /// <summary>Room that a row takes until it was made once.</summary>
    [Authored] public float DefaultHeight { get; set; } = 84;

    public int Count => _placeHolders.Count;

    public override float ContentWidth => Rect.Size.X;

    private float RowWidth => Rect.Size.X - Padding.Width;

    /// <param name="onCreateItem">Gives a painted row for an element, or none where its place shall stay empty.</param>
    /// <param name="onReleaseItem">Takes it back.</param>
    public void Init(Func<int, RectTransform?> onCreateItem, Action<int, RectTransform> onReleaseItem) =>
        (_onCreateItem, _onReleaseItem) = (onCreateItem, onReleaseItem);

    /// <summary>Says how many elements there are.</summary>
    /// <param name="areInFront">The new ones came before the others: the view keeps its distance from the end.</param>
    /// <param name="rebuildAll">Also rows that exist are asked for anew.</param>
    public void ReserveItems(int count, bool areInFront = false, bool rebuildAll = false)
    {
        if (count == Count && !rebuildAll) return;
        if (rebuildAll || areInFront) Release(0);
        var added = count - Count;
        if (added < 0) ReduceItems(count);
        for (var i = 0; i < added; i++)
            _placeHolders.Insert(areInFront ? i : _placeHolders.Count, new PlaceHolderInfo { Height = DefaultHeight });
        if (areInFront && added > 0) Rect.AnchoredPosition += new System.Numerics.Vector2(0, added * (DefaultHeight + Spacing));
        _hasNewHeights = true;
        MarkLayout();
        // The content grows before the scroll view looks: it would take the move for a pull past the end.
        if (areInFront) Rect.LayOutNow();
    }

    /// <summary>Forgets the elements from a number on.</summary>
    public void ReduceItems(int count)
    {
        Release(count);
        _placeHolders.RemoveRange(count, Count - count);
        _hasNewHeights = true;
        MarkLayout();
    }

    /// <summary>Gives back the rows from a number on; those in sight are asked for again.</summary>
    public void Release(int startIndex)
    {
        for (var i = Math.Max(startIndex, _first); i < _end; i++) Unload(i);
        _end = Math.Min(_end, startIndex);
        _first = Math.Min(_first, _end);
    }

    public override float ContentHeight(float width)
    {
        if (_hasNewHeights) FindTops();
        return Count == 0 ? Padding.Height : _placeHolders[^1].Bottom + Padding.Bottom;
    }

    protected override void Arrange(float width, float height)
    {
        if (_hasNewHeights) FindTops();
        for (var i = _first; i < _end; i++) Place(i);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Release(0);
    }

    protected override void LateUpdate()
    {
        if (_onCreateItem is null || Rect.Parent is not RectTransform view) return;
        if (_hasNewHeights) FindTops();
        var margin = view.Size.Y * ScaleViewport;
        var top = (Rect.AnchorMax.Y - 1) * view.Size.Y + Rect.OffsetMax.Y - margin;
        var bottom = top + view.Size.Y + 2 * margin;
        var first = FirstBelow(top);
        var end = first;
        while (end < Count && _placeHolders[end].Top < bottom) end++;
        if (first == _first && end == _end) return;

        for (var i = _first; i < _end; i++)
            if (i < first || i >= end) Unload(i);
        for (var i = first; i < end; i++)
            if (i < _first || i >= _end) Load(i);
        (_first, _end) = (first, end);
        if (_hasNewHeights) MarkLayout();
    }

    private void Load(int index)
    {
        var info = _placeHolders[index];
        info.Item = _onCreateItem!(index);
        if (info.Item is null) return;
        var height = HeightOf(info.Item, RowWidth);
        // Placed by the old heights, so that the scroll view sees what moves when the new ones count.
        Place(index);
        if (info.Height == height) return;
        info.Height = height;
        _hasNewHeights = true;
    }

    private void Unload(int index)
    {
        var info = _placeHolders[index];
        if (info.Item is not { } row) return;
        info.Item = null;
        _onReleaseItem!(index, row);
    }

    private void Place(int index)
    {
        var info = _placeHolders[index];
        if (info.Item is { } row) Place(row, Padding.Left, info.Top, RowWidth, info.Height);
    }

    /// <summary>The first row that ends below a height.</summary>
    private int FirstBelow(float top)
    {
        int low = 0, high = Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_placeHolders[middle].Bottom > top) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    private void FindTops()
    {
        _hasNewHeights = false;
        var top = Padding.Top;
        foreach (var info in _placeHolders)
        {
            info.Top = top;
            top += info.Height + Spacing;
        }
    }

    private sealed class PlaceHolderInfo
    {
        public float Top, Height;
        public RectTransform? Item;
        public float Bottom => Top + Height;
    }
}
