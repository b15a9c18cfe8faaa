using Vantra;
using Vantra.Ui;

namespace QVX.UI;

internal static class PvpDuelsLeaderboardScreenTemplate
{
    [Address("Screens/PvpDuelsLeaderboardScreen")]
    private static SceneObject Build()
    {
        ToggleGroup group = new(), seasons = new();
        Toggle time = new() { Group = group, IsOn = true }, coins = new() { Group = group }, gems = new() { Group = group };
        Label left = new() { Role = Style.Headline, Fit = TextFit.Shrink };
        Label season = new() { Role = Style.PanelCaption, Color = Style.SecondText };
        PvpLeaderboardScrollView list = new();
        PvpLeaderboardItemView own = new();
        PvpLeaderboardRewardsView prize = new();
        PvpLeaderboardHeaderView heads = new();
        PvpLeaderboardSeasonToggleView choice = new();
        UiGroup rows = new();
        SceneObject waiting = new("waiting") { Place.Fill(), new Waiting() }, empty = EmptyState.Build(Place.Fill(), Icon.Trophy, "lbl_board_empty");
        SceneObject timer = new("time")
        {
            Place.Size(height: 172), new SceneObject("caption") { Place.At(12, 0, 380, 28), season, new Localized() },
            new SceneObject("left") { Place.At(12, 28, 380, 84), left },
            new SceneObject("text")
            {
                Place.At(12, 112, 380, 34), new Label { Role = Style.Detail, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_board_until"),
            },
            new SceneObject("line") { Place.At(12, 168, 380, 1.5f), new Image { Color = Style.Track } },
        };
        var players = list.Build(Place.Fill());
        players.Add(rows);
        return Motion.Screen(new SceneObject("DuelsLeaderboard")
        {
            new PvpDuelsLeaderboardScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }, group,
            new PvpDuelsLeaderboardScreenView
            {
                BoardToggles = [time, coins, gems], HeaderView = heads, Rows = rows, LeaderboardScrollView = list,
                PlayerItemView = own, LoadingIndicator = waiting,
                Empty = empty, Timer = timer, SeasonText = season, TimerText = left, RewardsView = prize, SeasonToggleItem = choice,
            },
        }.AddGarageGround().With(
            SocialPieces.Tab(0, Icon.Clock, "lbl_board_time", time), SocialPieces.Tab(1, Icon.CoinSoft, "lbl_board_coins", coins, hasColors: true),
            SocialPieces.Tab(2, Icon.CoinHard, "lbl_board_gems", gems, hasColors: true),
            heads.Build(Place.OnScreen(290, 144, 1114, 40)),
            new SceneObject("board")
            {
                Place.OnScreen(290, 192, 1114, 824), new Column { Stretches = true, Spacing = 12 },
                new SceneObject("drivers") { new LayoutElement { Grows = 1 }, players, waiting, empty }, own.Build(Place.Size(height: 84)),
            },
            new SceneObject("season")
            {
                Place.OnScreen(1420, 144, 436, 684), new SceneObject("panel")
                {
                    Place.Across(0, 0), new Panel(), new Column { Stretches = true, Padding = new(16, 28, 16, 16), Spacing = 16 }, new FitContent(), timer, prize.Build(),
                },
            },
            new SceneObject("seasons") { Place.OnScreen(1432, 844, 412, 56), seasons, new Row { Spacing = 12 }, choice.Build(seasons) },
            new TopWidget().Build("lbl_board_duels")));
    }
}
