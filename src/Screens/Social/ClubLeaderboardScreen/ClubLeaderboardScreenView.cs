using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubLeaderboardScreenView : ScreenView<ClubLeaderboardScreenModel, ClubLeaderboardScreenPresenter>
{
    private readonly ToggleGroup _boards = new();
    private readonly Toggle _level = new(), _points = new() { IsOn = true }, _workshops = new();
    private readonly UIPool<ClubLeaderboardItemView> _items = new();
    private readonly Label _value = new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight };
    private readonly SceneObject _waiting = new("waiting") { List(), new Waiting() }, _empty = EmptyState.Build(List(), Icon.Trophy, "lbl_coming_soon");

    protected override SceneObject Build() => Motion.Screen(new SceneObject("ClubLeaderboard") { this, _boards }.AddGarageGround().With(
        SocialPieces.Tab(0, Icon.Club, "lbl_level", _level.AddClick(Presenter.OnShowLevelLeaderboard), group: _boards),
        SocialPieces.Tab(1, Icon.Trophy, "lbl_points", _points.AddClick(Presenter.OnShowClubPointsLeaderboard), group: _boards),
        SocialPieces.Tab(2, Icon.Workshop, "lbl_workshops", _workshops.AddClick(Presenter.OnShowWorkshopLeaderboard), group: _boards),
        new SceneObject("heads")
        {
            Place.OnScreen(290, 144, 1566, 40), Head(24, "lbl_board_place"), Head(216, "lbl_menu_club"), Head(780, "lbl_clubleader"),
            new SceneObject("value") { Place.At(24, 0, 400, 40, Align.TopRight), _value, new Localized() },
        },
        ScrollList.Build("list", List(), new Column { Stretches = true, Spacing = 8 }, _items.First(static () => new ClubLeaderboardItemView().Build())),
        _waiting, _empty, new TopWidget().Build("lbl_club_board")));

    public override void Repaint(ClubLeaderboardScreenModel model)
    {
        _items.Rebuild(model.Items, static (row, item, _) => row.Repaint(item));
        _value.Localize(model.Board switch { ClubBoard.Level => "lbl_level", ClubBoard.Points => "lbl_points", _ => "lbl_workshops" });
        _waiting.SetActive(model is { IsLoading: true, Items.Count: 0 });
        _empty.SetActive(model is { IsLoading: false, Items.Count: 0 });
    }

    protected override void OnEnable() => Interface.Current.Select(_level.IsOn ? _level : _points.IsOn ? _points : _workshops);

    private static RectTransform List() => Place.OnScreen(290, 192, 1566, 824);

    private static SceneObject Head(float x, string key) =>
        new(key) { Place.At(x, 0, 400, 40), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };
}
