using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A club on a panel of 436×360: emblem, name and tag, and three figures.
/// <code>ClubInfoView club = new(); … club.Build(Place.OnScreen(1420, 144, 436, 360)) … club.Repaint(details, workshops);</code>
/// </summary>
public sealed class ClubInfoView : UiComponent
{
    [Authored] public UIClubIcon ClubIcon { get; private set; } = null!;
    [Authored] public Label ClubName { get; private set; } = null!;
    [Authored] public Label Tag { get; private set; } = null!;
    [Authored] public Figure ClubMates { get; private set; } = null!;
    [Authored] public Figure Level { get; private set; } = null!;
    [Authored] public Figure WorkshopsCount { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (ClubIcon, ClubMates, Level, WorkshopsCount) = (new(), new(), new(), new());
        (ClubName, Tag) = (new() { Role = Style.CardHeadline, Align = Align.Center, Fit = TextFit.Shrink, HasMarkup = false }, new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center, HasMarkup = false });
        return new("club")
        {
            place, this, new Panel(),
            ClubIcon.Build(Place.At(0, 20, 140, 140, Align.TopCenter)),
            new SceneObject("name") { Place.At(0, 168, 380, 56, Align.TopCenter), ClubName },
            new SceneObject("tag") { Place.At(0, 222, 380, 28, Align.TopCenter), Tag },
            new SceneObject("members") { Place.At(28, 262, 124, 80), ClubMates, new Localized("lbl_members") },
            new SceneObject("level") { Place.At(162, 262, 110, 80), Level, new Localized("lbl_level") },
            new SceneObject("workshops") { Place.At(282, 262, 130, 80), WorkshopsCount, new Localized("lbl_workshops") },
        };
    }

    public void Repaint(ClubDetails club, int workshopsCount)
    {
        ClubIcon.SetIcon(club.Icon);
        (ClubName.Text, Tag.Text) = (club.Name, club.Tag);
        (ClubMates.Number, Level.Number, WorkshopsCount.Number) = ($"{club.MembersCount}", $"{club.Level}", $"{workshopsCount}");
    }
}
