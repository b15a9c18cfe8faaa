using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Darkens the edges of the screen, so that text and panels are readable over a scene. Add it first in a template:
/// <code>ScreenVignette.Build()</code></summary>
public static class ScreenVignette
{
    private const float Middle = 960;

    /// <summary>Builds the gradients. The defaults are those of the garage's screens.</summary>
    public static SceneObject Build(
        float left = .55f, float leftWidth = 700, float right = .45f, float rightWidth = 600,
        float top = .8f, float topHeight = 200, float bottom = .88f, float bottomHeight = 320) => new("night")
    {
        Place.Fill(),
        Veil("left", Side(0, leftWidth), left, 0, isUpright: false),
        Veil("right", Side(1, rightWidth), 0, right, isUpright: false),
        Veil("top", Place.Across(0, topHeight), top, 0, isUpright: true),
        Veil("bottom", new() { AnchorMin = Vector2.Zero, AnchorMax = Vector2.UnitX, Pivot = new(.5f, 0), SizeDelta = new(0, bottomHeight) }, 0, bottom, isUpright: true),
    };

    /// <summary>Spans the window's full height, from its edge to a fixed distance from the centre, so that wide windows are covered, too.</summary>
    private static RectTransform Side(float edge, float width) =>
        new() { AnchorMin = new(edge / 2, 0), AnchorMax = new((edge + 1) / 2, 1), Pivot = new(edge, .5f), SizeDelta = new(width - Middle, 0) };

    private static SceneObject Veil(string name, RectTransform place, float first, float second, bool isUpright) => new(name)
    {
        place, new Gradient { First = Style.Night.WithAlpha(first), Second = Style.Night.WithAlpha(second), IsUpright = isUpright },
    };
}
