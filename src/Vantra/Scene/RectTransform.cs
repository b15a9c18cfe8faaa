using System.Numerics;

namespace Vantra;

/// <summary>
/// Place of an interface object: a rectangle between two anchors of its parent, in canvas units, y up.
/// </summary>
public class RectTransform : Transform
{
    [Authored] public Vector2 AnchorMin { get; set; } = new(.5f, .5f);
    [Authored] public Vector2 AnchorMax { get; set; } = new(.5f, .5f);
    [Authored] public Vector2 Pivot { get; set; } = new(.5f, .5f);

    /// <summary>The pivot's distance from its place between the anchors.</summary>
    [Authored] public Vector2 AnchoredPosition { get; set; }

    /// <summary>Size beyond the distance of the anchors; the whole size where they coincide.</summary>
    [Authored] public Vector2 SizeDelta { get; set; }
}
