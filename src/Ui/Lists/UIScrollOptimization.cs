using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A virtualized list for scroll views with many rows: only the visible ones exist. Belongs on the content, next to a
/// <see cref="FitContent"/>, and requests a row from its owner whenever one comes into view:
/// <code>
/// _list.Init(i => { var row = _pool.Get(); row.Set(_model.Racers[i]); return row.Rect; }, (_, row) => _pool.Return(row));
/// _list.ReserveItems(model.Racers.Count);
/// </code>
/// Rows may have different heights. The visible rows keep their position when the heights of rows above become known.
/// </summary>
[RunOrder(FrameStage.LateUpdate, AfterScrolling)]
public sealed class UIScrollOptimization : LayoutGroup
{
    private const int AfterScrolling = 10;

    /// <summary>How far beyond the view rows are created, as a share of its height.</summary>
    private const float ScaleViewport = .05f;

    private readonly List<PlaceHolderInfo> _placeHolders = [];
    private Func<int, RectTransform?>? _onCreateItem;
    private Action<int, RectTransform>? _onReleaseItem;
    private int _first, _end; // the range of rows that exist
    private bool _heightsChanged;

    /// <summary>Assumed height of a row that has not been created yet.</summary>
    [Authored] public float DefaultHeight { get; set; } = 84;

    public int Count => _placeHolders.Count;

    public override float ContentWidth => Rect.Size.X;

    private float RowWidth => Rect.Size.X - Padding.Width;

    /// <param name="onCreateItem">Returns a painted row for an element, or null to leave its place empty.</param>
    /// <param name="onReleaseItem">Called when a row is no longer needed.</param>
    public void Init(Func<int, RectTransform?> onCreateItem, Action<int, RectTransform> onReleaseItem) =>
        (_onCreateItem, _onReleaseItem) = (onCreateItem, onReleaseItem);

    /// <summary>Sets the number of elements.</summary>
    /// <param name="areInFront">Whether the new elements precede the others; the view then keeps its distance from the end.</param>
    /// <param name="rebuildAll">Whether to request existing rows again.</param>
    public void ReserveItems(int count, bool areInFront = false, bool rebuildAll = false)
    {
        if (count == Count && !rebuildAll) return;
        if (rebuildAll || areInFront) Release(0);
        var added = count - Count;
        if (added < 0) ReduceItems(count);
        for (var i = 0; i < added; i++)
            _placeHolders.Insert(areInFront ? i : _placeHolders.Count, new PlaceHolderInfo { Height = DefaultHeight });
        if (areInFront && added > 0) Rect.AnchoredPosition += new System.Numerics.Vector2(0, added * (DefaultHeight + Spacing));
        _heightsChanged = true;
        MarkLayout();
        // Resizes the content before the scroll view updates, which would otherwise take the offset for a pull past the end.
        if (areInFront || rebuildAll) Rect.LayOutNow();
    }

    /// <summary>Removes all elements from an index on.</summary>
    public void ReduceItems(int count)
    {
        Release(count);
        _placeHolders.RemoveRange(count, Count - count);
        _heightsChanged = true;
        MarkLayout();
    }

    /// <summary>Releases all rows from an index on. Visible ones are requested again.</summary>
    public void Release(int startIndex)
    {
        for (var i = Math.Max(startIndex, _first); i < _end; i++) Unload(i);
        _end = Math.Min(_end, startIndex);
        _first = Math.Min(_first, _end);
    }

    public override float ContentHeight(float width)
    {
        if (_heightsChanged) UpdatePositions();
        return Count == 0 ? Padding.Height : _placeHolders[^1].Bottom + Padding.Bottom;
    }

    protected override void Arrange(float width, float height)
    {
        if (_heightsChanged) UpdatePositions();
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
        if (_heightsChanged) UpdatePositions();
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
        if (_heightsChanged) MarkLayout();
    }

    private void Load(int index)
    {
        var info = _placeHolders[index];
        info.Item = _onCreateItem!(index);
        if (info.Item is null) return;
        var height = HeightOf(info.Item, RowWidth);
        // Placed using the old heights, so that the scroll view notices the shift when the new ones are applied.
        Place(index);
        if (info.Height == height) return;
        info.Height = height;
        _heightsChanged = true;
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

    /// <summary>Returns the index of the first row that ends below a height.</summary>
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

    private void UpdatePositions()
    {
        _heightsChanged = false;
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
