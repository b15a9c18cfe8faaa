using System.Numerics;

namespace QVX.Race;

/// <summary>One quad among those of a mesh. All quads share the mesh's arrays; each writes its own four corners.</summary>
public class PatchMesh
{
    public const int VertexCount = 4, IndexCount = 6;

    private readonly int _index;
    private readonly PatchArrays _mesh;

    /// <param name="uvx">The part of the texture's width that the patch shows.</param>
    public PatchMesh(int index, PatchArrays mesh, Vector2? uvx = null)
    {
        (_index, _mesh) = (index, mesh);
        var range = uvx ?? new(0, 1);
        var first = index * VertexCount;
        mesh.Uv[first] = new(range.X, 0);
        mesh.Uv[first + 1] = new(range.X, 1);
        mesh.Uv[first + 2] = new(range.Y, 0);
        mesh.Uv[first + 3] = new(range.Y, 1);
        ((ReadOnlySpan<int>)[first + 2, first + 1, first, first + 1, first + 2, first + 3])
            .CopyTo(mesh.Triangles.AsSpan(index * IndexCount));
    }

    /// <param name="strength">0 to 1; written into all four colour channels.</param>
    protected void Update(Vector3 startRight, Vector3 startLeft, Vector3 endRight, Vector3 endLeft, float strength)
    {
        var first = _index * VertexCount;
        _mesh.Vertices[first] = startRight;
        _mesh.Vertices[first + 1] = startLeft;
        _mesh.Vertices[first + 2] = endRight;
        _mesh.Vertices[first + 3] = endLeft;
        _mesh.Colors.AsSpan(first, VertexCount).Fill((uint)(Math.Clamp(strength, 0, 1) * 255 + .5f) * 0x01010101);
    }
}

/// <summary>The arrays of a mesh of patches, made once for all of them.</summary>
public sealed class PatchArrays(int patches)
{
    public Vector3[] Vertices { get; } = new Vector3[patches * PatchMesh.VertexCount];
    public Vector2[] Uv { get; } = new Vector2[patches * PatchMesh.VertexCount];
    public uint[] Colors { get; } = new uint[patches * PatchMesh.VertexCount];
    public int[] Triangles { get; } = new int[patches * PatchMesh.IndexCount];

    public Vantra.Mesh CreateMesh(string name)
    {
        var normals = new Vector3[Vertices.Length];
        Array.Fill(normals, Vector3.UnitY);
        var mesh = new Vantra.Mesh(name) { Positions = Vertices, Uv0 = Uv, Colors = Colors, Normals = normals };
        mesh.SetIndices(Triangles);
        return mesh;
    }

    /// <summary>Uploads positions and strengths; everything else never changes.</summary>
    public void Upload(Vantra.Mesh mesh)
    {
        mesh.Positions = Vertices;
        mesh.Colors = Colors;
    }
}
