namespace BakeTool.Combiner.Info;

public enum MeshBuildTarget { Standalone, Android, iOS }
public enum UVChannelType { UV0, UV1, UV2, UV3, UV4, Color }
public enum VectorChannelType { X, Y, Z, W }

/// <summary>Texture formats for combining textures of equal size into an array, for one build target.</summary>
/// <param name="DefaultFormat">Format of properties without an override.</param>
public sealed record TextureArrayOutputFormat(MeshBuildTarget BuildTarget, string DefaultFormat, params TextureArrayOutputFormatOverride[] FormatOverrides)
{
    public string FormatOf(string propertyName) => Array.Find(FormatOverrides, entry => entry.PropertyName == propertyName)?.Format ?? DefaultFormat;
}

public sealed record TextureArrayOutputFormatOverride(string PropertyName, string Format);
