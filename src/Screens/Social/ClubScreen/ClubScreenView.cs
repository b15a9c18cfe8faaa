using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubScreenView : ScreenView<ClubScreenModel>
{
    private const float FadeSeconds = .12f;

    private UiGroup? _fading;
    private ClubScreenTab? _shownTab;

    [Authored] public List<Toggle> Tabs { get; init; } = [];
    [Authored] public required ClubChatView Hall { get; init; }
    [Authored] public required SubScreenMembers Members { get; init; }
    [Authored] public required SubScreenWorkshops Workshops { get; init; }
    [Authored] public required ClubCard Club { get; init; }
    [Authored] public required Button LeaderboardButton { get; init; }
    [Authored] public required Button WorkshopButton { get; init; }

    /// <summary>For who has been sent away while he looked elsewhere.</summary>
    [Authored] public required SceneObject Gone { get; init; }

    public Toggle TabOf(ClubScreenTab tab) => Tabs[(int)tab];

    public void Init(ClubScreenPresenter presenter)
    {
        foreach (var tab in Enum.GetValues<ClubScreenTab>())
        {
            TabOf(tab).AddClick(isOn =>
            {
                if (isOn) presenter.OnTabSelected(tab);
            });
        }
        Hall.Init(presenter);
        Members.Init(presenter);
        Workshops.Init(presenter);
        Club.MembersButton.AddClick(() => TabOf(ClubScreenTab.Members).IsOn = true);
        Club.WorkshopsButton.AddClick(() => TabOf(ClubScreenTab.Workshop).IsOn = true);
        Club.InfoButton.AddClick(presenter.OnShowInfo);
        Club.EditClubButton.AddClick(presenter.OnEditClub);
        LeaderboardButton.AddClick(presenter.OnShowLeaderboard);
        WorkshopButton.AddClick(presenter.OnOpenWorkshop);
    }

    public override void Repaint(ClubScreenModel model)
    {
        var club = model.CurrentClubDetails;
        Gone.SetActive(club is null);
        Club.Object.SetActive(club is not null);
        WorkshopButton.Object.SetActive(club is not null);
        Hall.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Hall);
        Members.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Members);
        Workshops.Object.SetActive(club is not null && model.Tab == ClubScreenTab.Workshop);
        TabOf(model.Tab).SetSilently(true);
        if (club is null) return;

        Club.Repaint(club, model.MembersCount, model.ClubWorkshopsModel.UsedSlots, model.IsOwnerClub);
        ShowTab(model.Tab);
        if (model.Tab == ClubScreenTab.Hall) Hall.Repaint(model.ClubHallModel, club.Name);
        else if (model.Tab == ClubScreenTab.Members) Members.Repaint(model.ClubMembersModel);
        else Workshops.Repaint(model.ClubWorkshopsModel);
    }

    protected override void Update()
    {
        if (_fading is null) return;
        _fading.Opacity = MathF.Min(1, _fading.Opacity + GameTime.UnscaledDelta / FadeSeconds);
        if (_fading.Opacity == 1) _fading = null;
    }

    protected override void OnDisable() => (_fading, _shownTab) = (null, null);

    /// <summary>Another tab fades in; the first one comes with the screen.</summary>
    private void ShowTab(ClubScreenTab tab)
    {
        if (_shownTab is { } before && before != tab)
        {
            if (_fading is not null) _fading.Opacity = 1;
            Component content = tab switch { ClubScreenTab.Hall => Hall, ClubScreenTab.Members => Members, _ => Workshops };
            _fading = content.Get<UiGroup>();
            if (_fading is not null) _fading.Opacity = 0;
        }
        _shownTab = tab;
    }
}
