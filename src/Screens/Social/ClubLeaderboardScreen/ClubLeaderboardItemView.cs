using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A club and its place, 84 high.</summary>
public sealed class ClubLeaderboardItemView : UiComponent
{
    [Authored] public Panel Ground { get; private set; } = null!;
    [Authored] public Label RankText { get; private set; } = null!;
    [Authored] public UIClubIcon ClubIcon { get; private set; } = null!;
    [Authored] public Label ClubNameText { get; private set; } = null!;
    [Authored] public Label ClubOwnerText { get; private set; } = null!;
    [Authored] public Label PointsText { get; private set; } = null!;

    public SceneObject Build()
    {
        (Ground, RankText, ClubIcon) = (new(), new() { Role = Style.Rank }, new());
        (ClubNameText, ClubOwnerText) = (new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink },
            new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink });
        PointsText = new() { Role = Style.Amount, Align = Align.MiddleRight };
        return new("club")
        {
            Place.Size(height: 84), this, Ground, new SceneObject("rank") { Place.At(24, 0, 100, 84), RankText }, ClubIcon.Build(Place.At(130, 14, 56, 56)),
            new SceneObject("name") { Place.At(216, 0, 540, 84), ClubNameText }, new SceneObject("owner") { Place.At(780, 0, 440, 84), ClubOwnerText },
            new SceneObject("points") { Place.At(24, 0, 300, 84, Align.TopRight), PointsText },
        };
    }

    public void Repaint(ClubLeaderboardItemModel model)
    {
        var isOwn = model.Type == ClubLeaderboardItemType.PlayerItem;
        Ground.Role = isOwn ? Style.Row.Chosen!.Box! : Style.Row.Normal.Box!;
        (RankText.Text, RankText.Color) = ($"{model.Rank}", isOwn ? Style.Go : SocialPieces.ColorOfPlace(model.Rank));
        ClubIcon.SetIcon(model.Icon);
        (ClubNameText.Text, ClubOwnerText.Text, PointsText.Text) = (model.ClubName, model.ClubOwner, Amounts.Write(model.Points));
    }
}
