using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A scrollable row of tiles that fades out at its end while there are more.</summary>
public static class ScrollStrip
{
    /// <param name="tiles">Must have their own sizes. More can be added to <paramref name="row"/> later.</param>
    /// <param name="row">The parent of the tiles.</param>
    public static SceneObject Build(RectTransform place, float spacing, out SceneObject row, params ReadOnlySpan<SceneObject> tiles)
    {
        var content = Place.Along(0, 0);
        row = new("tiles") { content, new Row { Spacing = spacing }, new FitContent { Width = true, Height = false } };
        foreach (var tile in tiles) row.Add(tile);
        return new("strip")
        {
            place,
            new Mask { Room = 48, FadeLength = 96 },
            new ScrollView { Content = content, IsHorizontal = true, IsVertical = false },
            row,
        };
    }
}
