using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubLeaderboardScreenView : ScreenView<ClubLeaderboardScreenModel>
{
    private readonly UIPool<ClubLeaderboardItemView> _items = new();

    [Authored] public List<Toggle> Tabs { get; init; } = [];
    [Authored] public required ClubLeaderboardItemView Item { get; init; }
    [Authored] public required Label ValueTitle { get; init; }
    [Authored] public required SceneObject Waiting { get; init; }
    [Authored] public required SceneObject Empty { get; init; }

    public Toggle TabOf(ClubBoard board) => Tabs[(int)board];

    public void Init(ClubLeaderboardScreenPresenter presenter)
    {
        TabOf(ClubBoard.Level).AddClick(presenter.OnShowLevelLeaderboard);
        TabOf(ClubBoard.Points).AddClick(presenter.OnShowClubPointsLeaderboard);
        TabOf(ClubBoard.Workshops).AddClick(presenter.OnShowWorkshopLeaderboard);
    }

    public override void Repaint(ClubLeaderboardScreenModel model)
    {
        _items.Rebuild(model.Items, Item, static (row, item, _) => row.Repaint(item));
        ValueTitle.Localize(model.Board switch { ClubBoard.Level => "lbl_level", ClubBoard.Points => "lbl_points", _ => "lbl_workshops" });
        Waiting.SetActive(model is { IsLoading: true, Items.Count: 0 });
        Empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
    }
}
