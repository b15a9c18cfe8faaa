using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The rows of a board. Only those in sight exist.</summary>
public sealed class PvpLeaderboardScrollView : UiComponent
{
    private readonly Stack<PvpLeaderboardItemView> _free = [];
    private IReadOnlyList<LeaderboardItem> _items = [];
    private LeaderboardType _type;

    [Authored] public ScrollView Scroll { get; private set; } = null!;
    [Authored] public UIScrollOptimization ScrollOptimizer { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        var content = Place.Across(0, 0);
        (Scroll, ScrollOptimizer) = (new() { Content = content }, new() { DefaultHeight = 84, Spacing = 8 });
        return new("list") { place, this, new Mask { Room = 24, SoftEnd = 96 }, Scroll, new SceneObject("rows") { content, ScrollOptimizer, new FitContent() } };
    }

    public void Repaint(IReadOnlyList<LeaderboardItem> items, LeaderboardType type)
    {
        if (ReferenceEquals(_items, items)) return;
        Scroll.Position = new(0, 1);
        (_items, _type) = (items, type);
        ScrollOptimizer.ReserveItems(items.Count, rebuildAll: true);
    }

    protected override void OnWake() => ScrollOptimizer.Init(OnCreateItem, (_, row) =>
    {
        row.Object.SetActive(false);
        _free.Push(row.Get<PvpLeaderboardItemView>()!);
    });

    private RectTransform OnCreateItem(int index)
    {
        if (!_free.TryPop(out var row)) ScrollOptimizer.Object.Add((row = new()).Build(Place.Size(height: 84)));
        row.Object.SetActive(true);
        row.Repaint(_items[index], _type);
        return row.Rect;
    }
}
