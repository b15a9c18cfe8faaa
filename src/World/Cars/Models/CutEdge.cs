using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>Adds what runs along the edge of a cut: the dark line of a gap, a frame, or the walls of a recess.</summary>
internal sealed class CutEdge
{
    /// <summary>Metres by which the lines of gaps lie above the skin.</summary>
    private const float Lift = .0009f;

    private readonly BodyBuilder _body;
    private readonly Patch _patch;
    private readonly Dictionary<int, Vector3> _inward = [];

    public CutEdge(BodyBuilder body, Patch patch)
    {
        _body = body;
        _patch = patch;
        foreach (var (a, b, _) in patch.Border)
        {
            SkinPoint from = body.Skin.Points[a], to = body.Skin.Points[b];
            var edge = to.Position - from.Position;
            if (edge.LengthSquared() < 1e-12f) continue;
            var side = Vector3.Normalize(Vector3.Cross(from.Normal + to.Normal, edge)) * MathF.Min(edge.Length(), .01f);
            _inward[a] = _inward.GetValueOrDefault(a) + side;
            _inward[b] = _inward.GetValueOrDefault(b) + side;
        }
        foreach (var (index, side) in _inward) _inward[index] = Vector3.Normalize(side);
    }

    /// <summary>Adds the dark line between two panels.</summary>
    public void AddGap(BodyPart part)
    {
        var mesh = _body.Half(part, Finish.Gap);
        var known = new Dictionary<int, int>();
        foreach (var (a, b, chart) in _patch.Border)
        {
            if (!_inward.ContainsKey(a) || !_inward.ContainsKey(b)) continue;
            int from = Pair(a, chart), to = Pair(b, chart);
            mesh.AddTriangle(from, to, to + 1);
            mesh.AddTriangle(from, to + 1, from + 1);
        }

        int Pair(int index, Chart chart)
        {
            if (known.TryGetValue(index, out var first)) return first;
            var point = _body.Skin.Points[index];
            var vertex = new ModelVertex
            {
                Position = point.Position + point.Normal * Lift,
                Normal = point.Normal,
                Uv = _body.Map.Place(chart, point.Position),
                Finish = (float)Finish.Gap,
                Across = -_inward[index],
            };
            first = mesh.Add(vertex);
            mesh.Add(vertex with { Across = _inward[index] });
            return known[index] = first;
        }
    }

    /// <summary>Adds a raised strip with three faces, half of it inside the edge.</summary>
    public void AddFrame(BodyPart part, Finish finish, float width, float height)
    {
        ReadOnlySpan<(float Across, float Up)> profile =
            [(-.5f * width, 0), (-.28f * width, height), (.28f * width, height), (.5f * width, -height)];
        var mesh = _body.Half(part, finish);
        foreach (var (a, b, _) in _patch.Border)
        {
            if (!_inward.ContainsKey(a) || !_inward.ContainsKey(b)) continue;
            SkinPoint from = _body.Skin.Points[a], to = _body.Skin.Points[b];
            for (var i = 1; i < profile.Length; i++)
            {
                var (low, high) = (profile[i - 1], profile[i]);
                Vector3 a0 = Place(from, a, low), b0 = Place(to, b, low), a1 = Place(from, a, high), b1 = Place(to, b, high);
                // Rounded over: each long edge shares the normals of both faces.
                var lean = new Vector2(-(high.Up - low.Up), high.Across - low.Across);
                lean /= lean.Length();
                Vector3 na = Vector3.Normalize(_inward[a] * lean.X + from.Normal * lean.Y);
                Vector3 nb = Vector3.Normalize(_inward[b] * lean.X + to.Normal * lean.Y);
                int first = mesh.Add(a0, na, finish), second = mesh.Add(b0, nb, finish);
                int third = mesh.Add(a1, na, finish), fourth = mesh.Add(b1, nb, finish);
                mesh.AddTriangle(first, second, fourth);
                mesh.AddTriangle(first, fourth, third);
            }
        }

        Vector3 Place(in SkinPoint point, int index, (float Across, float Up) p) =>
            point.Position + _inward[index] * p.Across + point.Normal * p.Up;
    }

    /// <summary>Adds walls from the edge to the surface that <paramref name="place"/> moves the piece to.</summary>
    public void AddWalls(BodyPart part, Finish finish, Func<SkinPoint, Vector3> place)
    {
        var mesh = _body.Half(part, finish);
        foreach (var (a, b, chart) in _patch.Border)
        {
            if (!_inward.ContainsKey(a) || !_inward.ContainsKey(b)) continue;
            SkinPoint from = _body.Skin.Points[a], to = _body.Skin.Points[b];
            Vector2 ua = _body.Map.Place(chart, from.Position), ub = _body.Map.Place(chart, to.Position);
            int first = mesh.Add(from.Position, _inward[a], finish, ua), second = mesh.Add(to.Position, _inward[b], finish, ub);
            int third = mesh.Add(place(from), _inward[a], finish, ua), fourth = mesh.Add(place(to), _inward[b], finish, ub);
            mesh.AddTriangle(first, second, third);
            mesh.AddTriangle(second, fourth, third);
        }
    }
}
