using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What stands in the columns of a board, 40 high. Only times belong to a car.</summary>
public sealed class PvpLeaderboardHeaderView : UiComponent
{
    [Authored] public SceneObject CarHeaderTitle { get; private set; } = null!;
    [Authored] public Label ResultTitle { get; private set; } = null!;

    public SceneObject Build(RectTransform place)
    {
        (CarHeaderTitle, ResultTitle) = (Head(616, "lbl_board_car"), new() { Role = Style.Caption, Color = Style.SecondText, Align = Align.MiddleRight });
        return new("heads")
        {
            place, this, Head(24, "lbl_board_place"), Head(200, "lbl_board_driver"), CarHeaderTitle,
            new SceneObject("result") { Place.At(24, 0, 300, 40, Align.TopRight), ResultTitle, new Localized() },
        };
    }

    public void Repaint(LeaderboardType type)
    {
        CarHeaderTitle.SetActive(type == LeaderboardType.BestTime);
        ResultTitle.Localize(type switch
        {
            LeaderboardType.BestTime => "lbl_quarter_mile",
            LeaderboardType.SoftCoin => "lbl_board_coins",
            _ => "lbl_board_gems",
        });
    }

    private static SceneObject Head(float x, string key) =>
        new(key) { Place.At(x, 0, 340, 40), new Label { Role = Style.Caption, Color = Style.SecondText }, new Localized(key) };
}
