using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Reads the scene at every marker and writes the visible share of its lamp, one texel per lamp.</summary>
public sealed class VisibilityPass
{
    /// <summary>From a lamp to the corner of the square that is compared, in pixels.</summary>
    private const float PatternUvOffset = -3;
    private static readonly Vector2 TexcoordStub = new(-2, -2);

    private readonly Material _material = new("Postprocess/VisibilityChecker");
    private readonly DynamicMesh _mesh = new("VisibilityPass", MeshTopology.Points);
    private readonly Vector2[] _texcoord, _visibilityIdTexcoord;
    private RenderTarget? _prevSceneTexture;

    internal VisibilityPass(int width, int height)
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

    /// <summary>The ids of all lamps whose visibility is measured, shared by all passes.</summary>
    private sealed class AllocationMap
    {
        public readonly bool[] Used = new bool[GpuVisibilityChecker.VisibilityIdMaxCount];
    }

    internal float VisibilityFactor { get; set; } = 1;

    /// <summary>Returns an id for a lamp, or -1 with an error in the log if all are in use.</summary>
    public static int AllocateVisibilityID()
    {
        var used = GameLoop.Current.Part<AllocationMap>().Used;
        var id = Array.IndexOf(used, false);
        if (id < 0) Log.Error("Lens flares visibilityID limit exceeded");
        else used[id] = true;
        return id;
    }

    public static void FreeVisibilityID(ref int visID)
    {
        if ((uint)visID < GpuVisibilityChecker.VisibilityIdMaxCount) GameLoop.Current.Part<AllocationMap>().Used[visID] = false;
        visID = -1;
    }

    internal Vector2 GetTexcoord(int visID) => _visibilityIdTexcoord[visID];

    internal void Request(Vector2 screenPoint, int visID) => _texcoord[visID] = screenPoint + new Vector2(PatternUvOffset);

    internal void Update(RenderTarget sceneTexture, Texture? previousVisTexture)
    {
        if (sceneTexture != _prevSceneTexture)
        {
            _material.Values.Set("_TexelToTexcoord", PixelToPixel.TexelToTexcoord(sceneTexture.Width, sceneTexture.Height));
            _material.Values.Set(Snid.MainTex, sceneTexture);
            _prevSceneTexture = sceneTexture;
        }
        // Unscaled time, because lamps also fade while the game is paused.
        var rate = GameTime.UnscaledDelta / .1f;
        _material.Values.Set(Snid.VisibilityFactor, VisibilityFactor);
        _material.Values.Set(Snid.VisibilityPassConst, new Vector4(-6.5104165f, 1.25f, rate, .064f));
        _material.Values.Set(Snid.PrevVisibilityTex, previousVisTexture);
        _mesh.SetDynamicUv0(_texcoord);
        Graphics.DrawNow(_mesh.Current, Matrix4x4.Identity, _material);
        _mesh.Swap();
        Array.Fill(_texcoord, TexcoordStub);
    }

    internal void Destroy()
    {
        _mesh.DestroyImmediate();
        _material.DestroyNow();
    }
}

/// <summary>Creates points at the centres of a small texture's texels, row by row.</summary>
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
