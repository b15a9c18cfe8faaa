using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A club in the list, 84 high.</summary>
public sealed class ClubsListItemView : UiComponent
{
    private ClubDetailsModel? _clubDetailsModel;

    [Authored] public Button Button { get; private set; } = null!;
    [Authored] public UIClubIcon Icon { get; private set; } = null!;
    [Authored] public Label ClubName { get; private set; } = null!;
    [Authored] public Label LeaderName { get; private set; } = null!;
    [Authored] public Label Level { get; private set; } = null!;
    [Authored] public Label Points { get; private set; } = null!;
    [Authored] public Label MembersCount { get; private set; } = null!;
    [Authored] public SceneObject ClubFilled { get; private set; } = null!;
    [Authored] public SceneObject More { get; private set; } = null!;

    public SceneObject Build()
    {
        (Button, Icon) = (new() { Role = Style.Row }, new());
        (ClubName, LeaderName) = (new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink },
            new() { Role = Style.Note, Color = Style.SecondText, HasMarkup = false });
        (Level, Points, MembersCount) = (new() { Role = Style.Body, Color = Style.SecondText }, new() { Role = Style.SmallAmount }, new() { Role = Style.SmallAmount });
        ClubFilled = new("full") { Place.At(26, 0, 88, 32, Align.MiddleRight), new Badge { Color = Style.QuietText }, new Localized("lbl_clubs_full") };
        More = new("more") { Place.At(28, 0, 28, 28, Align.MiddleRight), new Image { Sprite = Vantra.Ui.Icon.Forward, Color = Style.SecondText } };
        return new("club")
        {
            Place.Size(height: 84), this, Button, Icon.Build(Place.At(20, 12, 60, 60)),
            new SceneObject("name") { Place.At(104, 10, 480, 36), ClubName }, new SceneObject("leader") { Place.At(104, 44, 480, 28), LeaderName },
            new SceneObject("level") { Place.At(600, 0, 190, 84), Level },
            Sign(800, Vantra.Ui.Icon.Trophy), new SceneObject("points") { Place.At(840, 0, 170, 84), Points },
            Sign(1020, Vantra.Ui.Icon.User), new SceneObject("members") { Place.At(1060, 0, 140, 84), MembersCount },
            ClubFilled, More,
        };
    }

    public void SetAction(Action<ClubDetailsModel> callback) => Button.SetAction(() => callback(_clubDetailsModel!));

    public void Repaint(ClubDetailsModel model, bool selected)
    {
        _clubDetailsModel = model;
        var (club, isFull) = (model.ClubDetails, ClubMembership.IsFull(model.ClubDetails));
        Button.IsChosen = selected;
        Icon.SetIcon(club.Icon);
        (ClubName.Text, LeaderName.Text) = (club.Name, "lbl_clubs_leader".Localize(model.OwnerName));
        (Level.Text, Points.Text, MembersCount.Text) = ("lbl_level_name".Localize(club.Level), Amounts.Write(club.Points), ClubMembership.WriteMembers(club));
        MembersCount.OwnColor = isFull ? Style.QuietText : Style.Text;
        ClubFilled.SetActive(isFull);
        More.SetActive(!isFull);
    }

    private static SceneObject Sign(float x, Icon icon) => new(icon.Name) { Place.At(x, 28, 28, 28), new Image { Sprite = icon, Color = Style.SecondText } };
}
