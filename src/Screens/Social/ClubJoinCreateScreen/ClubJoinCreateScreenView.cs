using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubJoinCreateScreenView : ScreenView<ClubJoinCreateScreenModel>
{
    private const double SearchDelay = .4;

    private readonly UIPool<ClubsListItemView> _clubs = new();
    private ClubJoinScreenPresenter _presenter = null!;
    private double? _searchesAt;

    [Authored] public required InputField Search { get; init; }
    [Authored] public required Button ClearSearch { get; init; }
    [Authored] public required Toggle OnlyAvailableClubsToggle { get; init; }
    [Authored] public required Button InfoButton { get; init; }
    [Authored] public required Button LeaderboardsButton { get; init; }
    [Authored] public required Button CreateClubButton { get; init; }
    [Authored] public required ClubsListItemView ClubItemView { get; init; }
    [Authored] public required SceneObject JoinClubTimeout { get; init; }
    [Authored] public required Countdown JoinClubTime { get; init; }
    [Authored] public required UIPrice Price { get; init; }
    [Authored] public required UiGroup List { get; init; }
    [Authored] public required SceneObject LoadingIndicator { get; init; }
    [Authored] public required Label Nothing { get; init; }

    public void Init(ClubJoinScreenPresenter presenter)
    {
        _presenter = presenter;
        Search.Changed += OnTyped;
        Search.Sent += _ => SearchNow();
        ClearSearch.AddClick(() =>
        {
            Search.Text = "";
            SearchNow();
        });
        OnlyAvailableClubsToggle.AddClick(presenter.OnOnlyAvailableSettingToggled);
        InfoButton.AddClick(presenter.OnInfoClicked);
        LeaderboardsButton.AddClick(presenter.OnLeaderboardClicked);
        CreateClubButton.AddClick(presenter.OnCreateClubClicked);
        JoinClubTime.Finished += Screens.ReportChange;
    }

    public override void Repaint(ClubJoinCreateScreenModel model)
    {
        LoadingIndicator.SetActive(model.IsLoading);
        List.Opacity = model.IsLoading ? .45f : 1;
        _clubs.Rebuild(model.AvailableClubs, ClubItemView, (row, club, _) => row.Repaint(club, club == model.SelectedClubDetails, _presenter.OnClubSelected));
        Nothing.Object.SetActive(model is { IsLoading: false, AvailableClubs.Count: 0, SearchQuery.Length: > 0 });
        Nothing.Text = "lbl_clubs_none".Localize(model.SearchQuery);
        JoinClubTimeout.SetActive(model.JoinsAt > Services.GetTime());
        JoinClubTime.Show(model.JoinsAt);
        Price.Object.SetActive(model.CreationCost.Amount > 0);
        Price.Display(model.CreationCost);
    }

    protected override void Update()
    {
        if (_searchesAt <= GameTime.UnscaledNow) SearchNow();
    }

    private void OnTyped(string text)
    {
        _searchesAt = GameTime.UnscaledNow + SearchDelay;
        ClearSearch.Object.SetActive(text.Length > 0);
    }

    private void SearchNow()
    {
        _searchesAt = null;
        _presenter.OnSearchClubs(Search.Text);
    }
}
