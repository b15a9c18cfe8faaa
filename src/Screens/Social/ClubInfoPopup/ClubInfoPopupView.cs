using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class ClubInfoPopupView : ScreenView<ClubInfoPopupModel, ClubInfoPopupPresenter>
{
    private const float SlotEvery = 91.5f;

    private readonly UIClubIcon _clubIcon = new();
    private readonly Label _clubName = new() { Role = Style.Headline, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _leaderName = new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false };
    private readonly Label _tag = new() { Role = Style.TileTitle, Color = Style.SecondText, HasMarkup = false };
    private readonly NumberLabel _clubMates = new() { Align = Align.Center }, _clubPoints = new() { Align = Align.Center };
    private readonly NumberLabel _level = new() { Align = Align.Center }, _tier = new() { Align = Align.Center };
    private readonly Label _description = new() { Role = Style.Body, Color = Style.SecondText, Wraps = true, HasMarkup = false, Align = Align.TopLeft };
    private readonly SceneObject _clubIsFull = new("full")
    {
        Place.At(0, 8, 400, 88, Align.TopRight), new Label { Role = Style.Tab, Color = Style.SecondText, Align = Align.MiddleRight },
        new Localized("lbl_clubs_full"),
    };

    private readonly Countdown _joinClubTimeout = new();
    private readonly Button _closeButton = new() { Role = Style.Tool, Icon = Icon.Cross }, _copyTagButton = new() { Role = Style.Tool, Icon = Icon.Copy };
    private readonly SceneObject _joining = new("joining") { Place.At(10, 8, 312, 88, Align.TopRight), new LoadingIndicator() };

    /// <summary>The last row: the button to join, or why the player cannot join now.</summary>
    private SceneObject _foot = null!;
    private List<ClubInfoWorkshopView> _workshopSlots = null!;

    public SceneObject JoinClubTimeoutRoot { get; private set; } = null!;
    public Button JoinButton { get; } = new() { Role = Style.Primary, RestsAtFirst = true };
    public SceneObject Workshops { get; private set; } = null!;
    public Button MainButton => JoinButton.Object.ActiveInHierarchy ? JoinButton : _closeButton;

    protected override SceneObject Build()
    {
        ClubInfoWorkshopView[] slots = [.. Enumerable.Range(0, ClubData.MaxWorkshopSlots).Select(_ => new ClubInfoWorkshopView())];
        var places = new SceneObject("places") { Place.Size(height: 80) };
        for (var i = 0; i < slots.Length; i++) places.Add(slots[i].Build(Place.At(i * SlotEvery, 0, 80, 80)));
        JoinClubTimeoutRoot = new("wait")
        {
            Place.Fill(), new Panel { Role = SocialPieces.FactBox },
            new SceneObject("clock") { Place.At(28, 0, 32, 32, Align.MiddleLeft), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("text")
            {
                Place.Fill(76, 0, 220), new Label { Role = Style.Body, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized("lbl_clubs_wait"),
            },
            _joinClubTimeout.Build(Place.At(28, 0, 190, 60, Align.MiddleRight)),
        };
        _foot = new("foot")
        {
            Place.Size(height: 96), _clubIsFull, JoinClubTimeoutRoot, _joining, new SceneObject("join")
            {
                Place.At(10, 8, 312, 88, Align.TopRight), JoinButton.AddClick(Presenter.OnJoinClub), new Localized("lbl_clubs_join_btn"),
            },
        };
        Workshops = new("workshops")
        {
            new Column { Stretches = true, Spacing = 12 },
            new SceneObject("caption") { new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized("lbl_workshops") }, places,
        };
        _workshopSlots = [.. slots];
        return PopupFrame.Build(
            new("ClubInfo") { this },
            1000,
            new SceneObject("head")
            {
                Place.Size(height: 144), _clubIcon.Build(Place.At(-8, 0, 144, 144)), new SceneObject("name") { Place.At(160, 4, 660, 80), _clubName },
                new SceneObject("line")
                {
                    Place.At(160, 90, 740, 48), new Row { Spacing = 16 }, new SceneObject("tag") { _tag }, new SceneObject("copy")
                    {
                        Place.Size(48, 48), _copyTagButton.AddClick(Presenter.OnCopyToClipboard),
                    },
                    new SceneObject("leader") { _leaderName },
                },
                new SceneObject("close") { Place.At(0, 0, 64, 64, Align.TopRight), _closeButton.AddClick(Presenter.OnCloseButton) },
            },
            new SceneObject("figures")
            {
                Place.Size(height: 100), new Panel { Role = SocialPieces.FactBox },
                Named(0, _clubMates, "lbl_members"), Named(1, _clubPoints, "lbl_points"), Named(2, _level, "lbl_level"), Named(3, _tier, "lbl_clubs_tier"),
            },
            new SceneObject("about") { _description }, Workshops, _foot);
    }

    protected override void OnWake() => _joinClubTimeout.Finished += Screens.ReportChange;

    public override void Repaint(ClubInfoPopupModel model)
    {
        if (model.ClubDetails is not { } club) return;
        _clubIcon.SetIcon(club.Icon);
        (_clubName.Text, _tag.Text, _description.Text) = (club.Name, "#" + club.Tag, club.Description);
        _leaderName.Text = model.OwnerName.Length > 0 ? "lbl_clubs_leader".Localize(model.OwnerName) : "";
        (_clubMates.Number, _clubPoints.Number) = (ClubMembership.WriteMembers(club), Amounts.Format(club.Points));
        (_level.Number, _tier.Number) = ($"{club.Level}", $"{club.Tier}");
        var states = model.WorkshopStates;
        for (var i = 0; i < _workshopSlots.Count; i++) _workshopSlots[i].Repaint(states.ElementAtOrDefault(i), model.Workshops?.ElementAtOrDefault(i)?.Marks ?? 0);
        SwitchInfoState(model);
    }

    private void SwitchInfoState(ClubInfoPopupModel model)
    {
        _description.Object.SetActive(model.IsOpen && model.ClubDetails!.Description.Length > 0);
        Workshops.SetActive(model.IsOpen);
        _foot.SetActive(!model.IsInClub);
        JoinButton.Object.SetActive(!model.IsInClub && model.IsOpen && !model.IsJoining);
        _joining.SetActive(model.IsJoining);
        JoinClubTimeoutRoot.SetActive(!model.IsInClub && !model.CanJoin);
        _clubIsFull.SetActive(!model.IsInClub && model is { IsFull: true, CanJoin: true });
        if (!model.CanJoin) _joinClubTimeout.Show(model.CanJoinAt);
    }

    private static SceneObject Named(int number, NumberLabel figure, string key) => new(key) { Place.At(number * 226, 10, 226, 80), figure, new Localized(key) };
}
