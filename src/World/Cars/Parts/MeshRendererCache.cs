using Vantra;

namespace QVX.Customizer;

/// <summary>
/// A renderer of a car's body with the material that its template gave it. Renderers wear copies once the car is
/// painted; parts are found by what stands here.
/// </summary>
[Authored]
public sealed class MeshRendererCache(MeshRenderer meshRenderer, Material sharedMaterial)
{
    public MeshRenderer MeshRenderer { get; } = meshRenderer;
    public Material SharedMaterial { get; } = sharedMaterial;
}
