using System.Numerics;
using System.Runtime.InteropServices;

namespace QVX.Presentation.Models;

/// <summary>A piece cut out of the skin, and the edges that it shared with the rest. <see cref="At"/> works only until the next cut.</summary>
internal sealed class Patch(Skin skin, IReadOnlyList<Vector2> flat)
{
    public Skin Skin => skin;
    public List<SkinFace> Faces { get; } = [];

    /// <summary>Edges in the winding order of the piece's own faces, so that the piece always lies on the same side.</summary>
    public List<(int A, int B, Chart Chart)> Border { get; } = [];

    public bool IsEmpty => Faces.Count == 0;

    /// <summary>Returns the point of the skin at a point of the view, or the nearest one of the patch if it lies outside.</summary>
    public SkinPoint At(Vector2 place)
    {
        var nearest = Faces[0].A;
        var best = float.MaxValue;
        foreach (var face in Faces)
        {
            Vector2 a = flat[face.A], b = flat[face.B], c = flat[face.C];
            var area = Cross(b - a, c - a);
            if (area == 0) continue;
            var u = Cross(place - a, c - a) / area;
            var v = Cross(b - a, place - a) / area;
            if (u >= -1e-4f && v >= -1e-4f && u + v <= 1.0001f)
                return Blend(skin.Points[face.A], skin.Points[face.B], skin.Points[face.C], u, v);
            var distance = Vector2.DistanceSquared(place, (a + b + c) / 3);
            if (distance < best) (best, nearest) = (distance, Closest(face, place));
        }
        return skin.Points[nearest];
    }

    private int Closest(in SkinFace face, Vector2 place)
    {
        var index = face.A;
        if (Vector2.DistanceSquared(flat[face.B], place) < Vector2.DistanceSquared(flat[index], place)) index = face.B;
        if (Vector2.DistanceSquared(flat[face.C], place) < Vector2.DistanceSquared(flat[index], place)) index = face.C;
        return index;
    }

    private static SkinPoint Blend(in SkinPoint a, in SkinPoint b, in SkinPoint c, float u, float v) => new()
    {
        Position = a.Position + (b.Position - a.Position) * u + (c.Position - a.Position) * v,
        Normal = Vector3.Normalize(a.Normal + (b.Normal - a.Normal) * u + (c.Normal - a.Normal) * v),
        Round = a.Round + (b.Round - a.Round) * u + (c.Round - a.Round) * v,
    };

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}

/// <summary>
/// Cuts outlines out of the skin. Every face that an outline crosses is split along the outline's sides. This leaves slivers, which do no
/// harm, because normals are interpolated.
/// </summary>
internal sealed class SkinCutter(Skin skin, SkinView view)
{
    private const float OnLine = 2e-6f;

    private readonly List<Vector2> _flat = [];
    private List<SkinFace> _rest = [];
    private readonly Dictionary<(int, int, int), int> _crossings = [];
    private readonly List<int[]> _pieces = [];
    private readonly List<int[]> _next = [];

    /// <summary>Removes the area inside the outline from the skin and returns it.</summary>
    public Patch Cut(View from, Outline outline, Predicate<SkinFace>? takes = null)
    {
        _flat.Clear();
        foreach (ref readonly var point in CollectionsMarshal.AsSpan(skin.Points)) _flat.Add(view.Flatten(from, point));
        _crossings.Clear();

        var patch = new Patch(skin, _flat);
        var rest = _rest;
        rest.Clear();
        foreach (ref readonly var face in CollectionsMarshal.AsSpan(skin.Faces))
        {
            if (!Touches(face, outline) || takes?.Invoke(face) == false || !view.Shows(from, face)) rest.Add(face);
            else Cut(face, outline, patch, rest);
        }
        _rest = skin.Replace(rest);
        return patch;
    }

    private bool Touches(in SkinFace face, Outline outline)
    {
        Vector2 a = _flat[face.A], b = _flat[face.B], c = _flat[face.C];
        Vector2 min = Vector2.Min(Vector2.Min(a, b), c), max = Vector2.Max(Vector2.Max(a, b), c);
        return max.X > outline.Min.X && min.X < outline.Max.X && max.Y > outline.Min.Y && min.Y < outline.Max.Y;
    }

