using System.Globalization;
using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>Flat pieces of walls.</summary>
public static class ProceduralFace
{
    /// <param name="corners">Right and left at the bottom, then at the top, as seen from outside.</param>
    public static SceneObject GenerateFace(Vector3[] corners, Material? material, float uvScale)
    {
        var (width, height) = (Vector3.Distance(corners[1], corners[0]), Vector3.Distance(corners[2], corners[0]));
        var normal = -Vector3.Normalize(Vector3.Cross(Vector3.Normalize(corners[1] - corners[0]), Vector3.UnitY));
        var (right, top) = (width / uvScale, height / uvScale);
        var mesh = new Mesh(string.Create(CultureInfo.InvariantCulture, $"Wall_{width:f1}"))
        {
            Positions = Array.ConvertAll(corners, corner => corner - corners[0]),
            Normals = [normal, normal, normal, normal],
            Uv0 = [new(0, 0), new(right, 0), new(0, top), new(right, top)],
        };
        mesh.SetIndices([0, 2, 1, 2, 3, 1]);
        mesh.FitBounds();
        var face = new SceneObject($"Face: {corners[0]}") { new MeshRenderer { Mesh = mesh, Material = material } };
        face.Transform.Position = corners[0];
        return face;
    }

    /// <summary>Returns a copy of a mesh with changed positions.</summary>
    internal static Mesh Change(Mesh source, Func<Vector3, Vector3> change)
    {
        var mesh = new Mesh(source.Name)
        {
            Positions = Array.ConvertAll(source.Positions.ToArray(), vertex => change(vertex)), Normals = source.Normals, Uv0 = source.Uv0, Colors = source.Colors,
        };
        mesh.SetIndices(source.Indices.ToArray());
        mesh.FitBounds();
        return mesh;
    }
}
