using System.Numerics;
using System.Runtime.InteropServices;

namespace QVX.Presentation.Models;

[StructLayout(LayoutKind.Sequential)]
public struct ModelVertex
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>Place on the car's paint map.</summary>
    public Vector2 Uv;

    /// <summary>
    /// On a panel gap: the unit vector across it, away from its middle. The shader draws gaps as wide as they are
    /// or a pixel, whichever is more, so <see cref="Position"/> lies on the middle line. Zero elsewhere.
    /// </summary>
    public Vector3 Across;

    /// <summary>Number of the <see cref="Models.Finish"/>.</summary>
    public float Finish;
}

/// <summary>Which of the car's three materials a mesh is drawn with.</summary>
public enum MaterialSlot : byte { Paint, Trim, Glass }

/// <summary>Triangles, clockwise seen from outside in the left-handed space.</summary>
public sealed class ModelMesh
{
    private const float MapMiddle = 1;

    private readonly List<ModelVertex> _vertices = [];
    private readonly List<int> _indices = [];

    public ReadOnlySpan<ModelVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);
    public bool IsEmpty => _indices.Count == 0;
    public int VertexCount => _vertices.Count;

    internal int Add(in ModelVertex vertex)
    {
        _vertices.Add(vertex);
        return _vertices.Count - 1;
    }

    internal int Add(Vector3 position, Vector3 normal, Finish finish, Vector2 uv = default) =>
        Add(new ModelVertex { Position = position, Normal = normal, Uv = uv, Finish = (float)finish });

    internal void AddTriangle(int a, int b, int c)
    {
        _indices.Add(a);
        _indices.Add(b);
        _indices.Add(c);
    }

    internal void Append(ModelMesh other)
    {
        var start = _vertices.Count;
        _vertices.AddRange(other._vertices);
        _indices.EnsureCapacity(_indices.Count + other._indices.Count);
        foreach (var index in other._indices) _indices.Add(start + index);
    }

    /// <summary>Computes new texture coordinates for all vertices.</summary>
    internal void Unwrap(Func<Vector3, Vector2> place)
    {
        foreach (ref var vertex in CollectionsMarshal.AsSpan(_vertices)) vertex.Uv = place(vertex.Position);
    }

    /// <summary>Adds a mirrored copy as the other side of the car.</summary>
    internal void Mirror()
    {
        int vertices = _vertices.Count, indices = _indices.Count;
        _vertices.EnsureCapacity(vertices * 2);
        _indices.EnsureCapacity(indices * 2);
        for (var i = 0; i < vertices; i++)
        {
            var vertex = _vertices[i];
            vertex.Position.X = -vertex.Position.X;
            vertex.Normal.X = -vertex.Normal.X;
            vertex.Across.X = -vertex.Across.X;
            vertex.Uv.X = MapMiddle - vertex.Uv.X;
            _vertices.Add(vertex);
        }
        for (var i = 0; i < indices; i += 3)
            AddTriangle(_indices[i] + vertices, _indices[i + 2] + vertices, _indices[i + 1] + vertices);
    }

    /// <summary>Adds back faces to surfaces that are visible from both sides, because trim is drawn with back-face culling.</summary>
    internal void AddBackFaces(Predicate<ModelVertex> hasBack)
    {
        var known = new Dictionary<int, int>();
        for (int i = 0, count = _indices.Count; i < count; i += 3)
            if (hasBack(_vertices[_indices[i]]))
                AddTriangle(Back(_indices[i]), Back(_indices[i + 2]), Back(_indices[i + 1]));

        int Back(int front)
        {
            if (known.TryGetValue(front, out var back)) return back;
            var vertex = _vertices[front];
            vertex.Normal = -vertex.Normal;
            return known[front] = Add(vertex);
        }
    }

    /// <summary>Moves all vertices. The map must preserve angles, because normals stay unchanged.</summary>
    internal void Transform(Func<Vector3, Vector3> map)
    {
        foreach (ref var vertex in CollectionsMarshal.AsSpan(_vertices)) vertex.Position = map(vertex.Position);
    }
}
