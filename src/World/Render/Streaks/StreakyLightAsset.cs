using Vantra;

namespace QVX.Render;

/// <summary>How a lamp is drawn out in wet ground; shared by all lamps of a kind.</summary>
public sealed record StreakyLightAsset
{
    /// <summary>Which picture of the atlas, 0 to 255.</summary>
    public int TextureIndex { get; init; }

    /// <summary>Half of the streak's width.</summary>
    public float Width { get; init; } = 1;
    public float HeightUp { get; init; } = 10;
    public float HeightDown { get; init; } = 2;

    /// <summary>The lamp moves.</summary>
    public bool Dynamic { get; init; }

    /// <summary>Fades as the eye leaves the half space before the lamp.</summary>
    public bool AttenuateByDirection { get; init; }
    public Color Color { get; init; } = Color.White;
}

/// <param name="Atlas">Pictures side by side.</param>
public sealed record StreakyLightAtlas(Texture? Atlas, int TexturesPackedHorizontally = 1)
{
    public float WidthInTextureSpace => 1f / TexturesPackedHorizontally;
}
