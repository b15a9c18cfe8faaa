using QVX.Cloud.Shared.Data.Club;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A club on a panel of 436×360: emblem, name and tag, and three figures.
/// <code>ClubInfoView club = new(); … club.Build(Place.Right(144, 360)) … club.Repaint(details, workshops);</code>
/// </summary>
public sealed class ClubInfoView : UiComponent
{
    private readonly UIClubIcon _clubIcon = new();
    private readonly Label _tag = new() { Role = Style.Detail, Color = Style.SecondText, Align = Align.Center, HasMarkup = false };
    private readonly NumberLabel _clubMates = new(), _level = new(), _workshopsCount = new();

    public Label ClubName { get; } = new() { Role = Style.CardHeadline, Align = Align.Center, Fit = TextFit.Shrink, HasMarkup = false };

    public SceneObject Build(RectTransform place) => new("club")
    {
        place, this, new Panel(),
        _clubIcon.Build(Place.At(0, 20, 140, 140, Align.TopCenter)),
        new SceneObject("name") { Place.At(0, 168, 380, 56, Align.TopCenter), ClubName },
        new SceneObject("tag") { Place.At(0, 222, 380, 28, Align.TopCenter), _tag },
        new SceneObject("members") { Place.At(28, 262, 124, 80), _clubMates, new Localized("lbl_members") },
        new SceneObject("level") { Place.At(162, 262, 110, 80), _level, new Localized("lbl_level") },
        new SceneObject("workshops") { Place.At(282, 262, 130, 80), _workshopsCount, new Localized("lbl_workshops") },
    };

    public void Repaint(ClubDetails club, int workshopsCount)
    {
        _clubIcon.SetIcon(club.Icon);
        (ClubName.Text, _tag.Text) = (club.Name, club.Tag);
        (_clubMates.Number, _level.Number, _workshopsCount.Number) = ($"{club.MembersCount}", $"{club.Level}", $"{workshopsCount}");
    }
}
