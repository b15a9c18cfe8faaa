using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The clubs that were found. What is being looked for anew stays faint until then.</summary>
public sealed class ClubsListView : UiComponent
{
    private const float OldRows = .45f;

    private readonly UIPool<ClubsListItemView> _poolClubItems = new();
    private ClubJoinScreenPresenter _presenter = null!;
    [Authored] public UiGroup Rows { get; private set; } = null!;
    [Authored] public Label Nothing { get; private set; } = null!;
    [Authored] public SceneObject LoadingIndicator { get; private set; } = null!;

    public SceneObject Build()
    {
        (Rows, Nothing) = (new(), new() { Role = Style.CardHeadline, Align = Align.Center, Wraps = true, HasMarkup = false });
        LoadingIndicator = new("waiting") { Place.Fill(), new Waiting() };
        var rows = SocialPieces.List("rows", Place.Fill(), new Column { Stretches = true, Spacing = 8 }, _poolClubItems.First(static () => new ClubsListItemView().Build()));
        rows.Add(Rows);
        return new("list") { this, new LayoutElement { Grows = 1 }, rows, LoadingIndicator, new SceneObject("nothing") { Place.Fill(), Nothing } };
    }

    public void Init(ClubJoinScreenPresenter presenter) => _presenter = presenter;

    public void Repaint(ClubJoinCreateScreenModel model)
    {
        LoadingIndicator.SetActive(model.IsLoading);
        Rows.Opacity = model.IsLoading ? OldRows : 1;
        _poolClubItems.Rebuild(model.AvailableClubs, (row, club, _) => row.Repaint(club, club == model.SelectedClubDetails),
            (row, _) => row.SetAction(_presenter.OnClubSelected));
        Nothing.Object.SetActive(model is { IsLoading: false, AvailableClubs.Count: 0, SearchQuery.Length: > 0 });
        Nothing.Text = "lbl_clubs_none".Localize(model.SearchQuery);
    }
}
