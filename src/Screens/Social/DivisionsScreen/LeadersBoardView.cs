using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The leaderboard of the player's level and the time until the season ends, 436 wide.</summary>
public sealed class LeadersBoardView : UiComponent
{
    public Countdown SeasonTime { get; } = new();
    public LeadersListView LeadersList { get; } = new();
    public Label Season { get; } = new() { Role = Style.RowTitle, Fit = TextFit.Shrink };
    public Button Info { get; } = new() { Role = Style.Tool, Icon = Icon.Info };
    public SceneObject Waiting { get; } = new("waiting") { Place.Fill(16, 84, 16, 16), new LoadingIndicator() };
    public SceneObject NoAnswer { get; } = new("no answer", active: false)
    {
        Place.Fill(40, 84, 40, 104), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.Center }, new Localized("lbl_divisions_noboard"),
    };

    public SceneObject Build(RectTransform place) => new("board")
    {
        place, this, new Panel(),
        new SceneObject("season") { Place.At(28, 20, 180, 40), Season, new Localized() }, SeasonTime.Build(Place.At(200, 20, 140, 40), Style.RowTitle),
        new SceneObject("info") { Place.At(356, 12, 56, 56), Info },
        Waiting, NoAnswer, LeadersList.Build(Place.Fill(top: 84)),
    };

    public void Repaint(DivisionsScreenModel model)
    {
        Season.Localize(model.SubdivisionBalance is null || model.SeasonNumber is null ? "" : "lbl_divisions_season", model.SeasonNumber);
        SeasonTime.Object.SetActive(model.SubdivisionBalance is not null && model.SeasonEnd > Services.GetTime());
        SeasonTime.Show(model.SeasonEnd ?? default);
        Waiting.SetActive(model is { LeaderboardState: LeaderboardState.Loading, SubdivisionBalance: not null });
        NoAnswer.SetActive(model is { LeaderboardState: LeaderboardState.NoAnswer, SubdivisionLeaderBoard: [] });
        LeadersList.Repaint(model);
    }
}
