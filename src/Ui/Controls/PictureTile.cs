using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A tile that is mostly picture: a swatch, a rim, a body kit. What it costs stands in its foot.</summary>
public static class PictureTile
{
    private const float Inset = 4, Foot = 48, FootWithName = 74;

    /// <param name="control">A button or toggle; it gets the look of a tile.</param>
    /// <param name="picture">An <see cref="Image"/> or <see cref="RawImage"/>; a colour of its own tints it.</param>
    /// <param name="name">Null for a swatch, which its colour names.</param>
    /// <param name="foot">One line: a price, "Free", or a tick with a word.</param>
    public static SceneObject Build(RectTransform place, Control control, Graphic picture, Label? name, params ReadOnlySpan<SceneObject> foot)
    {
        if (control is Toggle toggle) (toggle.Shape, toggle.Role) = (ToggleShape.Button, Style.Tile);
        if (control is Button button) button.Role = Style.Tile;
        var line = new SceneObject("line") { Place.At(14, 8, place.SizeDelta.X - 28, 34, Align.BottomLeft), new Row { Spacing = 10 } };
        foreach (var piece in foot) line.Add(piece);
        var tile = new SceneObject("tile")
        {
            place, control,
            new SceneObject("picture") { Place.Fill(Inset, Inset, Inset, name is null ? Foot : FootWithName), new Mask { Radius = 10 }, Cover(picture) },
            line,
        };
        if (name is null) return tile;
        name.Role = Style.TileTitle with { Size = 24 };
        tile.Add(new SceneObject("name") { Place.At(14, 40, place.SizeDelta.X - 28, 32, Align.BottomLeft), name });
        return tile;
    }

    private static SceneObject Cover(Graphic picture) => new("cover") { Place.Fill(), picture };
}
