using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Customizer;

/// <summary>Draws the painted pieces of a car side by side into one texture, each at its place in the body's layout.</summary>
internal sealed class PaintMapDrawing(int width, int height)
{
    private static readonly PropertyId TexelSizeProperty = "_TexelSize";

    /// <summary>What the drawing takes from a paint.</summary>
    private static readonly PropertyId[] Copied =
        ["_Color", "_StaticDecalMap", "_StaticDecalColor", "_DiffuseMap", "_DiffSpecTileCount", "_ReflectionMap"];

    private RenderTarget? _map;

    /// <param name="paintOf">The customised paint for an authored one.</param>
    public RenderTarget Draw(CarGeometry geometry, Func<Material, Material> paintOf)
    {
        var tools = GameLoop.Current.Part<Tools>();
        if (!_map.Exists()) _map = new("paint map", width, height, mipmaps: true) { Anisotropy = 9 };
        var before = Graphics.Target;
        var drawn = new RenderTarget("painted pieces", width, height);

        Graphics.Target = drawn;
        Graphics.Clear(Color.Clear, depth: false);
        foreach (var cache in geometry.MeshRenderers)
        {
            if (!cache.MeshRenderer.Object.ActiveInHierarchy || !CarPaintMaterialLibrary.IsCarPaint(cache.SharedMaterial)) continue;
            var paint = paintOf(cache.SharedMaterial);
            tools.Paint.Values.Clear();
            foreach (var property in Copied) Copy(paint, tools.Paint, property);
            Graphics.DrawNow(cache.MeshRenderer.Mesh!, Matrix4x4.Identity, tools.Paint);
        }

        Graphics.Target = _map;
        tools.Outline.MainTexture = drawn;
        tools.Outline.Values.Set(TexelSizeProperty, new Vector4(1f / width, 1f / height, width, height));
        Graphics.DrawNow(tools.Screen, Matrix4x4.Identity, tools.Outline);
        Graphics.Target = before;
        drawn.DestroyNow();
        return _map;
    }

    public void Release()
    {
        if (_map.Exists()) _map.Destroy();
        _map = null;
    }

    private static void Copy(Material from, Material to, PropertyId property)
    {
        if (!from.Values.Contains(property)) return;
        if (from.Values.GetTexture(property) is { } texture) to.Values.Set(property, texture);
        else to.Values.Set(property, from.Values.GetVector(property));
    }

    private sealed class Tools
    {
        public Material Paint { get; } = new("ShaderLibrary/PaintMap/GeneratePaintMapStatic");
        public Material Outline { get; } = new("ShaderLibrary/PaintMap/OutlinePaintMap");
        public Mesh Screen { get; } = FullscreenTriangle.Create("paint map");
    }
}
