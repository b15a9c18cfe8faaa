using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Searches for clubs while the player types, can hide full ones, and shows how long the player has to wait before joining one.</summary>
public sealed class ClubsView : UiComponent
{
    private const double SearchDelay = .4;

    private readonly InputField _search = new() { Icon = Icon.Search, Limit = 40 };
    private readonly Button _clearSearch = new() { Role = Style.Bare, Icon = Icon.Cross };
    private readonly Toggle _onlyAvailableClubsToggle = new();
    private SceneObject _joinClubTimeout = null!;
    private readonly Countdown _joinClubTime = new();
    private readonly ClubsListView _clubsList = new();

    private ClubJoinScreenPresenter _presenter = null!;
    private double? _searchesAt;

    /// <summary>Builds the parts of the screen, each with its place.</summary>
    public SceneObject[] Build()
    {
        _joinClubTimeout = new("wait")
        {
            Place.Size(height: 64), new Panel(),
            new SceneObject("clock") { Place.At(20, 0, 28, 28, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("text") { Place.Fill(64, 0, 200), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_clubs_wait") },
            _joinClubTime.Build(Place.At(24, 0, 170, 48, Align.MiddleRight), Style.SmallAmount),
        };
        return
        [
            new("search")
            {
                Place.OnScreen(64, 144, 620, 64), _search, new SceneObject("clear", active: false) { Place.At(8, 0, 48, 48, Align.MiddleRight), _clearSearch },
                new PlaceholderText { Key = "lbl_clubs_search" },
            },
            new("room")
            {
                Place.OnScreen(724, 144, 600, 64), new SceneObject("switch") { Place.At(0, 8, 96, 48), _onlyAvailableClubsToggle },
                new SceneObject("text")
                {
                    Place.Fill(left: 120), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_clubs_room"),
                },
            },
            new("clubs") { Place.BesideRight(224, 792).StretchDown(), this, new Column { Stretches = true, Spacing = 16 }, _joinClubTimeout, _clubsList.Build() },
        ];
    }

    public void Init(ClubJoinScreenPresenter presenter)
    {
        _presenter = presenter;
        _clubsList.Init(presenter);
        _search.Changed += OnTyped;
        _search.Submitted += _ => SearchNow();
        _clearSearch.AddClick(() =>
        {
            _search.Text = "";
            SearchNow();
        });
        _onlyAvailableClubsToggle.AddClick(presenter.OnOnlyAvailableSettingToggled);
        _joinClubTime.Finished += Screens.ReportChange;
    }

    public void Repaint(ClubJoinCreateScreenModel model)
    {
        _clubsList.Repaint(model);
        _joinClubTimeout.SetActive(model.TimeLeftToJoinClub > TimeSpan.Zero);
        _joinClubTime.Show(model.CanJoinAt);
    }

    protected override void Update()
    {
        if (_searchesAt <= GameTime.UnscaledNow) SearchNow();
    }

    private void OnTyped(string text)
    {
        _searchesAt = GameTime.UnscaledNow + SearchDelay;
        _clearSearch.Object.SetActive(text.Length > 0);
    }

    private void SearchNow()
    {
        _searchesAt = null;
        _presenter.OnSearchClubs(_search.Text);
    }
}
