/*
 * Feeds a scroll list that reuses its rows. Repaint stores the items and reserves their number,
 * then the optimizer asks OnCreateItem for a row by its index. Rows it gives back are hidden and
 * wait on a stack for the next request.
 */
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The rows of a leaderboard. Only the visible ones exist.</summary>
public sealed class PvpLeaderboardScrollView : UiComponent
{
    private readonly UIScrollOptimization _scrollOptimizer = new() { DefaultHeight = 84, Spacing = 8 };
    private readonly Stack<PvpLeaderboardItemView> _free = [];
    private IReadOnlyList<LeaderboardItem> _items = [];
    private LeaderboardType _type;

    public ScrollView Scroll => Get<ScrollView>()!;

    public SceneObject Build(RectTransform place)
    {
        var list = ScrollList.Build("list", place, _scrollOptimizer);
        list.Add(this);
        return list;
    }

    public void Repaint(IReadOnlyList<LeaderboardItem> items, LeaderboardType type)
    {
        // Keeps the scroll position when the same list comes again. Changed content or another
        // type is taken over only with a new list instance.
        if (ReferenceEquals(_items, items)) return;
        Scroll.Position = new(0, 1);
        (_items, _type) = (items, type);
        _scrollOptimizer.ReserveItems(items.Count, rebuildAll: true);
    }

    protected override void OnWake() => _scrollOptimizer.Init(OnCreateItem, (_, row) =>
    {
        row.Object.SetActive(false);
        _free.Push(row.Get<PvpLeaderboardItemView>()!);
    });

    private RectTransform OnCreateItem(int index)
    {
        // Only a new row is added to the list object; one from the stack was added when it was
        // first built.
        if (!_free.TryPop(out var row)) _scrollOptimizer.Object.Add((row = new()).Build(Place.Size(height: 84)));
        row.Object.SetActive(true);
        row.Repaint(_items[index], _type);
        return row.Rect;
    }
}