    private void Cut(in SkinFace face, Outline outline, Patch patch, List<SkinFace> rest)
    {
        _pieces.Clear();
        _pieces.Add([face.A, face.B, face.C]);
        var corners = outline.Points;
        for (var side = 0; side < corners.Length; side++)
        {
            Vector2 from = corners[side], to = corners[(side + 1) % corners.Length];
            var used = false;
            _next.Clear();
            foreach (var piece in _pieces)
            {
                if (Crosses(piece, from, to))
                {
                    Halve(piece, from, to, side);
                    used = true;
                }
                else _next.Add(piece);
            }
            if (!used) continue;
            _pieces.Clear();
            _pieces.AddRange(_next);
        }

        foreach (var piece in _pieces)
        {
            var middle = Vector2.Zero;
            foreach (var i in piece) middle += _flat[i];
            var inside = outline.Contains(middle / piece.Length);
            var target = inside ? patch.Faces : rest;
            for (var i = 2; i < piece.Length; i++)
                target.Add(face with { A = piece[0], B = piece[i - 1], C = piece[i] });
            if (inside) AddBorder(piece, face.Chart, outline, patch);
        }
    }

    /// <summary>Whether a side of the outline runs through the inside of a convex piece.</summary>
    private bool Crosses(int[] piece, Vector2 from, Vector2 to)
    {
        var direction = to - from;
        float enter = 0, leave = 1;
        var turn = MathF.Sign(Turn(piece));
        if (turn == 0) return false;
        for (var i = 0; i < piece.Length; i++)
        {
            Vector2 a = _flat[piece[i]], edge = _flat[piece[(i + 1) % piece.Length]] - a;
            var length = edge.Length();
            if (length < 1e-9f) continue;
            // Positive inside; a side that only grazes an edge does not count.
            var start = turn * Cross(edge, from - a) / length - OnLine;
            var change = turn * Cross(edge, direction) / length;
            if (MathF.Abs(change) < 1e-12f)
            {
                if (start <= 0) return false;
                continue;
            }
            var t = -start / change;
            if (change > 0) enter = MathF.Max(enter, t);
            else leave = MathF.Min(leave, t);
            if (enter >= leave) return false;
        }
        return true;
    }

    private float Turn(int[] piece)
    {
        var area = 0f;
        for (var i = 2; i < piece.Length; i++)
            area += Cross(_flat[piece[i - 1]] - _flat[piece[0]], _flat[piece[i]] - _flat[piece[0]]);
        return area;
    }

    private void Halve(int[] piece, Vector2 from, Vector2 to, int side)
    {
        var direction = Vector2.Normalize(to - from);
        List<int> left = [], right = [];
        for (var i = 0; i < piece.Length; i++)
        {
            int a = piece[i], b = piece[(i + 1) % piece.Length];
            float da = Cross(direction, _flat[a] - from), db = Cross(direction, _flat[b] - from);
            if (da > -OnLine) left.Add(a);
            if (da < OnLine) right.Add(a);
            if (MathF.Abs(da) < OnLine || MathF.Abs(db) < OnLine || da > 0 == db > 0) continue;
            var crossing = Crossing(a, b, side, da, db);
            left.Add(crossing);
            right.Add(crossing);
        }
        if (left.Count > 2) _next.Add([.. left]);
        if (right.Count > 2) _next.Add([.. right]);
    }

    private int Crossing(int a, int b, int side, float da, float db)
    {
        if (a > b) (a, b, da, db) = (b, a, db, da);
        if (_crossings.TryGetValue((a, b, side), out var found)) return found;
        var share = da / (da - db);
        SkinPoint from = skin.Points[a], to = skin.Points[b];
        _flat.Add(Vector2.Lerp(_flat[a], _flat[b], share));
        return _crossings[(a, b, side)] = skin.Add(new SkinPoint
        {
            Position = Vector3.Lerp(from.Position, to.Position, share),
            Normal = Vector3.Normalize(Vector3.Lerp(from.Normal, to.Normal, share)),
            Round = from.Round + (to.Round - from.Round) * share,
        });
    }

    /// <summary>
    /// Adds the edges of a piece that lie on the outline to the border. Checks all sides, because those that cut nothing here may run
    /// along the edge of an earlier cut.
    /// </summary>
    private void AddBorder(int[] piece, Chart chart, Outline outline, Patch patch)
    {
        for (var side = 0; side < outline.Points.Length; side++)
        {
            Vector2 from = outline.Points[side], direction = outline.Points[(side + 1) % outline.Points.Length] - from;
            var length = direction.Length();
            direction /= length;
            for (var i = 0; i < piece.Length; i++)
            {
                int a = piece[i], b = piece[(i + 1) % piece.Length];
                Vector2 pa = _flat[a] - from, pb = _flat[b] - from;
                if (MathF.Abs(Cross(direction, pa)) > 3 * OnLine || MathF.Abs(Cross(direction, pb)) > 3 * OnLine) continue;
                var along = Vector2.Dot(direction, pa + pb) / 2;
                if (along > 0 && along < length) patch.Border.Add((a, b, chart));
            }
        }
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
