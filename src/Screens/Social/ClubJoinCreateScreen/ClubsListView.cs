using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists the clubs that were found. During a new search the previous ones stay, but dimmed.</summary>
public sealed class ClubsListView : UiComponent
{
    private readonly UiGroup _rows = new();
    private readonly Label _nothing = new() { Role = Style.CardHeadline, Align = Align.Center, Wraps = true, HasMarkup = false };
    private readonly SceneObject _loadingIndicator = new("waiting") { Place.Fill(), new LoadingIndicator() };

    private readonly UIPool<ClubsListItemView> _poolClubItems = new();
    private ClubJoinScreenPresenter _presenter = null!;

    public SceneObject Build()
    {
        var rows = ScrollList.Build("rows", Place.Fill(), new Column { Stretches = true, Spacing = 8 }, _poolClubItems.First(static () => new ClubsListItemView().Build()));
        rows.Add(_rows);
        return new("list") { this, new LayoutElement { Grows = 1 }, rows, _loadingIndicator, new SceneObject("nothing") { Place.Fill(), _nothing } };
    }

    public void Init(ClubJoinScreenPresenter presenter) => _presenter = presenter;

    public void Repaint(ClubJoinCreateScreenModel model)
    {
        _loadingIndicator.SetActive(model.IsLoading);
        _rows.Opacity = model.IsLoading ? SocialPieces.OldRows : 1;
        _poolClubItems.Rebuild(model.AvailableClubs, (row, club, _) => row.Repaint(club, club == model.SelectedClubDetails),
            (row, _) => row.SetAction(_presenter.OnClubSelected));
        _nothing.Object.SetActive(model is { IsLoading: false, AvailableClubs.Count: 0, SearchQuery.Length: > 0 });
        _nothing.Text = model.AreAllFull ? "lbl_clubs_full".Localize() : "lbl_clubs_none".Localize(model.SearchQuery);
    }
}
