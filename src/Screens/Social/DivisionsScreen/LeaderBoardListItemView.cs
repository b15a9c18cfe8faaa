using System.Globalization;
using QVX.SerializationData.Balance.Ref;
using QVX.SerializationData.Leaderboard;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A driver on a board, 404×62. A button without an action, so that keys can go through the list.</summary>
public sealed class LeaderBoardListItemView : UiComponent
{
    public const float Width = 404, Height = 62;

    private static readonly ControlStyle Look = Style.Row with { Hover = Style.Row.Normal, Pressed = Style.Row.Normal };

    [Authored] public Button Row { get; private set; } = null!;
    [Authored] public Label Position { get; private set; } = null!;
    [Authored] public Label DriverName { get; private set; } = null!;
    [Authored] public Label Points { get; private set; } = null!;

    /// <summary>What the place brings, where places are rewarded.</summary>
    [Authored] public Image RewardIcon { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (Row, RewardIcon) = (new() { Role = Look }, new() { Enabled = false });
        Position = new() { Role = Style.RowTitle, Color = Style.QuietText };
        DriverName = new() { Role = Style.RowTitle, Fit = TextFit.Cut, HasMarkup = false };
        Points = new() { Role = Style.SmallAmount, Align = Align.MiddleRight };
        return new("driver")
        {
            place, this, Row,
            new SceneObject("position") { Place.At(16, 0, 52, Height), Position }, new SceneObject("name") { Place.Fill(72, 0, 130), DriverName },
            new SceneObject("reward") { Place.At(96, 0, 30, 30, Align.MiddleRight), RewardIcon },
            new SceneObject("points") { Place.At(16, 0, 110, Height, Align.TopRight), Points },
        };
    }

    /// <param name="reward">None where places bring nothing.</param>
    public void Repaint(LeaderboardItem driver, bool isOwn, SpriteRef? reward)
    {
        Row.IsChosen = isOwn;
        Position.Text = driver.Rank.ToString(CultureInfo.InvariantCulture);
        Position.OwnColor = isOwn ? Style.Go : Style.QuietText;
        DriverName.Text = driver.UserName ?? "";
        Points.Text = driver.Score.ToString(CultureInfo.InvariantCulture);
        RewardIcon.LoadFromAssetRef(reward);
    }
}
