using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of a club in the leaderboard, 84 high.</summary>
public sealed class ClubLeaderboardItemView : UiComponent
{
    private readonly Panel _ground = new();
    private readonly UIClubIcon _icon = new();
    private readonly Label _rank = new() { Role = Style.Rank }, _points = new() { Role = Style.Amount, Align = Align.MiddleRight };
    private readonly Label _name = new() { Role = Style.RowTitle, HasMarkup = false, Fit = TextFit.Shrink };
    private readonly Label _owner = new() { Role = Style.Body, Color = Style.SecondText, HasMarkup = false, Fit = TextFit.Shrink };

    public SceneObject Build() => new("club")
    {
        Place.Size(height: 84), this, _ground, new SceneObject("rank") { Place.At(24, 0, 100, 84), _rank }, _icon.Build(Place.At(130, 14, 56, 56)),
        new SceneObject("name") { Place.At(216, 0, 540, 84), _name }, new SceneObject("owner") { Place.At(780, 0, 440, 84), _owner },
        new SceneObject("points") { Place.At(24, 0, 300, 84, Align.TopRight), _points },
    };

    public void Repaint(ClubLeaderboardItemModel model)
    {
        var isOwn = model.Type == ClubLeaderboardItemType.PlayerItem;
        _ground.Role = isOwn ? Style.Row.Chosen!.Box! : Style.Row.Normal.Box!;
        (_rank.Text, _rank.Color) = (model.Rank == 0 ? "–" : $"{model.Rank}", isOwn ? Style.Go : SocialPieces.ColorOfPlace(model.Rank));
        _icon.SetIcon(model.Icon);
        (_name.Text, _owner.Text, _points.Text) = (model.ClubName, model.ClubOwner, Amounts.Format(model.Points));
    }
}
