using System.Numerics;
using Vantra;

namespace BakeTool;

public enum PropType { Color = 0, Vector = 1, Float = 2, Range = 3, Texture = 4 }

/// <summary>A property of a material. Only the value that matches the type is used.</summary>
public sealed class ShaderProperty
{
    public PropertyId NameId { get; init; }
    public PropType Type { get; init; }
    public float FloatValue { get; init; }
    public Vector4 VectorValue { get; init; }
    public Color ColorValue { get; init; }
    public Texture? TextureValue { get; init; }
}
