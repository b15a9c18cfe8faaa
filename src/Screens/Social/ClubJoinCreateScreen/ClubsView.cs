using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Looks for clubs while the player types, leaves out those without room, and says how long he still has to wait.</summary>
public sealed class ClubsView : UiComponent
{
    private const double SearchDelay = .4;

    private ClubJoinScreenPresenter _presenter = null!;
    private double? _searchesAt;

    [Authored] public InputField Search { get; private set; } = null!;
    [Authored] public Button ClearSearch { get; private set; } = null!;
    [Authored] public Toggle OnlyAvailableClubsToggle { get; private set; } = null!;
    [Authored] public SceneObject JoinClubTimeout { get; private set; } = null!;
    [Authored] public Countdown JoinClubTime { get; private set; } = null!;
    [Authored] public ClubsListView ClubsList { get; private set; } = null!;

    /// <summary>The parts that stand on the screen, each in its place.</summary>
    public SceneObject[] Build()
    {
        (Search, ClearSearch, OnlyAvailableClubsToggle) = (new() { Icon = Icon.Search, Limit = 40 }, new() { Role = Style.Bare, Icon = Icon.Cross }, new());
        (JoinClubTime, ClubsList) = (new(), new());
        JoinClubTimeout = new("wait")
        {
            Place.Size(height: 64), new Panel(),
            new SceneObject("clock") { Place.At(20, 0, 28, 28, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("text") { Place.Fill(64, 0, 200), new Label { Role = Style.Body, Color = Style.SecondText }, new Localized("lbl_clubs_wait") },
            JoinClubTime.Build(Place.At(24, 0, 170, 48, Align.MiddleRight), Style.SmallAmount),
        };
        return
        [
            new("search")
            {
                Place.OnScreen(64, 144, 620, 64), Search, new SceneObject("clear", active: false) { Place.At(8, 0, 48, 48, Align.MiddleRight), ClearSearch },
                new PlaceholderText { Key = "lbl_clubs_search" },
            },
            new("room")
            {
                Place.OnScreen(724, 144, 600, 64), new SceneObject("switch") { Place.At(0, 8, 96, 48), OnlyAvailableClubsToggle },
                new SceneObject("text")
                {
                    Place.Fill(left: 120), new Label { Role = Style.RowTitle, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_clubs_room"),
                },
            },
            new("clubs") { Place.OnScreen(64, 224, 1340, 792), this, new Column { Stretches = true, Spacing = 16 }, JoinClubTimeout, ClubsList.Build() },
        ];
    }

    public void Init(ClubJoinScreenPresenter presenter)
    {
        _presenter = presenter;
        ClubsList.Init(presenter);
        Search.Changed += OnTyped;
        Search.Sent += _ => SearchNow();
        ClearSearch.AddClick(() =>
        {
            Search.Text = "";
            SearchNow();
        });
        OnlyAvailableClubsToggle.AddClick(presenter.OnOnlyAvailableSettingToggled);
        JoinClubTime.Finished += Screens.ReportChange;
    }

    public void Repaint(ClubJoinCreateScreenModel model)
    {
        ClubsList.Repaint(model);
        JoinClubTimeout.SetActive(model.TimeLeftToJoinClub > TimeSpan.Zero);
        JoinClubTime.Show(model.JoinsAt);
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
