using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Leaderboard;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Who races on the player's level, 436×728. His own row is always in sight: in its place, or else at the end.</summary>
public sealed class LeadersBoardView : UiComponent
{
    private readonly Countdown _timer = new();
    private readonly LeaderBoardListItemView _pinnedRow = new();
    private readonly UIPool<LeaderBoardListItemView> _rows = new();
    private LeaderBoardListItemView? _own;
    private bool _hasOwn;

    public Label Season { get; } = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    public Button Info { get; } = new() { Role = Style.Tool, Icon = Icon.Info };
    public ScrollView Scroll { get; private set; } = null!;
    public SceneObject Pinned { get; private set; } = null!;
    public SceneObject Waiting { get; } = new("waiting") { Place.At(16, 84, 404, 628), new Waiting() };
    public SceneObject NoAnswer { get; } = new("no answer", active: false)
    {
        Place.At(40, 84, 356, 540), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.Center }, new Localized("lbl_divisions_noboard"),
    };

    public SceneObject Build(RectTransform place)
    {
        var content = Place.Across(0, 0);
        Scroll = new() { Content = content };
        Pinned = new("own", active: false)
        {
            Place.At(0, 0, 436, 86, Align.BottomLeft),
            new Panel { Role = new() { Fill = Style.Ink, Radius = 12 } }, _pinnedRow.Build(Place.At(16, 12, LeaderBoardListItemView.Width, LeaderBoardListItemView.Height)),
        };
        return new("board")
        {
            place, this, new Panel(),
            new SceneObject("season") { Place.At(28, 20, 180, 40), Season, new Localized() }, _timer.Build(Place.At(200, 20, 140, 40), Style.RowTitle),
            new SceneObject("info") { Place.At(356, 12, 56, 56), Info },
            new SceneObject("drivers")
            {
                Place.At(16, 84, 404, 628), new Mask { Radius = 10, SoftEnd = 64 }, Scroll,
                new SceneObject("rows") { content, new Column { Spacing = 8, Stretches = true }, new FitContent(), _rows.First(static () => new LeaderBoardListItemView().Build(Place.Size(height: LeaderBoardListItemView.Height))) },
            },
            Waiting, NoAnswer, Pinned,
        };
    }

    public void Repaint(DivisionsScreenModel model)
    {
        var board = model.SubdivisionLeaderBoard;
        Season.Localize(model.SubdivisionBalance is null ? "" : "lbl_divisions_season", model.SeasonNumber);
        _timer.Object.SetActive(model is { SubdivisionBalance: not null, SeasonEnd: not null });
        _timer.Show(model.SeasonEnd ?? default);
        Waiting.SetActive(model is { BoardState: BoardState.Loading, SubdivisionBalance: not null });
        NoAnswer.SetActive(model.BoardState == BoardState.NoAnswer && board is []);

        _own = null;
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

    protected override void LateUpdate() => Pinned.SetActive(_hasOwn && !IsInSight(_own));

    private bool IsInSight(LeaderBoardListItemView? row)
    {
        if (row is null) return false;
        var middle = Scroll.Rect.ToLocalPoint(row.Rect.ToWorldPoint(new(row.Rect.Area.Center, 0)));
        return middle.Y > Scroll.Rect.Area.Min.Y && middle.Y < Scroll.Rect.Area.Max.Y;
    }

    /// <summary>Only the last level pays by places.</summary>
    private static SpriteRef? RewardOf(LeaderboardItem driver, DivisionsScreenModel model) =>
        model.IsFinalDivision ? ClientDivisionsHelper.GetDivisionCompletionRewardByLeaderboardPosition((int)driver.Rank)?.Icon : null;
}
