using System.Numerics;
using QVX.Presentation.Models;
using Vantra;

namespace QVX.Presentation;

internal static class ModelConversion
{
    /// <summary>
    /// Converts a model into a mesh with the vertex streams of the car shaders. Tangents hold the direction across a panel gap, and the
    /// finish.
    /// </summary>
    /// <param name="unit">Size of the mesh's unit in metres, along each axis.</param>
    public static Mesh ToMesh(this ModelMesh model, string name, Vector3? unit = null)
    {
        var scale = unit ?? Vector3.One;
        var source = model.Vertices;
        var positions = new Vector3[source.Length];
        var normals = new Vector3[source.Length];
        var tangents = new Vector4[source.Length];
        var uvs = new Vector2[source.Length];
        for (var i = 0; i < source.Length; i++)
        {
            ref readonly var vertex = ref source[i];
            positions[i] = vertex.Position / scale;
            // Scaled inversely, so that the object's scale restores them.
            normals[i] = Vector3.Normalize(vertex.Normal * scale);
            tangents[i] = new(vertex.Across, vertex.Finish);
            uvs[i] = vertex.Uv;
        }
        var mesh = new Mesh(name) { Positions = positions, Normals = normals, Tangents = tangents, Uv0 = uvs };
        mesh.SetIndices(model.Indices.ToArray());
        mesh.FitBounds();
        return mesh;
    }
}
