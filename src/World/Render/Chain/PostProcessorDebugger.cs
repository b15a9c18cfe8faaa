using Vantra;

namespace QVX.Render;

/// <summary>Shows one of the chain's pictures instead of the finished one.</summary>
public sealed class PostProcessorDebugger
{
    private Material? _material;

    public enum DebugMode
    {
        None,
        Color,
        Alpha,
    }

    public DebugMode Mode { get; set; }
    public int ActiveRenderTextureIndex { get; set; }

    public void NextDebugMode() => Mode = (DebugMode)(((int)Mode + 1) % 3);

    public void Draw(PostProcessorCommon postprocessor)
    {
        var textures = postprocessor.RenderTextures;
        if (textures.Count == 0) return;
        if (!_material.Exists()) _material = postprocessor.CreateMaterial("Postprocess/Debug", isRenderToBackbuffer: true);
        var texture = textures[(ActiveRenderTextureIndex % textures.Count + textures.Count) % textures.Count];
        var filter = texture.Filter;
        postprocessor.Blit(null, texture, _material, TextureFilter.Point, materialPass: Mode == DebugMode.Alpha ? 1 : 0);
        texture.Filter = filter;
    }
}
