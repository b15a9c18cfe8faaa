using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubScreenView : ScreenView<ClubScreenModel, ClubScreenPresenter>
{
    private const float FadeSeconds = .12f;

    private UiGroup? _fading;
    private ClubScreenTab? _shownTab;
    private List<Toggle> _tabs = null!;
    private readonly SubScreenMembers _members = new();
    private readonly ClubCard _club = new();
    private readonly Button _leaderboardButton = new();

    public ClubChatView Hall { get; } = new();
    public SubScreenWorkshops WorkshopsView { get; } = new();

    /// <summary>Marks the tab of the chat, like the home page the club.</summary>
    public SceneObject NewMessages { get; } = new("news", active: false) { Place.At(22, 18, 20, 20, Align.TopRight), new NewsDot() };

    public Button WorkshopButton { get; } = new() { Role = Style.Primary, Icon = Icon.Car };
    private static RectTransform Content => Place.OnScreen(290, 144, 1114, 872).StretchDown();

    public Toggle TabOf(ClubScreenTab tab) => _tabs[(int)tab];

    protected override SceneObject Build()
    {
        ToggleGroup group = new();
        Toggle hall = new() { Group = group, IsOn = true }, members = new() { Group = group }, workshops = new() { Group = group };
        _tabs = [hall, members, workshops];
        var screen = Motion.Screen(new SceneObject("Club")
        {
            group, this,
        }.AddGarageGround().With(
            SocialPieces.Tab(0, Icon.Chat, "lbl_club_hall", hall).With(NewMessages), SocialPieces.Tab(1, Icon.User, "lbl_members", members),
            SocialPieces.Tab(2, Icon.Workshop, "lbl_workshops", workshops), KeyHint.ForTabs(group),
            Hall.Build(Content), _members.Build(Content), WorkshopsView.Build(Content),
            _club.Build(Place.Right(144, 508)),
            SocialPieces.Link(Place.Right(668, 84), Icon.Trophy, "lbl_leaderboard", _leaderboardButton.AddClick(Presenter.OnShowLeaderboard)),
            new SceneObject("garage") { Place.MainButton, WorkshopButton.AddClick(Presenter.OnOpenWorkshop), new Localized("lbl_menu_garage") },
            new TopWidget().Build("lbl_menu_club")));
        AddHandlers();
        return screen;
    }

    private void AddHandlers()
    {
        foreach (var tab in Enum.GetValues<ClubScreenTab>())
        {
            TabOf(tab).AddClick(isOn =>
            {
                if (isOn) Presenter.OnTabSelected(tab);
            });
        }
        Hall.Init(Presenter);
        _members.Init(Presenter);
        WorkshopsView.Init(Presenter);
        _club.MembersButton.AddClick(() => TabOf(ClubScreenTab.Members).IsOn = true);
        _club.WorkshopsButton.AddClick(() => TabOf(ClubScreenTab.Workshop).IsOn = true);
        _club.InfoButton.AddClick(Presenter.OnShowInfo);
        _club.EditClubButton.AddClick(Presenter.OnEditClub);
    }

    public override void Repaint(ClubScreenModel model)
    {
        var club = model.CurrentClubDetails;
        _club.Object.SetActive(club is not null);
        WorkshopButton.Object.SetActive(club is not null);
        Hall.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Hall);
        _members.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Members);
        WorkshopsView.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Workshop);
        TabOf(model.Tab).SetSilently(true);
        if (club is null) return;

        _club.Repaint(club, model.MembersCount, model.ClubWorkshopsModel.IsLoading ? null : model.ClubWorkshopsModel.UsedSlots, model.IsOwnerClub);
        ShowTab(model.Tab);
        if (model.Tab == ClubScreenTab.Hall) Hall.Repaint(model.ClubHallModel, club.Name);
        else if (model.Tab == ClubScreenTab.Members) _members.Repaint(model.ClubMembersModel);
        else WorkshopsView.Repaint(model.ClubWorkshopsModel);
    }

    protected override void Update()
    {
        NewMessages.SetActive(_shownTab is not (null or ClubScreenTab.Hall) && Services.Club.ClubChatService.HasNewMessages);
        if (_fading is null) return;
        _fading.Opacity = MathF.Min(1, _fading.Opacity + GameTime.UnscaledDelta / FadeSeconds);
        if (_fading.Opacity == 1) _fading = null;
    }

    protected override void OnDisable() => (_fading, _shownTab) = (null, null);

    /// <summary>Fades in another tab; the first one appears with the screen.</summary>
    private void ShowTab(ClubScreenTab tab)
    {
        if (_shownTab is { } before && before != tab)
        {
            if (_fading is not null) _fading.Opacity = 1;
            Component content = tab switch { ClubScreenTab.Hall => Hall, ClubScreenTab.Members => _members, _ => WorkshopsView };
            _fading = content.Get<UiGroup>();
            if (_fading is not null) _fading.Opacity = 0;
        }
        _shownTab = tab;
    }
}
