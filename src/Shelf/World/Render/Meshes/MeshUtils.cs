using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Serializable forms of meshes. The mesh is built on first use, which clears the serialized data.</summary>
public static class MeshUtils
{
    private const float NormalMin = -1, NormalMax = 1;

    public sealed class SerializableMeshContainer
    {
        private Mesh? _mesh;

        public SerializableMeshContainer() { }

        public SerializableMeshContainer(Mesh mesh)
        {
            (Vertices, Uvs, Normals) = (mesh.Positions.ToArray(), mesh.Uv0.ToArray(), mesh.Normals.ToArray());
            Triangles = mesh.GetIndices(0).ToArray();
        }

        public Vector3[] Vertices { get; set; } = [];
        public Vector2[] Uvs { get; set; } = [];
        public Vector3[] Normals { get; set; } = [];
        public int[] Triangles { get; set; } = [];

        /// <summary>Null for an empty record.</summary>
        public Mesh? Mesh
        {
            get
            {
                if (_mesh is not null || Triangles.Length == 0) return _mesh;
                _mesh = Build(Vertices, Uvs, Normals, Triangles);
                (Vertices, Uvs, Normals, Triangles) = ([], [], [], []);
                return _mesh;
            }
        }
    }

    /// <summary>A compact form with 16-bit normals and indices, for at most 65,536 vertices.</summary>
    public sealed class SerializableCompactMeshContainer
    {
        private Mesh? _mesh;

        public SerializableCompactMeshContainer() { }

        public SerializableCompactMeshContainer(Mesh mesh, bool serializeNormals)
        {
            VtxCount = mesh.VertexCount;
            if (VtxCount == 0) return;
            if (VtxCount > 1 << 16) throw new ArgumentException($"{mesh.Name} has {VtxCount} vertices; the limit is {1 << 16}.", nameof(mesh));
            (Vertices, Uvs) = (mesh.Positions.ToArray(), mesh.Uv0.ToArray());
            if (serializeNormals) Normals = PackUshortArray([.. mesh.Normals.ToArray().SelectMany(n => new[] { Pack(n.X), Pack(n.Y), Pack(n.Z) })]);
            var indices = mesh.GetIndices(0).ToArray();
            IdxCount = indices.Length;
            Triangles = PackUshortArray(Array.ConvertAll(indices, index => (ushort)index));
        }

        public int VtxCount { get; set; }
        public int IdxCount { get; set; }
        public Vector3[] Vertices { get; set; } = [];
        public Vector2[] Uvs { get; set; } = [];
        public int[] Normals { get; set; } = [];
        public int[] Triangles { get; set; } = [];

        /// <summary>Null for an empty record.</summary>
        public Mesh? Mesh
        {
            get
            {
                if (_mesh is not null || VtxCount == 0 || Vertices.Length == 0) return _mesh;
                var packed = Normals.Length == 0 ? [] : UnpackUshortArray(Normals, VtxCount * 3);
                var normals = new Vector3[packed.Length / 3];
                for (var i = 0; i < normals.Length; i++)
                    normals[i] = new(Unpack(packed[3 * i]), Unpack(packed[3 * i + 1]), Unpack(packed[3 * i + 2]));
                _mesh = Build(Vertices, Uvs, normals, Array.ConvertAll(UnpackUshortArray(Triangles, IdxCount), index => (int)index));
                (Vertices, Uvs, Normals, Triangles) = ([], [], [], []);
                return _mesh;
            }
        }

        public void FreeResources()
        {
            _mesh?.DestroyNow();
            _mesh = null;
        }

        private static ushort Pack(float component) => (ushort)((Math.Clamp(component, NormalMin, NormalMax) - NormalMin) / (NormalMax - NormalMin) * ushort.MaxValue);
        private static float Unpack(ushort value) => value * (NormalMax - NormalMin) / ushort.MaxValue + NormalMin;
    }

    /// <summary>Packs two values into each integer, the first one in the lower half.</summary>
    public static int[] PackUshortArray(ushort[] values)
    {
        var packed = new int[(values.Length + 1) / 2];
        for (var i = 0; i < values.Length; i++) packed[i / 2] |= values[i] << (i % 2 * 16);
        return packed;
    }

    public static ushort[] UnpackUshortArray(int[] packed, int count)
    {
        if (packed.Length < (count + 1) / 2) throw new InvalidDataException($"{count} values do not fit into {packed.Length} numbers");
        var values = new ushort[count];
        for (var i = 0; i < count; i++) values[i] = (ushort)(packed[i / 2] >> (i % 2 * 16));
        return values;
    }

    private static Mesh Build(Vector3[] vertices, Vector2[] uvs, Vector3[] normals, int[] triangles)
    {
        var mesh = new Mesh { Positions = vertices, Uv0 = uvs, Normals = normals };
        mesh.SetIndices(triangles);
        mesh.FitBounds();
        return mesh;
    }
}
