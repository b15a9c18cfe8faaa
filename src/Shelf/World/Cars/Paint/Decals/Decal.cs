using Vantra;

namespace QVX.Customizer;

/// <summary>One picture or shape that can be put on cars.</summary>
public sealed class Decal
{
    public enum DecalType { Unknown = 0, Image = 1, Shape = 2 }

    public string AssetName { get; set; } = "";
    public Texture? Bitmap { get; set; }
    public DecalType Type { get; set; }
    public int Width { get; set; } = 128;
    public int Height { get; set; } = 128;
}
