using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The player's club, 436×508, beside all of its tabs.</summary>
public sealed class ClubCard : UiComponent
{
    [Authored] public UIClubIcon Emblem { get; private set; } = null!;
    [Authored] public Label ClubName { get; private set; } = null!;
    [Authored] public Label Tag { get; private set; } = null!;
    [Authored] public Figure Members { get; private set; } = null!;
    [Authored] public Figure Level { get; private set; } = null!;
    [Authored] public Figure Workshops { get; private set; } = null!;

    /// <summary>Behind the figures of the same name.</summary>
    [Authored] public Button MembersButton { get; private set; } = null!;
    [Authored] public Button WorkshopsButton { get; private set; } = null!;
    [Authored] public Button InfoButton { get; private set; } = null!;
    [Authored] public Button EditClubButton { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Emblem, InfoButton, EditClubButton) = (new(), new(), new());
        (MembersButton, WorkshopsButton) = (new() { Role = Style.Option }, new() { Role = Style.Option });
        (Members, Level, Workshops) = (new() { Align = Align.Center }, new() { Align = Align.Center }, new() { Align = Align.Center });
        ClubName = new() { Role = Style.CardHeadline, Align = Align.Center, Fit = TextFit.Shrink, HasMarkup = false };
        Tag = new() { Role = Style.Body, Color = Style.SecondText, Align = Align.Center, HasMarkup = false };
        return new("club")
        {
            place, this, new Panel(), Emblem.Build(Place.At(0, 20, 180, 180, Align.TopCenter)),
            new SceneObject("name") { Place.At(0, 204, 384, 58, Align.TopCenter), ClubName }, new SceneObject("tag") { Place.At(0, 260, 380, 34, Align.TopCenter), Tag },
            new SceneObject("line") { Place.At(28, 314, 380, 1.5f), new Image { Color = Style.Track } },
            Named(20, Members, "lbl_members", MembersButton), Named(152, Level, "lbl_level"), Named(284, Workshops, "lbl_workshops", WorkshopsButton),
            new SceneObject("keys")
            {
                Place.At(34, 428, 368, 56), new Row { Spacing = 8 },
                new SceneObject("info") { Place.Size(0, 56), new LayoutElement { Grows = 1 }, InfoButton, new Localized("lbl_info_btn") },
                new SceneObject("edit") { Place.Size(0, 56), new LayoutElement { Grows = 1 }, EditClubButton, new Localized("lbl_edit_btn") },
            },
        };
    }

    public void Repaint(ClubDetails club, int membersCount, int workshopsCount, bool isOwner)
    {
        Emblem.SetIcon(club.Icon);
        (ClubName.Text, Tag.Text) = (club.Name, "#" + club.Tag);
        (Members.Number, Level.Number, Workshops.Number) = ($"{membersCount}", $"{club.Level}", $"{workshopsCount}");
        EditClubButton.Object.SetActive(isOwner);
    }

    private static SceneObject Named(float x, Figure figure, string key, Button? button = null)
    {
        SceneObject place = new(key) { Place.At(x, 326, 132, 92) };
        if (button is not null) place.Add(button);
        place.Add(new SceneObject("figure") { Place.Fill(0, 4, 0, 4), figure, new Localized(key) });
        return place;
    }
}
