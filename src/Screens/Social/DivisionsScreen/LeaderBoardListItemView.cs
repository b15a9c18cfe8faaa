using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The row of a driver on a leaderboard, 404×62. It is a button without an action, so that the focus can move through the list.</summary>
public sealed class LeaderBoardListItemView : UiComponent
{
    public const float Width = 404, Height = 62;

    private static readonly ControlStyle Look = Style.Row with { Hover = Style.Row.Normal, Pressed = Style.Row.Normal };

    private readonly Label _position = new() { Role = Style.RowTitle, Color = Style.QuietText };
    private readonly Label _driverName = new() { Role = Style.RowTitle, Fit = TextFit.Cut, HasMarkup = false };
    private readonly Label _points = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };

    /// <summary>The reward for the place, if it has one. It stands beside the place, because before the points it would look like their currency.</summary>
    private readonly Image _rewardIcon = new() { Enabled = false };

    public Button Row { get; } = new() { Role = Look };

    public SceneObject Build(RectTransform place) => new("driver")
    {
        place, this, Row,
        new SceneObject("position") { Place.At(16, 0, 46, Height), _position }, new SceneObject("name") { Place.Fill(98, 0, 112), _driverName },
        new SceneObject("reward") { Place.At(64, 0, 28, 28, Align.MiddleLeft), _rewardIcon },
        new SceneObject("points") { Place.At(16, 0, 110, Height, Align.TopRight), _points },
    };

    /// <param name="reward">Null where places are not rewarded.</param>
    public void Repaint(LeaderboardItem driver, bool isOwn, SpriteRef? reward)
    {
        Row.IsChosen = isOwn;
        _position.Text = Amounts.Format(driver.Rank);
        _position.OwnColor = isOwn ? Style.Go : Style.QuietText;
        _driverName.Text = driver.UserName ?? "";
        _points.Text = Amounts.Format((decimal)driver.Score);
        _rewardIcon.LoadFromAssetRef(reward);
    }
}
