using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Draws the streaks of the lamps near a camera as one mesh of upright quads.</summary>
public sealed class StreakyLightsRenderer : Component
{
    private const uint DummyColor = 0xFF000000;
    private static readonly Vector3 DummyVertex = Vector3.Zero;
    private static readonly PropertyId MainTexId = "_MainTex", WidthInTextureSpaceId = "_WidthInTextureSpace";

    private readonly List<RenderItem> _visibleImpostors = [];
    private Material? _material;
    private DynamicMesh? _mesh;
    private Vector3[] _vertices = [];
    private uint[] _colors = [];
    private int _firstDummyVertexIndex;

    [Authored(Optional = true)] public StreakyLightAtlas? StreaksAtlas { get; set; }
    [Authored] public int MaxStreaksInBatch { get; set; } = 512;

    /// <summary>Distance at which streaks start to fade.</summary>
    [Authored] public float DistanceFadeBegin { get; set; } = 50;
    /// <summary>Distance at which streaks have disappeared; lamps beyond it are skipped.</summary>
    [Authored] public float DistanceFadeEnd { get; set; } = 100;

    public int VisibleImpostorsCount => _visibleImpostors.Count;

    /// <summary>A lamp whose streak is drawn.</summary>
    /// <param name="SquareDistance">Squared distance to the camera.</param>
    public readonly record struct RenderItem(Vector3 Position, float SquareDistance, StreakyLightImpostor Impostor);

    /// <summary>Values that the streaks of one kind of lamp share.</summary>
    private struct RenderCache
    {
        public StreakyLightAsset? Asset;
        public Vector3 Right, Up, Down;
    }

    /// <summary>Prepares this frame's streaks for the camera's next pass.</summary>
    public void RenderStreaks(Camera camera, int layer)
    {
        PrepareResources();
        StreakyLightsScene.RemoveMarkedImpostors();
        var transform = camera.Transform;
        var (eye, right, up) = (transform.Position, transform.Right, transform.Up);
        StreakyLightsScene.QueryVisibleImpostors(_visibleImpostors, eye, transform.Forward, DistanceFadeEnd, MaxStreaksInBatch);

        var cache = default(RenderCache);
        for (var i = 0; i < _visibleImpostors.Count; i++)
        {
            var item = _visibleImpostors[i];
            var asset = item.Impostor.Asset;
            if (!ReferenceEquals(asset, cache.Asset))
                cache = new() { Asset = asset, Right = right * asset.Width, Up = up * asset.HeightUp, Down = -up * asset.HeightDown };
            var quad = _vertices.AsSpan(i * 4, 4);
            quad[0] = item.Position + cache.Up - cache.Right;
            quad[1] = item.Position + cache.Up + cache.Right;
            quad[2] = item.Position + cache.Down - cache.Right;
            quad[3] = item.Position + cache.Down + cache.Right;
            _colors.AsSpan(i * 4, 4).Fill(ColorOf(item, eye));
        }
        // Quads left over from a busier frame collapse to a point.
        var used = _visibleImpostors.Count * 4;
        if (used < _firstDummyVertexIndex) _vertices.AsSpan(used, _firstDummyVertexIndex - used).Fill(DummyVertex);
        _firstDummyVertexIndex = used;

        _mesh!.SetDynamicVertices(_vertices);
        _mesh.SetDynamicColors(_colors);
        _material!.Values.Set(MainTexId, StreaksAtlas?.Atlas);
        _material.Values.Set(WidthInTextureSpaceId, StreaksAtlas?.WidthInTextureSpace ?? 1);
        Graphics.Draw(_mesh.Current, Matrix4x4.Identity, _material, layer, camera);
        _mesh.Swap();
    }

    protected override void OnWake() => PrepareResources();

    protected override void OnDestroy()
    {
        _material?.DestroyNow();
        _mesh?.DestroyImmediate();
    }

    private uint ColorOf(in RenderItem item, Vector3 eye)
    {
        var asset = item.Impostor.Asset;
        var (begin, end) = (DistanceFadeBegin * DistanceFadeBegin, DistanceFadeEnd * DistanceFadeEnd);
        var strength = end > begin ? MathF.Min((end - item.SquareDistance) / (end - begin), 1) : 1;
        if (asset.AttenuateByDirection)
            strength *= MathF.Max(Vector3.Dot(Maths.Normalize(eye - item.Position), item.Impostor.Forward), 0);
        return Byte(asset.Color.R) | Byte(asset.Color.G) << 8 | Byte(asset.Color.B) << 16 | (uint)(byte)asset.TextureIndex << 24;

        uint Byte(float channel) => (uint)MathF.Round(Math.Clamp(channel * strength, 0, 1) * 255);
    }

    private void PrepareResources()
    {
        _material ??= new("Q2Z/VFX/StreakyLightImpostor");
        if (_mesh is not null && _vertices.Length == MaxStreaksInBatch * 4) return;
        _mesh?.DestroyImmediate();
        _vertices = new Vector3[MaxStreaksInBatch * 4];
        _colors = new uint[MaxStreaksInBatch * 4];
        Array.Fill(_colors, DummyColor);
        _firstDummyVertexIndex = 0;

        var uv = new Vector2[_vertices.Length];
        var indices = new int[MaxStreaksInBatch * 6];
        for (var i = 0; i < MaxStreaksInBatch; i++)
        {
            ((Span<Vector2>)[new(0, 0), new(1, 0), new(0, 1), new(1, 1)]).CopyTo(uv.AsSpan(i * 4));
            var v = i * 4;
            ((Span<int>)[v, v + 1, v + 2, v + 2, v + 1, v + 3]).CopyTo(indices.AsSpan(i * 6));
        }
        _mesh = new("StreakyLightsMesh", MeshTopology.Triangles);
        _mesh.SetPersistentVertices(_vertices);
        _mesh.SetPersistentUv0(uv);
        _mesh.SetPersistentColors(_colors);
        _mesh.SetPersistentIndices(indices);
    }
}
