using System.Numerics;
using QVX.Presentation.Models;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Creates the mesh of the lamps' glow. Lamps are a finger wide and would vanish at race distance, so their light is made of ribbons with
/// round ends, which the shader turns to the camera and never draws thinner than a pixel.
/// </summary>
internal static class LampGlow
{
    /// <summary>Metres by which the glow may extend beyond a lamp.</summary>
    private const float Reach = .2f;

    public static Mesh Create(IReadOnlyList<LampLine> lamps)
    {
        List<Vector3> positions = [], facings = [];
        var along = new List<Vector4>();
        List<Vector2> places = [], radii = [];
        var indices = new List<int>();
        foreach (var lamp in lamps)
            foreach (var side in (float[])[1, -1])
            {
                var mirror = new Vector3(side, 1, 1);
                var points = lamp.Points.Select(p => p.Place * mirror).ToArray();
                Add(0, IsInMiddle(points[0]) ? 0 : -1);
                for (var i = 0; i < points.Length; i++) Add(i, 0);
                Add(points.Length - 1, 1);

                var last = positions.Count - 2;
                for (var i = last - 2 * (points.Length + 1); i < last; i += 2) indices.AddRange([i, i + 1, i + 3, i, i + 3, i + 2]);

                void Add(int at, float beyond)
                {
                    foreach (var across in (float[])[-1, 1])
                    {
                        positions.Add(points[at]);
                        facings.Add(lamp.Points[at].Facing * mirror);
                        along.Add(new(Direction(points, at), (float)lamp.Finish));
                        places.Add(new(across, beyond));
                        radii.Add(new(lamp.Radius, 0));
                    }
                }
            }
        var mesh = new Mesh("lamp glow")
        {
            Positions = positions.ToArray(), Normals = facings.ToArray(), Tangents = along.ToArray(),
            Uv0 = places.ToArray(), Uv1 = radii.ToArray(),
        };
        mesh.SetIndices(indices.ToArray());
        mesh.FitBounds();
        mesh.Bounds = new(mesh.Bounds.Center, mesh.Bounds.Extents + new Vector3(Reach));
        return mesh;
    }

    /// <summary>Whether the halves of a light bar meet at this point; the ribbon then has neither an end nor a corner there.</summary>
    private static bool IsInMiddle(Vector3 point) => MathF.Abs(point.X) < .03f;

    private static Vector3 Direction(Vector3[] points, int at) => points.Length == 1 || IsInMiddle(points[at])
        ? Vector3.UnitX * (points[^1].X < 0 ? -1 : 1)
        : Vector3.Normalize(points[Math.Min(at + 1, points.Length - 1)] - points[Math.Max(at - 1, 0)]);
}
