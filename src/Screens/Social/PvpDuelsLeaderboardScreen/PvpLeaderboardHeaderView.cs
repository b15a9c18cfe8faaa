using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The column titles of a leaderboard, 40 high. Only times belong to a car.</summary>
public sealed class PvpLeaderboardHeaderView : UiComponent
{
    private SceneObject _carHeaderTitle = null!;
    private readonly Label _resultTitle = new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight };

    public SceneObject Build(RectTransform place)
    {
        _carHeaderTitle = Head(616, "lbl_board_car");
        return new("heads")
        {
            place, this, Head(24, "lbl_board_place"), Head(200, "lbl_board_driver"), _carHeaderTitle,
            new SceneObject("result") { Place.At(24, 0, 300, 40, Align.TopRight), _resultTitle, new Localized() },
        };
    }

    public void Repaint(LeaderboardType type)
    {
        _carHeaderTitle.SetActive(type == LeaderboardType.BestTime);
        _resultTitle.Localize(type switch
        {
            LeaderboardType.BestTime => "lbl_quarter_mile",
            LeaderboardType.SoftCoin => "lbl_board_coins",
            _ => "lbl_board_gems",
        });
    }

    private static SceneObject Head(float x, string key) =>
        new(key) { Place.At(x, 0, 340, 40), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };
}
