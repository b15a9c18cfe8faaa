using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Customizer;

/// <summary>Draws the painted pieces of a car side by side into one texture, each at its place in the body's layout.</summary>
internal sealed class PaintMapDrawing(int width, int height)
{
    /// <summary>Alpha of paint that has no decal on it.</summary>
    private const float PaintAlpha = .5f;

    private static readonly PropertyId PixelSizeProperty = "_TexelSize", ColorProperty = "_Color", StaticDecalMapProperty = "_StaticDecalMap",
        StaticDecalColorProperty = "_StaticDecalColor", DiffuseMapProperty = "_DiffuseMap", DiffSpecTileCountProperty = "_DiffSpecTileCount",
        ReflectionMapProperty = "_ReflectionMap";

    /// <summary>Properties that are copied from a paint for drawing it.</summary>
    private static readonly PropertyId[] CopiedProperties =
        [ColorProperty, StaticDecalMapProperty, StaticDecalColorProperty, DiffuseMapProperty, DiffSpecTileCountProperty, ReflectionMapProperty];

    private readonly int _width = width, _height = height;
    private Texture2D? _map, _plain;

    /// <param name="ground">Colour of the map where there is no piece.</param>
    /// <param name="isPlain">Whether all pieces have that colour, and no decals.</param>
    /// <param name="paintOf">Returns the customised paint for an authored one.</param>
    /// <param name="drawDecals">Draws the decals onto the current target.</param>
    public Texture2D DrawPaintMapTexture(CarGeometry geometry, Color ground, bool isPlain, Func<Material, Material> paintOf, Action drawDecals)
    {
        // Drawing and reading the map takes up to a tenth of a second, too long for a colour that follows a slider.
        if (isPlain) return Plain(ground);
        if (!_map.Exists()) _map = new(_width, _height, mipmaps: true) { Anisotropy = 9 };
        var before = Graphics.Target;
        using var drawn = new Temporary(_width, _height);
        using var spread = new Temporary(_width, _height);
        DrawPaintMap(drawn.Target, geometry, paintOf);
        drawDecals();
        Outline(drawn.Target, spread.Target, ground);
        Graphics.Target = before;
        _map.Read(spread.Target);
        return _map;
    }

    public void Release()
    {
        DestroyTexture2D(ref _map);
        DestroyTexture2D(ref _plain);
    }

    private static void DestroyTexture2D(ref Texture2D? texture)
    {
        if (texture.Exists()) texture.Destroy();
        texture = null;
    }

    private Texture2D Plain(Color color)
    {
        if (!_plain.Exists()) _plain = new(1, 1);
        var (before, now) = (_plain.GetPixel(0, 0), color.WithAlpha(PaintAlpha));
        _plain.SetPixel(0, 0, now);
        if (_plain.GetPixel(0, 0) != before) _plain.Apply();
        return _plain;
    }

    private static void DrawPaintMap(RenderTarget target, CarGeometry geometry, Func<Material, Material> paintOf)
    {
        Graphics.Target = target;
        Graphics.Clear(Color.Clear, depth: false);
        foreach (var cache in geometry.MeshRenderers)
        {
            if (!cache.MeshRenderer.Object.ActiveInHierarchy || !CarPaintMaterialLibrary.IsCarPaint(cache.SharedMaterial)) continue;
            DrawMesh(cache.MeshRenderer.Mesh!, paintOf(cache.SharedMaterial));
        }
    }

    private static void DrawMesh(Mesh mesh, Material paint)
    {
        var brush = GameLoop.Current.Part<Tools>().PaintMapMaterial;
        brush.Values.Clear();
        foreach (var property in CopiedProperties) Copy(paint, brush, property);
        Graphics.DrawNow(mesh, Matrix4x4.Identity, brush);
    }

    /// <summary>Extends every piece beyond its edge, so that no seam is visible when the map is seen from a distance.</summary>
    private static void Outline(RenderTarget drawn, RenderTarget target, Color ground)
    {
        var tools = GameLoop.Current.Part<Tools>();
        Graphics.Target = target;
        tools.OutlineMaterial.MainTexture = drawn;
        tools.OutlineMaterial.Color = ground;
        tools.OutlineMaterial.Values.Set(PixelSizeProperty, new Vector4(1f / drawn.Width, 1f / drawn.Height, drawn.Width, drawn.Height));
        Graphics.DrawNow(tools.Screen, Matrix4x4.Identity, tools.OutlineMaterial);
    }

    private static void Copy(Material from, Material to, PropertyId property)
    {
        if (!from.Values.Contains(property)) return;
        if (from.Values.GetTexture(property) is { } texture) to.Values.Set(property, texture);
        else to.Values.Set(property, from.Values.GetVector(property));
    }

    private readonly struct Temporary(int width, int height) : IDisposable
    {
        public RenderTarget Target { get; } = new("paint map", width, height);
        public void Dispose() => Target.DestroyNow();
    }

    private sealed class Tools
    {
        public Material PaintMapMaterial { get; } = new("ShaderLibrary/PaintMap/GeneratePaintMapStatic");
        public Material OutlineMaterial { get; } = new("ShaderLibrary/PaintMap/OutlinePaintMap");
        public Mesh Screen { get; } = FullscreenTriangle.Create("paint map");
    }
}
