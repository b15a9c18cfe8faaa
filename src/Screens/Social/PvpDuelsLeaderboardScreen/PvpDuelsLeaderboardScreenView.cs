using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class PvpDuelsLeaderboardScreenView : ScreenView<PvpDuelsLeaderboardScreenModel>
{
    private const float OldRows = .45f;

    private readonly UIPool<PvpLeaderboardRewardsView> _prizes = new();
    private readonly UIPool<PvpLeaderboardSeasonToggleView> _seasons = new();
    private PvpDuelsLeaderboardScreenPresenter _presenter = null!;

    [Authored] public List<Toggle> BoardToggles { get; init; } = [];
    [Authored] public required PvpLeaderboardHeaderView HeaderView { get; init; }
    [Authored] public required UiGroup Rows { get; init; }
    [Authored] public required PvpLeaderboardScrollView LeaderboardScrollView { get; init; }
    [Authored] public required PvpLeaderboardItemView PlayerItemView { get; init; }
    [Authored] public required SceneObject LoadingIndicator { get; init; }
    [Authored] public required SceneObject Empty { get; init; }
    [Authored] public required SceneObject Timer { get; init; }
    [Authored] public required Label SeasonText { get; init; }
    [Authored] public required Label TimerText { get; init; }
    [Authored] public required PvpLeaderboardRewardsView RewardsView { get; init; }
    [Authored] public required PvpLeaderboardSeasonToggleView SeasonToggleItem { get; init; }

    public Toggle ToggleOf(LeaderboardType type) => BoardToggles[(int)type];

    public void Init(PvpDuelsLeaderboardScreenPresenter presenter)
    {
        _presenter = presenter;
        foreach (var type in Enum.GetValues<LeaderboardType>())
        {
            ToggleOf(type).AddClick(isOn =>
            {
                if (isOn) presenter.SelectLeaderboardType(type);
            });
        }
    }

    public override void Repaint(PvpDuelsLeaderboardScreenModel model)
    {
        ToggleOf(model.SelectedType).SetSilently(true);
        LoadingIndicator.SetActive(model.IsLoading);
        Rows.Opacity = model.IsLoading ? OldRows : 1;
        Empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
        HeaderView.Repaint(model.ShownType);
        LeaderboardScrollView.Repaint(model.Items, model.ShownType);
        PlayerItemView.Object.SetActive(model.PlayerItem is not null);
        if (model.PlayerItem is not null) PlayerItemView.Repaint(model.PlayerItem, model.ShownType);

        RepaintSeasons(model);
        RepaintPrizeItems(model);
    }

    private void RepaintPrizeItems(PvpDuelsLeaderboardScreenModel model) =>
        _prizes.Rebuild(model.Rewards, RewardsView, (row, band, _) => row.Repaint(band, model.PlayerItem?.Rank ?? 0));

    private void RepaintSeasons(PvpDuelsLeaderboardScreenModel model)
    {
        // One alone is no choice.
        _seasons.Rebuild(model.AvailableSeasons.Count > 1 ? model.AvailableSeasons : [], SeasonToggleItem,
            (toggle, season, _) => toggle.Repaint(season, season == model.SelectedSeason), (toggle, _) => toggle.Init(_presenter));
        Timer.SetActive(model.TimeRemaining > TimeSpan.Zero);
        if (model.SeasonNumber > 0) SeasonText.Localize("lbl_divisions_season", model.SeasonNumber);
        else SeasonText.Localize("lbl_board_this_season");
        if (model.TimeRemaining is { } left) TimerText.Text = "lbl_timer_hmin".Localize((int)left.TotalHours, left.Minutes);
    }
}
