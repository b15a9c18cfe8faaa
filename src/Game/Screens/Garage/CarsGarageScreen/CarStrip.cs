using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The cars of a screen side by side, 1340×168. Where there are more, they fade out and scroll.</summary>
public sealed class CarStrip : UiComponent
{
    [Authored] public ScrollView Scroll { get; private set; } = null!;
    [Authored] public CarTile Tile { get; private set; } = null!;

    /// <param name="first">What stands before the cars.</param>
    public SceneObject Build(float x, float y, params ReadOnlySpan<SceneObject> first)
    {
        Tile = new();
        var strip = ScrollStrip.Build(Place.OnScreen(x, y, 1340, 168), spacing: 16, out _, [.. first, Tile.Build(Place.Size(210, 168))]);
        Scroll = strip.Get<ScrollView>()!;
        strip.Add(this);
        return strip;
    }
}
