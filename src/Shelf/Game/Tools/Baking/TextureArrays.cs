namespace BakeTool.Combiner.Info;

public enum MeshBuildTarget { Standalone, Android, iOS }
public enum UVChannelType { UV0, UV1, UV2, UV3, UV4, Color }
public enum VectorChannelType { X, Y, Z, W }

/// <summary>How textures of equal size are put into one array for a system.</summary>
/// <param name="DefaultFormat">Of all without an override.</param>
public sealed record TextureArrayOutputFormat(MeshBuildTarget BuildTarget, string DefaultFormat, params TextureArrayOutputFormatOverride[] FormatOverrides)
{
    public string FormatOf(string propertyName) => Array.Find(FormatOverrides, entry => entry.PropertyName == propertyName)?.Format ?? DefaultFormat;
}

public sealed record TextureArrayOutputFormatOverride(string PropertyName, string Format);
