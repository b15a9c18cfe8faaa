using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Creates grids that cover 0 to 1 in x and y.</summary>
public static class FullscreenQuad
{
    public static Mesh CreateSimpleMesh(string name) => CreateTesselatedMesh(name, 1, 1);

    public static Mesh CreateTesselatedMesh(string name, int countX, int countY)
    {
        var vertices = new Vector3[(countX + 1) * (countY + 1)];
        for (var row = 0; row <= countY; row++)
            for (var column = 0; column <= countX; column++)
                vertices[row * (countX + 1) + column] = new(1f / countX * column, 1f / countY * row, 0);

        var indices = new List<int>(countX * countY * 6);
        for (var row = 0; row < countY; row++)
            for (var column = 0; column < countX; column++)
            {
                var (low, high) = (row * (countX + 1) + column, (row + 1) * (countX + 1) + column);
                indices.AddRange([low, high, high + 1, low, high + 1, low + 1]);
            }
        return FullscreenTriangle.Create(name, vertices, [.. indices]);
    }
}

/// <summary>Creates one triangle that covers 0 to 1 in x and y, and as much beyond, so that no seam runs through the picture.</summary>
public static class FullscreenTriangle
{
    public static Mesh Create(string name) => Create(name, [new(0, 0, 0), new(2, 0, 0), new(0, 2, 0)], [0, 1, 2]);

    internal static Mesh Create(string name, ReadOnlySpan<Vector3> vertices, int[] indices)
    {
        var mesh = new Mesh(name) { Positions = vertices, Bounds = DynamicMesh.AlwaysVisibleBounds };
        mesh.SetIndices(indices);
        mesh.Upload(keepReadable: false);
        return mesh;
    }
}
