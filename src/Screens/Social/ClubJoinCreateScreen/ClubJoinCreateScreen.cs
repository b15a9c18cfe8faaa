using QVX.SerializationData.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Lists the clubs that a player without a club can join, and leads to founding one.</summary>
public sealed class ClubJoinCreateScreen : ScreenPresenter<ClubJoinCreateScreen, ClubJoinCreateScreenModel, ClubJoinCreateScreenView, ClubJoinScreenPresenter>
{
    protected override void LoadData() => Presenter.UpdateClubsListModel();

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.First);
    }

    [Address("Screens/ClubJoinCreateScreen")]
    private static SceneObject Template() => new ClubJoinCreateScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new ClubJoinCreateScreenView());
}

public sealed class ClubJoinCreateScreenModel
{
    /// <summary>The club that was opened last, or else the first.</summary>
    public ClubDetailsModel? SelectedClubDetails { get; set; }
    public IReadOnlyList<ClubDetailsModel> AvailableClubs { get; set; } = [];
    public bool ShowOnlyAvailableClubs { get; set; }

    /// <summary>Whether clubs were found, but all of them are full and therefore hidden.</summary>
    public bool AreAllFull { get; set; }
    public bool IsLoading { get; set; }

    /// <summary>The query that the list is the answer to; empty for the clubs that the back end recommends.</summary>
    public string SearchQuery { get; set; } = "";

    /// <summary>When the player may join a club.</summary>
    public DateTime CanJoinAt { get; set; }
    public TimeSpan TimeLeftToJoinClub => CanJoinAt - Services.GetTime();

    /// <summary>The emblem of a new club, until its founder selects another.</summary>
    public string DefaultClubLogo { get; set; } = "";
    public ItemAmount CreationCost { get; set; } = ItemAmount.None;
}

public sealed class ClubJoinCreateScreenView : ScreenView<ClubJoinCreateScreenModel, ClubJoinScreenPresenter>
{
    private readonly ClubsView _clubsView = new();
    private readonly Button _infoButton = new() { Role = Style.Tool, Icon = Icon.Info }, _leaderboardsButton = new();
    private readonly UIPrice _price = new();

    public Button CreateClubButton { get; } = new() { Role = Style.Primary };

    /// <summary>The control that has the focus at first. A player who has to wait for the next club cannot found one either.</summary>
    public Control First => CreateClubButton.IsInteractable ? CreateClubButton : _leaderboardsButton;

    protected override SceneObject Build()
    {
        _clubsView.Init(Presenter);
        return Motion.Screen(new SceneObject("Clubs") { this }.AddGarageGround().With(_clubsView.Build()).With(
            new SceneObject("help") { Place.OnScreen(1340, 144, 64, 64), _infoButton.AddClick(Presenter.OnInfoClicked) },
            new SceneObject("own")
            {
                Place.Right(144, 472), new Panel(),
                Emblem("Icons/Clubs/cat", 28, 57, 104), Emblem("Icons/Clubs/bolt", 138, 24, 160), Emblem("Icons/Clubs/star", 304, 57, 104),
                new SceneObject("title") { Place.At(28, 208, 380, 60), new Label { Role = Style.CardHeadline, Fit = TextFit.Shrink }, new Localized("lbl_clubs_own") },
                new SceneObject("text")
                {
                    Place.At(28, 272, 380, 112), new Label { Role = Style.Body, Color = Style.SecondText, Wraps = true, Align = Align.TopLeft },
                    new Localized("lbl_clubs_own_desc"),
                },
                _price.Build(Place.At(28, 394, 380, 56)),
            },
            SocialPieces.Link(Place.Right(632, 84), Icon.Trophy, "lbl_leaderboard", _leaderboardsButton.AddClick(Presenter.OnLeaderboardClicked)),
            new SceneObject("create") { Place.MainButton, CreateClubButton.AddClick(Presenter.OnCreateClubClicked), new Localized("lbl_clubs_create_btn") },
            new TopWidget().Build("lbl_clubs_title")));
    }

    public override void Repaint(ClubJoinCreateScreenModel model)
    {
        _clubsView.Repaint(model);
        _price.Object.SetActive(model.CreationCost.Amount > 0);
        _price.Display(model.CreationCost);
        CreateClubButton.IsInteractable = model.TimeLeftToJoinClub <= TimeSpan.Zero; // a row above the clubs shows the waiting time
    }

    private static SceneObject Emblem(string address, float x, float y, float size) => new(address)
    {
        Place.At(x, y, size, size), new Image { Sprite = Assets.Load<Sprite>(address) },
    };
}
