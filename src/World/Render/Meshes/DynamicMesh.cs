using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// A mesh that is rewritten every frame, in three buffers that take turns: one is written again only after the two others were drawn. Set
/// the persistent data once, then in each frame set the dynamic data, draw <see cref="Current"/> and call <see cref="Swap"/>.
/// </summary>
public sealed class DynamicMesh
{
    public const int BufferCount = 3;

    /// <summary>Bounds so large that no camera ever culls the mesh.</summary>
    public static readonly Box AlwaysVisibleBounds = new(Vector3.Zero, new(500000));

    private readonly Mesh[] _meshes = new Mesh[BufferCount];
    private int _meshIndex;

    public DynamicMesh(string name, MeshTopology topology)
    {
        for (var i = 0; i < BufferCount; i++) _meshes[i] = new($"{name}{i}") { Topology = topology };
    }

    public Mesh Current => _meshes[_meshIndex];

    public void Swap() => _meshIndex = (_meshIndex + 1) % BufferCount;

    public void SetPersistentVertices(ReadOnlySpan<Vector3> vertices)
    {
        foreach (var mesh in _meshes) SetVertices(mesh, vertices);
    }

    public void SetPersistentUv0(ReadOnlySpan<Vector2> uv)
    {
        foreach (var mesh in _meshes) mesh.Uv0 = uv;
    }

    public void SetPersistentUv1(ReadOnlySpan<Vector2> uv)
    {
        foreach (var mesh in _meshes) mesh.Uv1 = uv;
    }

    public void SetPersistentColors(ReadOnlySpan<uint> colors)
    {
        foreach (var mesh in _meshes) mesh.Colors = colors;
    }

    public void SetPersistentNormals(ReadOnlySpan<Vector3> normals)
    {
        foreach (var mesh in _meshes) mesh.Normals = normals;
    }

    public void SetPersistentIndices(int[] indices)
    {
        foreach (var mesh in _meshes) mesh.SetIndices(indices);
    }

    public void SetDynamicVertices(ReadOnlySpan<Vector3> vertices) => SetVertices(Current, vertices);
    public void SetDynamicUv0(ReadOnlySpan<Vector2> uv) => Current.Uv0 = uv;
    public void SetDynamicUv1(ReadOnlySpan<Vector2> uv) => Current.Uv1 = uv;
    public void SetDynamicColors(ReadOnlySpan<uint> colors) => Current.Colors = colors;

    public void DestroyImmediate()
    {
        foreach (var mesh in _meshes) mesh.DestroyNow();
    }

    private static void SetVertices(Mesh mesh, ReadOnlySpan<Vector3> vertices)
    {
        mesh.Positions = vertices;
        mesh.Bounds = AlwaysVisibleBounds;
    }
}
