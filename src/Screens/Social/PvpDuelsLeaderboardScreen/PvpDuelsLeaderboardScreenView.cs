using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreenView : ScreenView<PvpDuelsLeaderboardScreenModel>
{
    private const float OldRows = .45f;

    private readonly UIPool<PvpLeaderboardRewardsView> _prizes = new();

    [Authored] public List<Toggle> BoardToggles { get; init; } = [];
    [Authored] public required SceneObject CarHeaderTitle { get; init; }
    [Authored] public required Label ResultTitle { get; init; }
    [Authored] public required UiGroup Rows { get; init; }
    [Authored] public required PvpLeaderboardScrollView LeaderboardScrollView { get; init; }
    [Authored] public required PvpLeaderboardItemView PlayerItemView { get; init; }
    [Authored] public required SceneObject LoadingIndicator { get; init; }
    [Authored] public required SceneObject Empty { get; init; }
    [Authored] public required SceneObject Timer { get; init; }
    [Authored] public required Label SeasonText { get; init; }
    [Authored] public required Label TimerText { get; init; }
    [Authored] public required PvpLeaderboardRewardsView RewardsView { get; init; }
    [Authored] public required Toggle RunningSeason { get; init; }
    [Authored] public required Toggle LastSeason { get; init; }

    public Toggle ToggleOf(LeaderboardType type) => BoardToggles[(int)type];

    public void Init(PvpDuelsLeaderboardScreenPresenter presenter)
    {
        foreach (var type in Enum.GetValues<LeaderboardType>())
        {
            ToggleOf(type).AddClick(isOn =>
            {
                if (isOn) presenter.SelectLeaderboardType(type);
            });
        }
        LastSeason.AddClick(presenter.OnSelectSeason);
    }

    public override void Repaint(PvpDuelsLeaderboardScreenModel model)
    {
        var isTimed = model.ShownType == LeaderboardType.BestTime;
        LoadingIndicator.SetActive(model.IsLoading);
        Rows.Opacity = model.IsLoading ? OldRows : 1;
        Empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
        CarHeaderTitle.SetActive(isTimed);
        ResultTitle.Localize(isTimed ? "lbl_quarter_mile" : model.ShownType == LeaderboardType.SoftCoin ? "lbl_board_coins" : "lbl_board_gems");

        LeaderboardScrollView.Repaint(model.Items, model.ShownType);
        PlayerItemView.Object.SetActive(model.PlayerItem is not null);
        if (model.PlayerItem is not null) PlayerItemView.Repaint(model.PlayerItem, model.ShownType);

        RepaintSeasons(model);
        _prizes.Rebuild(model.Rewards, RewardsView, (row, band, _) => row.Repaint(band, model.PlayerItem?.Rank ?? 0));
    }

    private void RepaintSeasons(PvpDuelsLeaderboardScreenModel model)
    {
        (model.IsLastSeason ? LastSeason : RunningSeason).SetSilently(true);
        RunningSeason.Object.SetActive(model.HasLastSeason);
        LastSeason.Object.SetActive(model.HasLastSeason);
        Timer.SetActive(model.TimeRemaining > TimeSpan.Zero);
        if (model.SeasonNumber > 0) SeasonText.Localize("lbl_divisions_season", model.SeasonNumber);
        else SeasonText.Localize("lbl_board_this_season");
        if (model.TimeRemaining is { } left) TimerText.Text = "lbl_timer_hmin".Localize((int)left.TotalHours, left.Minutes);
    }
}
