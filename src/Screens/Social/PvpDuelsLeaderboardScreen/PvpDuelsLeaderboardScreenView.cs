using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreenView : ScreenView<PvpDuelsLeaderboardScreenModel, PvpDuelsLeaderboardScreenPresenter>
{
    private readonly UIPool<PvpLeaderboardRewardsView> _prizes = new();
    private readonly UIPool<PvpLeaderboardSeasonToggleView> _seasons = new();
    private List<Toggle> _boardToggles = null!;
    private readonly PvpLeaderboardHeaderView _headerView = new();
    private readonly UiGroup _rows = new();
    private readonly PvpLeaderboardItemView _playerItemView = new();
    private readonly SceneObject _loadingIndicator = new("waiting") { Place.Fill(), new LoadingIndicator() };
    private SceneObject _empty = null!;
    private SceneObject _timer = null!;
    private readonly Label _seasonText = new() { Role = Style.PanelCaption, Color = Style.SecondText };
    private readonly Countdown _left = new();

    public PvpLeaderboardScrollView LeaderboardScrollView { get; } = new();

    public Toggle ToggleOf(LeaderboardType type) => _boardToggles[(int)type];

    protected override SceneObject Build()
    {
        ToggleGroup group = new(), seasons = new();
        Toggle time = new() { Group = group, IsOn = true }, coins = new() { Group = group }, gems = new() { Group = group };
        _empty = EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_board_empty");
        _timer = new("time")
        {
            Place.Size(height: 118), _left.Build(Place.At(0, 0, 380, 84), Style.Headline, Align.MiddleLeft, Style.Text),
            new SceneObject("text")
            {
                Place.At(0, 84, 380, 34), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_board_until"),
            },
        };
        var players = LeaderboardScrollView.Build(Place.Fill());
        players.Add(_rows);
        _boardToggles = [time, coins, gems];
        return Motion.Screen(new SceneObject("DuelsLeaderboard")
        {
            group, this,
        }.AddGarageGround().With(
            SocialPieces.Tab(0, Icon.Clock, "lbl_board_time", time), SocialPieces.Tab(1, Icon.CoinSoft, "lbl_board_coins", coins, hasColors: true),
            SocialPieces.Tab(2, Icon.CoinHard, "lbl_board_gems", gems, hasColors: true), KeyHint.ForTabs(group),
            _headerView.Build(Place.OnScreen(290, 144, 1114, 40)),
            new SceneObject("board")
            {
                Place.OnScreen(290, 192, 1114, 824).StretchDown(), new Column { Stretches = true, Spacing = 12 },
                new SceneObject("drivers") { new LayoutElement { Grows = 1 }, players, _loadingIndicator, _empty }, _playerItemView.Build(Place.Size(height: 84)),
            },
            new SceneObject("season")
            {
                Place.Right(144, 684), new SceneObject("panel")
                {
                    Place.Across(0, 0), new Panel(), new Column { Stretches = true, Padding = new(16, 28, 16, 16), Spacing = 16 }, new FitContent(),
                    new SceneObject("head")
                    {
                        new Column { Stretches = true, Padding = new(12, 0, 12, 0) },
                        new SceneObject("caption") { Place.Size(height: 28), _seasonText, new Localized() }, _timer,
                        new SceneObject("line") { Place.Size(height: 26), new SceneObject("rule") { Place.At(0, 22, 380, 1.5f), new Image { Color = Style.Track } } },
                    },
                    _prizes.First(static () => new PvpLeaderboardRewardsView().Build()),
                },
            },
            new SceneObject("seasons") { Place.OnScreen(1432, 844, 412, 56), seasons, new Row { Spacing = 12 }, _seasons.First(() => new PvpLeaderboardSeasonToggleView().Build(seasons)) },
            new TopWidget().Build("lbl_board_duels")));
    }

    protected override void OnWake()
    {
        _left.Ticked += () => _left.Label.Text = "lbl_timer_hmin".Localize((int)_left.Left.TotalHours, _left.Left.Minutes);
        _left.Finished += Presenter.LoadLeaderboard;
        foreach (var type in Enum.GetValues<LeaderboardType>())
        {
            ToggleOf(type).AddClick(isOn =>
            {
                if (isOn) Presenter.SelectLeaderboardType(type);
            });
        }
    }

    public override void Repaint(PvpDuelsLeaderboardScreenModel model)
    {
        ToggleOf(model.SelectedType).SetSilently(true);
        RepaintLeaderboard(model);
        RepaintSeasons(model);
        RepaintPrizeItems(model);
    }

    private void RepaintLeaderboard(PvpDuelsLeaderboardScreenModel model)
    {
        _loadingIndicator.SetActive(model.IsLoading);
        _rows.Opacity = model.IsLoading ? SocialPieces.OldRows : 1;
        _empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
        _headerView.Repaint(model.ShownType);
        LeaderboardScrollView.Repaint(model.Items, model.ShownType);
        _playerItemView.Object.SetActive(model.PlayerItem is not null);
        if (model.PlayerItem is not null) _playerItemView.Repaint(model.PlayerItem, model.ShownType);
    }

    private void RepaintPrizeItems(PvpDuelsLeaderboardScreenModel model) =>
        _prizes.Rebuild(model.Rewards, (row, band, _) => row.Repaint(band, model.PlayerItem?.Rank ?? 0));

    private void RepaintSeasons(PvpDuelsLeaderboardScreenModel model)
    {
        // A single season needs no toggle.
        _seasons.Rebuild(model.AvailableSeasons.Count > 1 ? model.AvailableSeasons : [], (toggle, season, _) => toggle.Repaint(season, season == model.SelectedSeason),
            (toggle, _) => toggle.Init(Presenter));
        _timer.SetActive(model.TimeRemaining > TimeSpan.Zero);
        if (model.SelectedSeason.SeasonNum > 0) _seasonText.Localize("lbl_divisions_season", model.SelectedSeason.SeasonNum);
        else _seasonText.Localize(model.IsLoading ? "" : "lbl_board_this_season");
        if (model.TimeRemaining is { } left) _left.Show(Services.GetTime() + left);
    }
}
