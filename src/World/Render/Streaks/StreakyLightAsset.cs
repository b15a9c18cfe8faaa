using Vantra;

namespace QVX.Render;

/// <summary>Describes the streak of a lamp on wet ground; shared by all lamps of a kind.</summary>
public sealed record StreakyLightAsset
{
    /// <summary>Index of the picture in the atlas, 0 to 255.</summary>
    public int TextureIndex { get; init; }

    /// <summary>Half of the streak's width.</summary>
    public float Width { get; init; } = 1;
    public float HeightUp { get; init; } = 10;
    public float HeightDown { get; init; } = 2;

    /// <summary>Whether the lamp moves.</summary>
    public bool Dynamic { get; init; }

    /// <summary>Whether the streak fades as the camera leaves the half space in front of the lamp.</summary>
    public bool AttenuateByDirection { get; init; }
    public Color Color { get; init; } = Color.White;
}

/// <param name="Atlas">Pictures side by side.</param>
public sealed record StreakyLightAtlas(Texture? Atlas, int TexturesPackedHorizontally = 1)
{
    public float WidthInTextureSpace => 1f / TexturesPackedHorizontally;
}
