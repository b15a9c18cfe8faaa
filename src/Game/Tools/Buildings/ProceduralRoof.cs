using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>Creates a roof for an outline, also one with inner corners, by ear clipping.</summary>
public static class ProceduralRoof
{
    private const int MaxSteps = 300;

    /// <summary>Returns null if the outline cannot be covered.</summary>
    public static SceneObject? GenerateRoofMesh(IReadOnlyList<Edge> edges, Material? material)
    {
        var corners = edges.Select(edge => edge.P1).ToArray();
        var triangles = FindTriangles(edges).SelectMany(triangle => triangle.Select(corner => Array.IndexOf(corners, corner))).ToArray();
        if (triangles is [])
        {
            Log.Debug("The outline cannot be covered by a roof");
            return null;
        }
        var mesh = new Mesh($"RoofMesh_tr[{triangles.Length}]")
        {
            Positions = Array.ConvertAll(corners, corner => corner - corners[0]), Normals = Array.ConvertAll(corners, _ => Vector3.UnitY),
        };
        mesh.SetIndices(triangles);
        mesh.FitBounds();
        var roof = new SceneObject("RoofMesh") { new MeshRenderer { Mesh = mesh, Material = material } };
        roof.Transform.Position = corners[0];
        return roof;
    }

    /// <summary>Whether a line between two corners stays clear of all sides.</summary>
    public static bool IsPointLineCastToOther(Vector3 p1, Vector3 p2, IEnumerable<Edge> edges) => edges.All(edge =>
        edge.P1 == p1 || edge.P2 == p1
        || !LineSegmentsIntersection(Flat(p1), Flat(p2), Flat(edge.P1), Flat(edge.P2), out var hit) || Vector2.Distance(hit, Flat(p2)) < .01f);

    public static bool LineSegmentsIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, out Vector2 intersection)
    {
        intersection = default;
        var (own, other, between) = (p2 - p1, p4 - p3, p3 - p1);
        var area = Cross(own, other);
        if (area == 0) return false;
        var (t, u) = (Cross(between, other) / area, Cross(between, own) / area);
        if (t is < 0 or > 1 || u is < 0 or > 1) return false;
        intersection = p1 + own * t;
        return true;
    }

    /// <summary>Finds the point where two infinite lines meet. False for parallel and skew lines.</summary>
    public static bool LineLineIntersection(out Vector3 intersection, Vector3 linePoint1, Vector3 lineVec1, Vector3 linePoint2, Vector3 lineVec2)
    {
        intersection = default;
        var (between, area) = (linePoint2 - linePoint1, Vector3.Cross(lineVec1, lineVec2));
        if (MathF.Abs(Vector3.Dot(between, area)) >= .0001f || area.LengthSquared() <= .0001f) return false;
        intersection = linePoint1 + lineVec1 * (Vector3.Dot(Vector3.Cross(between, lineVec2), area) / area.LengthSquared());
        return true;
    }

    private static List<Vector3[]> FindTriangles(IReadOnlyList<Edge> edges)
    {
        var (triangles, work) = (new List<Vector3[]>(), edges.ToList());
        for (var (step, i) = (0, 0); step < MaxSteps && work.Count >= 3; step++)
        {
            var next = (i + 1) % work.Count;
            var (a, b) = (work[i], work[next]);
            var isEar = Vector3.Dot(Vector3.Normalize(b.P2 - a.P1), b.NormalDirrection) > 0 && IsPointLineCastToOther(a.P1, b.P2, edges)
                && !work.Exists(edge => IsInside(Flat(edge.P1), Flat(a.P1), Flat(b.P1), Flat(b.P2))); // an inner corner beside the ear crosses nothing
            if (!isEar && work.Count > 3)
            {
                i = next;
                continue;
            }
            if (!isEar) break; // the outline faces inwards
            triangles.Add([a.P1, b.P1, b.P2]);
            if (work.Count == 3) break;
            var cut = b.P2 - a.P1;
            work[i] = new(a.P1, b.P2, Vector3.Normalize(Vector3.Cross(cut, Vector3.UnitY)));
            work.RemoveAt(next);
            i %= work.Count;
        }
        return triangles;
    }

    private static bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c) =>
        Cross(b - a, point - a) < 0 && Cross(c - b, point - b) < 0 && Cross(a - c, point - c) < 0;

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
