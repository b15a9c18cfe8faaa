using Vantra;

namespace QVX.Render;

/// <summary>Gives renderers their baked light again when a scene wakes. Our places compute their light and need none.</summary>
public sealed class LightmapIndexFixer : Component
{
    public readonly record struct Entry(MeshRenderer Renderer, int LightMapIndex);

    [Authored(Optional = true)] public Entry[]? Entries { get; set; }

    protected override void OnWake()
    {
        foreach (var entry in Entries ?? []) entry.Renderer.LightmapIndex = entry.LightMapIndex;
    }
}
