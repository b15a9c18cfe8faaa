using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The drivers of a level, 436 wide. The player's own row is always visible: in its place, or else pinned at the end.</summary>
public sealed class LeadersListView : UiComponent
{
    private readonly LeaderBoardListItemView _pinnedRow = new();
    private readonly UIPool<LeaderBoardListItemView> _rows = new();
    private LeaderBoardListItemView? _own;
    private bool _hasOwn, _isRebuilt;

    public ScrollView Scroll { get; private set; } = null!;
    public SceneObject Pinned { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        var drivers = ScrollList.Build(
            "drivers", Place.Fill(16, 0, 16, 16), new Mask { Radius = 10, FadeLength = 64 }, new Column { Spacing = 8, Stretches = true },
            _rows.First(static () => new LeaderBoardListItemView().Build(Place.Size(height: LeaderBoardListItemView.Height))));
        Scroll = drivers.Get<ScrollView>()!;
        _pinnedRow.Row.IsSkippedByKeys = true; // or the focus would end there, and never reach the places below
        Pinned = new("own", active: false)
        {
            Place.At(0, 0, 436, 86, Align.BottomLeft),
            new Panel { Role = new() { Fill = Style.Ink, Radius = 12 } }, _pinnedRow.Build(Place.At(16, 12, LeaderBoardListItemView.Width, LeaderBoardListItemView.Height)),
        };
        return new("list") { place, this, drivers, Pinned };
    }

    public void Repaint(DivisionsScreenModel model)
    {
        var board = model.SubdivisionLeaderBoard;
        (_own, _isRebuilt) = (null, true);
        _rows.Rebuild(board, (row, driver, _) =>
        {
            var isOwn = driver.PlayerId == Services.User.Id;
            row.Repaint(driver, isOwn, RewardOf(driver, model));
            if (isOwn) _own = row;
        });
        var own = model.PlayerItem is { Rank: > 0 } placed ? placed : board.Find(static driver => driver.PlayerId == Services.User.Id);
        _hasOwn = own is not null;
        if (own is not null) _pinnedRow.Repaint(own, isOwn: true, RewardOf(own, model));
    }

    protected override void LateUpdate()
    {
        // New rows only get their places after this, so that the pinned row would be visible for a frame.
        if (!_isRebuilt) Pinned.SetActive(_hasOwn && !IsInSight(_own));
        _isRebuilt = false;
    }

    private bool IsInSight(LeaderBoardListItemView? row)
    {
        if (row is null) return false;
        var middle = Scroll.Rect.ToLocalPoint(row.Rect.ToWorldPoint(new(row.Rect.Area.Center, 0)));
        return middle.Y > Scroll.Rect.Area.Min.Y && middle.Y < Scroll.Rect.Area.Max.Y;
    }

    /// <summary>Returns the icon of the reward for a place, which only the last level has.</summary>
    private static SpriteRef? RewardOf(LeaderboardItem driver, DivisionsScreenModel model) =>
        model.IsFinalDivision ? ClientDivisionsHelper.GetDivisionCompletionRewardByLeaderboardPosition((int)driver.Rank)?.Icon : null;
}
