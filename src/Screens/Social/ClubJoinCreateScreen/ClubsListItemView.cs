using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A club in the list, 84 high.</summary>
public sealed class ClubsListItemView : UiComponent
{
    private readonly Label _leaderName = new() { Role = Style.Note, Color = Style.SecondText, HasMarkup = false };
    private readonly Label _level = new() { Role = Style.Body, Color = Style.SecondText };
    private readonly Label _points = new() { Role = Style.SmallAmount };
    private readonly SceneObject _clubFilled = new("full") { Place.At(26, 0, 88, 32, Align.MiddleRight), new Badge { Color = Style.QuietText }, new Localized("lbl_clubs_full") };
    private readonly SceneObject _more = new("more") { Place.At(28, 0, 28, 28, Align.MiddleRight), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } };
    private ClubDetailsModel? _clubDetailsModel;

    public Button Button { get; } = new() { Role = Style.Row };
    public UIClubIcon Icon { get; } = new();
    public Label ClubName { get; } = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
    public Label MembersCount { get; } = new() { Role = Style.SmallAmount };

    public SceneObject Build() => new("club")
    {
        Place.Size(height: 84), this, Button, Icon.Build(Place.At(20, 12, 60, 60)),
        new SceneObject("name") { Place.At(104, 10, 480, 36), ClubName }, new SceneObject("leader") { Place.At(104, 44, 480, 28), _leaderName },
        new SceneObject("level") { Place.At(600, 0, 190, 84), _level },
        Sign(800, Vantra.Ui.Icon.Trophy), new SceneObject("points") { Place.At(840, 0, 170, 84), _points },
        Sign(1020, Vantra.Ui.Icon.User), new SceneObject("members") { Place.At(1060, 0, 140, 84), MembersCount },
        _clubFilled, _more,
    };

    public void SetAction(Action<ClubDetailsModel> callback) => Button.SetAction(() => callback(_clubDetailsModel!));

    public void Repaint(ClubDetailsModel model, bool selected)
    {
        _clubDetailsModel = model;
        var (club, isFull) = (model.ClubDetails, ClubMembership.IsFull(model.ClubDetails));
        Button.IsChosen = selected;
        Icon.SetIcon(club.Icon);
        (ClubName.Text, _leaderName.Text) = (club.Name, "lbl_clubs_leader".Localize(model.OwnerName));
        (_level.Text, _points.Text, MembersCount.Text) = ("lbl_level_name".Localize(club.Level), Amounts.Format(club.Points), ClubMembership.WriteMembers(club));
        MembersCount.OwnColor = isFull ? Style.QuietText : Style.Text;
        _clubFilled.SetActive(isFull);
        _more.SetActive(!isFull);
    }

    private static SceneObject Sign(float x, Icon icon) => new(icon.Name) { Place.At(x, 28, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } };
}
