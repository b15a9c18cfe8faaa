using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Cars side by side, 1340×168 with the room that the chosen one glows in; it scrolls and fades out where there are more.</summary>
public sealed class CarStrip : UiComponent
{
    private const float Glow = 24;

    [Authored] public ScrollView Scroll { get; private set; } = null!;
    [Authored] public CarTile Tile { get; private set; } = null!;

    /// <param name="first">What stands before the cars.</param>
    public SceneObject Build(float x, float y, params ReadOnlySpan<SceneObject> first)
    {
        var content = Place.Along(0, 0);
        content.Pivot = new(0, .5f);
        content.AnchoredPosition = default;
        (Tile, Scroll) = (new(), new() { Content = content, IsHorizontal = true, IsVertical = false });
        var row = new SceneObject("row") { content, new Row { Spacing = 16, Padding = new(Glow, 0, Glow, 0) }, new FitContent { Width = true, Height = false } };
        foreach (var item in first) row.Add(item);
        row.Add(Tile.Build(Place.Size(210, 168)));
        return new("cars") { Place.OnScreen(x - Glow, y - Glow, 1340 + 2 * Glow, 168 + 2 * Glow), this, new Mask(), Scroll, row };
    }
}
