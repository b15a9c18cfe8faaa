/*
 * Copies a mesh's positions, texture coordinates, normals and first index list into plain arrays,
 * from which Build makes a new mesh when Mesh is first read. The plain container keeps the values
 * as they are. The compact one scales each normal component to 16 bits, and Pack puts two 16-bit
 * values into one int; Unpack and ToFloat undo this before Build. Indices survive exactly, normals
 * only nearly.
 */
using System.Numerics;
using Vantra;

namespace QVX.Tools;

/// <summary>Meshes as records that can be stored. They are built anew at their first use.</summary>
public static class MeshUtils
{
    private const float NormalMin = -1, NormalMax = 1;

    public sealed class SerializableMeshContainer(Mesh source)
    {
        public Vector3[] Vertices { get; } = source.Positions.ToArray();
        public Vector2[] Uvs { get; } = source.Uv0.ToArray();
        public Vector3[] Normals { get; } = source.Normals.ToArray();
        public int[] Triangles { get; } = source.GetIndices(0).ToArray();

        /// <summary>Null for an empty one.</summary>
        public Mesh? Mesh => field ??= Build(Vertices, Uvs, Normals, Triangles);
    }

    /// <summary>With normals and indices of 16 bits, two in a number.</summary>
    public sealed class SerializableCompactMeshContainer
    {
        private readonly Vector3[] _vertices;
        private readonly Vector2[] _uvs;
        private readonly int[] _normals, _triangles;
        /// <summary>
        /// Needed for unpacking, because an odd number of indices leaves an unused half in the last
        /// int.
        /// </summary>
        private readonly int _idxCount;

        /// <exception cref="ArgumentException">Its indices don't fit.</exception>
        public SerializableCompactMeshContainer(Mesh mesh, bool serializeNormals)
        {
            // 65536 vertices still fit, since their highest index is 65535, the largest ushort.
            if (mesh.VertexCount > ushort.MaxValue + 1) throw new ArgumentException($"{mesh.Name} has {mesh.VertexCount} vertices; {ushort.MaxValue + 1} fit.", nameof(mesh));
            (_vertices, _uvs) = (mesh.Positions.ToArray(), mesh.Uv0.ToArray());
            // Three values per normal, in the order X, Y, Z, which UnpackNormals relies on when it
            // cuts them into threes. An empty array stands for normals left out.
            _normals = serializeNormals ? Pack([.. mesh.Normals.ToArray().SelectMany(normal => (ushort[])[ToShort(normal.X), ToShort(normal.Y), ToShort(normal.Z)])]) : [];
            var indices = mesh.GetIndices(0).ToArray();
            (_idxCount, _triangles) = (indices.Length, Pack(Array.ConvertAll(indices, index => (ushort)index)));
        }

        /// <inheritdoc cref="SerializableMeshContainer.Mesh"/>
        public Mesh? Mesh => field ??= Build(_vertices, _uvs, UnpackNormals(), Array.ConvertAll(Unpack(_triangles, _idxCount), index => (int)index));

        private Vector3[] UnpackNormals() => _normals is []
            ? []
            : [.. Unpack(_normals, _vertices.Length * 3).Chunk(3).Select(parts => new Vector3(ToFloat(parts[0]), ToFloat(parts[1]), ToFloat(parts[2])))];

        /// <summary>
        /// Maps -1 to 0 and 1 to 65535, so components must lie in that range. The fraction is cut
        /// off: 0 becomes 32767, which ToFloat turns into about -0.000015.
        /// </summary>
        private static ushort ToShort(float component) => (ushort)((component - NormalMin) / (NormalMax - NormalMin) * ushort.MaxValue);
        private static float ToFloat(ushort value) => value * (NormalMax - NormalMin) / ushort.MaxValue + NormalMin;
    }

    /// <summary>
    /// The first of a pair takes the low half: 1, 2, 3 become 131073 (1 + 2 * 65536) and 3.
    /// </summary>
    internal static int[] Pack(ushort[] values) => [.. values.Chunk(2).Select(pair => pair[0] | (pair.Length > 1 ? pair[1] << 16 : 0))];
    /// <summary>
    /// The count drops the filler after an odd number of values: 131073 and 3 with count 3 give 1,
    /// 2, 3 and not a fourth 0.
    /// </summary>
    internal static ushort[] Unpack(int[] packed, int count) => [.. packed.SelectMany(pair => (ushort[])[(ushort)pair, (ushort)(pair >> 16)]).Take(count)];

    private static Mesh? Build(Vector3[] vertices, Vector2[] uvs, Vector3[] normals, int[] triangles)
    {
        // Without vertices or triangles there is nothing to build; missing normals or texture
        // coordinates don't stop it.
        if (vertices is [] || triangles is []) return null;
        var mesh = new Mesh { Positions = vertices, Uv0 = uvs, Normals = normals };
        mesh.SetIndices(triangles);
        mesh.FitBounds();
        return mesh;
    }
}
