using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Tiles side by side that scroll. Where there are more, the last one fades.</summary>
public static class ScrollStrip
{
    /// <param name="tiles">Each with a size of its own. More can be added to the row later.</param>
    /// <param name="row">Holds the tiles.</param>
    public static SceneObject Build(RectTransform place, float spacing, out SceneObject row, params ReadOnlySpan<SceneObject> tiles)
    {
        var content = Place.Along(0, 0);
        row = new("tiles") { content, new Row { Spacing = spacing }, new FitContent { Width = true, Height = false } };
        foreach (var tile in tiles) row.Add(tile);
        return new("strip")
        {
            place,
            new Mask { Room = 48, SoftEnd = 96 },
            new ScrollView { Content = content, IsHorizontal = true, IsVertical = false },
            row,
        };
    }
}
