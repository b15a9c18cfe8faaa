using Vantra;

namespace QVX.Customizer;

/// <summary>
/// A renderer of a car's body with the material from its template. The renderers of a painted car have copies, so parts are found by this
/// original.
/// </summary>
[Authored]
public sealed class MeshRendererCache(MeshRenderer meshRenderer, Material sharedMaterial)
{
    public MeshRenderer MeshRenderer { get; } = meshRenderer;
    public Material SharedMaterial { get; } = sharedMaterial;
}
