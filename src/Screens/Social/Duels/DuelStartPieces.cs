using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>What the start screens of both kinds of duels have in common.</summary>
internal static class DuelStartPieces
{
    /// <summary>Builds a tile below the car.</summary>
    public static SceneObject Tile(float x, Icon icon, string key, GarageTile tile)
    {
        var built = tile.Build(x, 888, icon, key);
        built.Name = key;
        return built;
    }

    public static SceneObject Caption(string key) =>
        new("caption") { Place.At(28, 24, 380, 30), new Label { Role = Style.PanelCaption, Color = Style.SecondText, Fit = TextFit.Shrink }, new Localized(key) };
}
