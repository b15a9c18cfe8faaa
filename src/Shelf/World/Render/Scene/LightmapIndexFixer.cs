using Vantra;

namespace QVX.Render;

/// <summary>Restores the lightmap indices of renderers when a scene wakes. The game's own places compute their light and do not need it.</summary>
public sealed class LightmapIndexFixer : Component
{
    public readonly record struct Entry(MeshRenderer Renderer, int LightMapIndex);

    [Authored(Optional = true)] public Entry[]? Entries { get; set; }

    protected override void OnWake()
    {
        foreach (var entry in Entries ?? []) entry.Renderer.LightmapIndex = entry.LightMapIndex;
    }
}
