using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Draws a faint pattern into the scene at every lamp, hidden by whatever is in front of the lamp.</summary>
internal sealed class MarkerPass
{
    public const int PatternTextureSize = 8;
    private const float PatternTextureSizeHalf = 4;

    private readonly Texture2D _texture = CreatePattern();
    private readonly Material _material = new("Postprocess/VisibilityMarker");
    private readonly DynamicMesh _mesh = new("MarkerPass", MeshTopology.Triangles);
    private readonly Vector3[] _vertices;
    private int _visibilityCheckCount;
    private RenderTarget? _prevSceneTexture;

    public MarkerPass(int capacity)
    {
        _vertices = new Vector3[capacity * 4];
        var uv = new Vector2[capacity * 4];
        var indices = new int[capacity * 6];
        for (var i = 0; i < capacity; i++)
        {
            var v = i * 4;
            ((Span<Vector2>)[new(0, 0), new(1, 0), new(1, 1), new(0, 1)]).CopyTo(uv.AsSpan(v));
            ((Span<int>)[v, v + 1, v + 2, v, v + 2, v + 3]).CopyTo(indices.AsSpan(i * 6));
        }
        _mesh.SetPersistentVertices(_vertices);
        _mesh.SetPersistentUv0(uv);
        _mesh.SetPersistentIndices(indices);
        _material.Values.Set("zTransform", GpuInfo.IsOpenGlCoords ? new Vector4(1, 0, 0, 0) : new(-.5f, .5f, 0, 0));
        _material.Values.Set(Snid.MainTex, _texture);
    }

    /// <summary>Adds a marker for this frame. Markers beyond the capacity of the mesh are ignored.</summary>
    public void Request(Vector3 screenPoint)
    {
        if (_visibilityCheckCount * 4 >= _vertices.Length) return;
        var (x, y, z) = (screenPoint.X, screenPoint.Y, screenPoint.Z);
        const float Half = PatternTextureSizeHalf;
        var square = _vertices.AsSpan(_visibilityCheckCount++ * 4, 4);
        (square[0], square[1]) = (new(x - Half, y - Half, z), new(x + Half, y - Half, z));
        (square[2], square[3]) = (new(x + Half, y + Half, z), new(x - Half, y + Half, z));
    }

    public void Render(RenderTarget? sceneTexture, Camera sceneCamera, int layer)
    {
        if (sceneTexture is not null && sceneTexture != _prevSceneTexture)
        {
            _material.Values.Set(Snid.VtxTransform, PixelToPixel.PixelToClipSpace(sceneTexture.Width, sceneTexture.Height));
            _prevSceneTexture = sceneTexture;
        }
        if (_visibilityCheckCount == 0) return;
        _material.Values.Set(Snid.MarkerAmp, new Color(.064f, .064f, .064f));
        _mesh.SetDynamicVertices(_vertices);
        Graphics.Draw(_mesh.Current, Matrix4x4.Identity, _material, layer, sceneCamera);
        _mesh.Swap();
        _vertices.AsSpan(0, _visibilityCheckCount * 4).Clear();
        _visibilityCheckCount = 0;
    }

    public void Destroy()
    {
        _mesh.DestroyImmediate();
        _material.DestroyNow();
        _texture.DestroyNow();
    }

    /// <summary>Four rows of coloured checks in the middle, nothing above and below.</summary>
    public static Texture2D CreatePattern()
    {
        var texture = new Texture2D(PatternTextureSize, PatternTextureSize) { Name = "marker", Filter = TextureFilter.Point };
        for (var r = 2; r < 6; r++)
            for (var c = 0; c < PatternTextureSize; c++)
            {
                var blue = ((r >> 1 ^ c >> 1) & 1) != 0;
                texture.SetPixel(c, r, new((r & 1) == (c & 1) ? 1 : 0, blue ? 0 : 1, blue ? 1 : 0));
            }
        return texture;
    }
}
