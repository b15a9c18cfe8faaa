using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The card of the player's club, 436×508, shown beside all of its tabs.</summary>
public sealed class ClubCard : UiComponent
{
    private readonly UIClubIcon _emblem = new();
    private readonly Label _tag = new() { Role = Style.Body, Color = Style.SecondText, Align = Align.Center, HasMarkup = false };
    private readonly NumberLabel _level = new() { Align = Align.Center }, _workshops = new() { Align = Align.Center };

    public Label ClubName { get; } = new() { Role = Style.CardHeadline, Align = Align.Center, Fit = TextFit.Shrink, HasMarkup = false };
    public NumberLabel Members { get; } = new() { Align = Align.Center };

    /// <summary>Behind the figures of the same name.</summary>
    public Button MembersButton { get; } = new() { Role = Style.Option };
    public Button WorkshopsButton { get; } = new() { Role = Style.Option };
    public Button InfoButton { get; } = new();
    public Button EditClubButton { get; } = new();

    public SceneObject Build(RectTransform place) => new("club")
    {
        place, this, new Panel(), _emblem.Build(Place.At(0, 20, 180, 180, Align.TopCenter)),
        new SceneObject("name") { Place.At(0, 204, 384, 58, Align.TopCenter), ClubName }, new SceneObject("tag") { Place.At(0, 260, 380, 34, Align.TopCenter), _tag },
        new SceneObject("line") { Place.At(28, 314, 380, 1.5f), new Image { Color = Style.Track } },
        Named(20, Members, "lbl_members", MembersButton), Named(152, _level, "lbl_level"), Named(284, _workshops, "lbl_workshops", WorkshopsButton),
        new SceneObject("keys")
        {
            Place.At(34, 428, 368, 56), new Row { Spacing = 8 },
            new SceneObject("info") { Place.Size(0, 56), new LayoutElement { Grows = 1 }, InfoButton, new Localized("lbl_info_btn") },
            new SceneObject("edit") { Place.Size(0, 56), new LayoutElement { Grows = 1 }, EditClubButton, new Localized("lbl_edit_btn") },
        },
    };

    /// <param name="workshopsCount">Null while it is unknown.</param>
    public void Repaint(ClubDetails club, int membersCount, int? workshopsCount, bool isOwner)
    {
        _emblem.SetIcon(club.Icon);
        (ClubName.Text, _tag.Text) = (club.Name, "#" + club.Tag);
        (Members.Number, _level.Number, _workshops.Number) = ($"{membersCount}", $"{club.Level}", $"{workshopsCount}");
        Members.Get<Localized>()!.Set(membersCount == 1 ? "lbl_clubmember" : "lbl_members");
        _workshops.Get<Localized>()!.Set(workshopsCount == 1 ? "lbl_shop_workshop" : "lbl_workshops");
        EditClubButton.Object.SetActive(isOwner);
    }

    private static SceneObject Named(float x, NumberLabel figure, string key, Button? button = null)
    {
        SceneObject place = new(key) { Place.At(x, 326, 132, 92) };
        if (button is not null) place.Add(button);
        place.Add(new SceneObject("figure") { Place.Fill(0, 4, 0, 4), figure, new Localized(key) });
        return place;
    }
}
