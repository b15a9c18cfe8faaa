using Vantra;

namespace QVX.Customizer;

/// <summary>A pack of decals.</summary>
public sealed class DecalPackDesc
{
    public sealed record DecalInfo(string Name, int SizeInMemory, int Id);

    public Texture? Icon { get; set; }
    public string Name { get; set; } = "";
    public List<DecalInfo> Info { get; } = [];

    public string[] GetDecalAssetNameArray() => [.. Info.Select(decal => $"{Name}/{decal.Name}")];
    public DecalInfo? GetDecalInfo(string name) => Info.Find(decal => decal.Name == name);
}
