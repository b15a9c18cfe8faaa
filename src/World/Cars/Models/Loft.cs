using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Builds a surface over a row of cross-sections. Edges sharper than 40° stay sharp, all others are smooth.</summary>
internal static class Loft
{
    private const float SharpCosine = .76f;

    /// <param name="sections">All with the same number of points.</param>
    /// <param name="closed">Whether the last section is joined to the first, as in a ring.</param>
    /// <param name="open">Whether the sections are open lines instead of loops.</param>
    /// <param name="caps">Whether both ends are filled; the sections must then be convex.</param>
    /// <param name="map">Rectangle of the paint map to unroll into.</param>
    /// <param name="inward">Whether the inside is visible instead of the outside.</param>
    /// <param name="facing">Direction that a flat piece faces, because it has no outside of its own.</param>
    public static void Add(ModelMesh mesh, Vector3[][] sections, Finish finish, bool closed = false, bool open = false,
        bool caps = false, bool inward = false, (Vector2 Min, Vector2 Max) map = default, Vector3? facing = null)
    {
        int rows = closed ? sections.Length : sections.Length - 1;
        var width = sections[0].Length;
        var columns = open ? width - 1 : width;
        var normals = new Vector3[rows * columns];
        var middle = Vector3.Zero;
        foreach (var section in sections)
            foreach (var p in section) middle += p;
        middle /= sections.Length * width;

        // The outside is determined from the whole surface: a single face could be part of a hollow.
        var outward = 0f;
        for (var i = 0; i < rows; i++)
            for (var k = 0; k < columns; k++)
            {
                Vector3 a = P(i, k), b = P(i, k + 1), c = P(i + 1, k), d = P(i + 1, k + 1);
                var normal = Vector3.Cross(d - a, c - b);
                outward += Vector3.Dot(normal, facing ?? (a + b + c + d) / 4 - middle);
                normals[i * columns + k] = normal.LengthSquared() > 1e-16f ? Vector3.Normalize(normal) : default;
            }
        var flip = outward < 0 != inward;
        if (flip)
            for (var i = 0; i < normals.Length; i++) normals[i] = -normals[i];

        for (var i = 0; i < rows; i++)
            for (var k = 0; k < columns; k++)
            {
                if (normals[i * columns + k] == default) continue;
                int a = Corner(i, k, 0, 0), b = Corner(i, k, 0, 1), c = Corner(i, k, 1, 0), d = Corner(i, k, 1, 1);
                if (flip)
                {
                    mesh.AddTriangle(a, c, b);
                    mesh.AddTriangle(b, c, d);
                }
                else
                {
                    mesh.AddTriangle(a, b, c);
                    mesh.AddTriangle(b, d, c);
                }
            }

        if (caps)
        {
            AddCap(mesh, sections[0], middle, finish);
            AddCap(mesh, sections[^1], middle, finish);
        }

        Vector3 P(int i, int k) => sections[i % sections.Length][k % width];

        int Corner(int i, int k, int di, int dk)
        {
            var own = normals[i * columns + k];
            var sum = own;
            for (var si = -1; si <= 0; si++)
                for (var sk = -1; sk <= 0; sk++)
                {
                    int ni = i + di + si, nk = k + dk + sk;
                    if (ni == i && nk == k) continue;
                    if (closed) ni = (ni + rows) % rows;
                    else if (ni < 0 || ni >= rows) continue;
                    if (!open) nk = (nk + columns) % columns;
                    else if (nk < 0 || nk >= columns) continue;
                    var normal = normals[ni * columns + nk];
                    if (Vector3.Dot(normal, own) > SharpCosine) sum += normal;
                }
            var share = new Vector2((k + dk) / (float)columns, (i + di) / (float)rows);
            return mesh.Add(P(i + di, k + dk), Vector3.Normalize(sum), finish, map.Min + share * (map.Max - map.Min));
        }
    }

    public static void AddCap(ModelMesh mesh, Vector3[] loop, Vector3 inside, Finish finish)
    {
        var middle = Vector3.Zero;
        foreach (var p in loop) middle += p;
        middle /= loop.Length;
        var normal = Vector3.Zero;
        for (var i = 0; i < loop.Length; i++)
            normal += Vector3.Cross(loop[i] - middle, loop[(i + 1) % loop.Length] - middle);
        normal = Vector3.Normalize(normal);
        var flip = Vector3.Dot(normal, middle - inside) < 0;
        if (flip) normal = -normal;
        var first = mesh.VertexCount;
        foreach (var p in loop) mesh.Add(p, normal, finish);
        for (var i = 2; i < loop.Length; i++)
        {
            if (flip) mesh.AddTriangle(first, first + i, first + i - 1);
            else mesh.AddTriangle(first, first + i - 1, first + i);
        }
    }

    /// <summary>Adds a solid of revolution; the profile gives [distance along the axis, radius].</summary>
    public static void Turn(ModelMesh mesh, Vector3 centre, Vector3 axis, IReadOnlyList<Vector2> profile, Finish finish,
        int segments = 24, bool closedProfile = false, bool inward = false, (Vector2 Min, Vector2 Max) map = default, Vector3? facing = null)
    {
        axis = Vector3.Normalize(axis);
        var (side, up) = Frame(axis);
        var sections = new Vector3[segments][];
        for (var i = 0; i < segments; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / segments);
            var outward = side * cos + up * sin;
            sections[i] = [.. profile.Select(p => centre + axis * p.X + outward * p.Y)];
        }
        Add(mesh, sections, finish, closed: true, open: !closedProfile, inward: inward, map: map, facing: facing);
    }

    /// <summary>Adds a box with rounded edges: a sphere that is pulled into the corners.</summary>
    public static void RoundedBox(ModelMesh mesh, Vector3 centre, Vector3 half, float round, Finish finish,
        Quaternion? turn = null, int around = 16, int along = 8, (Vector2 Min, Vector2 Max) map = default)
    {
        var rotation = turn ?? Quaternion.Identity;
        var sections = new Vector3[along + 1][];
        for (var i = 0; i <= along; i++)
        {
            var (sinLat, cosLat) = MathF.SinCos((i / (float)along - .5f) * MathF.PI);
            sections[i] = new Vector3[around];
            for (var k = 0; k < around; k++)
            {
                var (sin, cos) = MathF.SinCos((k + .5f) / around * MathF.Tau);
                var direction = new Vector3(cosLat * cos, cosLat * sin, sinLat);
                // A high power draws the sphere out into a box.
                var power = 2 / Math.Max(round, .1f);
                var size = MathF.Pow(MathF.Pow(MathF.Abs(direction.X), power) + MathF.Pow(MathF.Abs(direction.Y), power) +
                                     MathF.Pow(MathF.Abs(direction.Z), power), -1 / power);
                sections[i][k] = centre + Vector3.Transform(direction * size * half, rotation);
            }
        }
        Add(mesh, sections, finish, map: map);
    }

    public static (Vector3 Side, Vector3 Up) Frame(Vector3 axis)
    {
        var side = Vector3.Normalize(Vector3.Cross(MathF.Abs(axis.Y) > .9f ? Vector3.UnitZ : Vector3.UnitY, axis));
        return (side, Vector3.Cross(axis, side));
    }
}
