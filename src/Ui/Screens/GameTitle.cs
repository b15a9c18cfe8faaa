using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The game's name in large letters, at the same position on every screen before the game starts.</summary>
public static class GameTitle
{
    public const string Text = "Quarter to Midnight";

    private static readonly TextStyle Letters = new(176, 900, 75, -.015f, Capitals: true);

    public static SceneObject Build() => new("name")
    {
        Place.OnScreen(0, 0, 1100, 560, Align.TopLeft),
        new SceneObject("upper") { Place.At(58, 158, 1040, 160), new Label { Text = "Quarter to", Role = Letters } },
        new SceneObject("lower") { Place.At(58, 316, 1040, 160), new Label { Text = "Midnight", Role = Letters } },
    };
}
