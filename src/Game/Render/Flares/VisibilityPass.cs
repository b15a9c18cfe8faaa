using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Reads the scene at every marker and writes how much of the lamp is seen, one texel a lamp.</summary>
internal sealed class VisibilityPass
{
    /// <summary>From a lamp to the corner of the square that is compared, in pixels.</summary>
    private const float PatternUvOffset = -3;
    private static readonly Vector2 TexcoordStub = new(-2, -2);

    private readonly Material _material = new("Postprocess/VisibilityChecker");
    private readonly DynamicMesh _mesh = new("VisibilityPass", MeshTopology.Points);
    private readonly Vector2[] _texcoord, _visibilityIdTexcoord;
    private RenderTarget? _prevSceneTexture;

    public VisibilityPass(int width, int height)
    {
        var (places, coordinates) = TexelGrid.Create(width, height);
        _visibilityIdTexcoord = coordinates;
        _texcoord = new Vector2[coordinates.Length];
        Array.Fill(_texcoord, TexcoordStub);
        _mesh.SetPersistentVertices(places);
        _mesh.SetPersistentUv0(_texcoord);
        _mesh.SetPersistentUv1(coordinates);
        _mesh.SetPersistentIndices([.. Enumerable.Range(0, coordinates.Length)]);
    }

    public float VisibilityFactor { get; set; } = 1;

    public Vector2 GetTexcoord(int visID) => _visibilityIdTexcoord[visID];

    public void Request(Vector2 screenPoint, int visID) => _texcoord[visID] = screenPoint + new Vector2(PatternUvOffset);

    public void Update(RenderTarget sceneTexture, Texture? previousVisTexture)
    {
        if (sceneTexture != _prevSceneTexture)
        {
            _material.Values.Set("_TexelToTexcoord", PixelToPixel.TexelToTexcoord(sceneTexture.Width, sceneTexture.Height));
            _material.Values.Set(Snid.MainTex, sceneTexture);
            _prevSceneTexture = sceneTexture;
        }
        // Real time: lamps also fade while the game's time stands.
        var rate = GameTime.UnscaledDelta / .1f;
        _material.Values.Set(Snid.VisibilityFactor, VisibilityFactor);
        _material.Values.Set(Snid.VisibilityPassConst, new Vector4(-6.5104165f, 1.25f, rate, .064f));
        _material.Values.Set(Snid.PrevVisibilityTex, previousVisTexture);
        _mesh.SetDynamicUv0(_texcoord);
        Graphics.DrawNow(_mesh.Current, Matrix4x4.Identity, _material);
        _mesh.Swap();
        Array.Fill(_texcoord, TexcoordStub);
    }

    public void Destroy()
    {
        _mesh.DestroyImmediate();
        _material.DestroyNow();
    }
}

/// <summary>Points on the middles of a small picture's texels, row by row.</summary>
internal static class TexelGrid
{
    /// <returns>Their places in clip space and their texture coordinates.</returns>
    public static (Vector3[] Places, Vector2[] Coordinates) Create(int width, int height)
    {
        var toClip = PixelToPixel.PixelToClipSpace(width, height);
        var toTexture = PixelToPixel.TexelToTexcoord(width, height);
        var places = new Vector3[width * height];
        var coordinates = new Vector2[width * height];
        for (var i = 0; i < places.Length; i++)
        {
            var middle = new Vector2(i % width + .5f, i / width + .5f);
            places[i] = new(PixelToPixel.ApplyTransform(toClip, middle), 0);
            coordinates[i] = PixelToPixel.ApplyTransform(toTexture, middle);
        }
        return (places, coordinates);
    }
}
