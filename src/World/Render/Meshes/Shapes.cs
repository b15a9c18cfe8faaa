using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The few meshes from which all locations are built, by instancing.</summary>
internal static class Shapes
{
    /// <summary>Half size 1 round the origin, with a normal for each side.</summary>
    public static readonly Mesh Box = CreateBox();

    /// <summary>x from -1 to 1, y from 0 to 1: a ribbon's width and length.</summary>
    public static readonly Mesh Strip = Flat("strip", new(-1, 0), new(1, 1));

    /// <summary>x and y from -1 to 1, facing -z.</summary>
    public static readonly Mesh Panel = Flat("panel", new(-1, -1), new(1, 1));

    /// <summary>y and z in a circle of 1, facing -x.</summary>
    public static readonly Mesh Disc = CreateDisc(corners: 20);

    /// <summary>x and z from -1 to 1, facing up; in pieces along x, since one long triangle would lose precision.</summary>
    public static readonly Mesh Floor = CreateFloor(pieces: 24, [-1, 1]);

    /// <summary>
    /// As <see cref="Floor"/>, for a road that is lit per vertex: rows are closer together towards the walls, where the light changes
    /// most.
    /// </summary>
    public static readonly Mesh FineFloor = CreateFloor(pieces: 132, [-1, -.951f, -.878f, -.756f, -.549f, -.268f, 0, .268f, .549f, .756f, .878f, .951f, 1]);

    private static Mesh CreateFloor(int pieces, float[] rows)
    {
        var positions = new List<Vector3>();
        var indices = new List<int>();
        for (var i = 0; i <= pieces; i++)
            for (var row = 0; row < rows.Length; row++)
            {
                var v = positions.Count;
                positions.Add(new(i * 2f / pieces - 1, 0, rows[row]));
                if (i < pieces && row < rows.Length - 1)
                    indices.AddRange([v, v + 1, v + rows.Length + 1, v, v + rows.Length + 1, v + rows.Length]);
            }
        var mesh = new Mesh("floor") { Positions = positions.ToArray() };
        mesh.SetIndices(indices.ToArray());
        mesh.FitBounds();
        return mesh;
    }

    private static Mesh Flat(string name, Vector2 min, Vector2 max)
    {
        var mesh = new Mesh(name)
        {
            Positions = [new(min, 0), new(min.X, max.Y, 0), new(max, 0), new(max.X, min.Y, 0)],
            Normals = [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ],
            Uv0 = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        };
        mesh.SetIndices([0, 1, 2, 0, 2, 3]);
        mesh.FitBounds();
        return mesh;
    }

    private static Mesh CreateDisc(int corners)
    {
        Vector3[] rim = [.. Enumerable.Range(0, corners).Select(i => MathF.SinCos(i * MathF.Tau / corners)).Select(at => new Vector3(0, at.Sin, at.Cos))];
        var mesh = new Mesh("disc") { Positions = rim, Normals = [.. rim.Select(_ => -Vector3.UnitX)] };
        mesh.SetIndices([.. Enumerable.Range(1, corners - 2).SelectMany(i => (int[])[0, i, i + 1])]);
        mesh.FitBounds();
        return mesh;
    }

    private static Mesh CreateBox()
    {
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var indices = new List<int>();
        foreach (var normal in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            var up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ;
            var right = Vector3.Cross(normal, up); // as seen from outside, in left-handed space
            var first = positions.Count;
            positions.AddRange([normal - right - up, normal - right + up, normal + right + up, normal + right - up]);
            normals.AddRange([normal, normal, normal, normal]);
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        var mesh = new Mesh("box") { Positions = positions.ToArray(), Normals = normals.ToArray() };
        mesh.SetIndices(indices.ToArray());
        mesh.FitBounds();
        return mesh;
    }
}
