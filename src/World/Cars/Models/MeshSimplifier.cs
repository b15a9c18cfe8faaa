using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// Removes vertices that make no visible difference: each is collapsed into a neighbour, as long as the surface and its reflections
/// hardly change. Borders of pieces, panel gaps and edges between finishes stay closed.
/// </summary>
internal sealed class MeshSimplifier
{
    private const float PaintTurn = .9986f, ChromeTurn = .985f, TrimTurn = .8f; // cosines of 3°, 10° and 37°

    /// <summary>
    /// Shares of the allowed movement, one per pass. Flat areas come first; otherwise slight bends beside them would use up what is
    /// allowed.
    /// </summary>
    private static readonly double[] Passes = [.01, .1, .4, 1, 1];

    private readonly Detail _detail;
    private readonly ModelVertex[] _vertices;
    private readonly int[] _indices;
    private readonly int[] _points; // of each vertex: vertices at the same position are one point
    private readonly Quadric[] _errors;
    private readonly List<int>[] _triangles; // round each point
    private readonly bool[] _isFixed;
    private readonly List<(int From, int To)> _replacements = [];

    /// <summary>Triangles of panel gaps, which stay unchanged. They have no width until the shader gives them one.</summary>
    private readonly List<int> _gaps = [];

    private MeshSimplifier(ModelMesh mesh, Detail detail)
    {
        _detail = detail;
        _vertices = mesh.Vertices.ToArray();
        _points = new int[_vertices.Length];
        var places = new Dictionary<(int, int, int), int>(_vertices.Length);
        var equals = new Dictionary<(int, (int, int, int), (int, int, int), float), int>(_vertices.Length);
        var first = new int[_vertices.Length];
        for (var i = 0; i < _vertices.Length; i++)
        {
            ref readonly var vertex = ref _vertices[i];
            var place = Grid(vertex.Position, 1e5f);
            if (!places.TryGetValue(place, out _points[i])) places[place] = _points[i] = places.Count;
            var look = (_points[i], Grid(vertex.Normal + vertex.Across * 4, 300), Grid(new(vertex.Uv, 0), 1e5f), vertex.Finish);
            if (!equals.TryGetValue(look, out first[i])) equals[look] = first[i] = i;
        }
        _indices = WithoutDegenerate(mesh.Indices, first);
        _errors = new Quadric[places.Count];
        _isFixed = new bool[places.Count];
        _triangles = new List<int>[places.Count];
        for (var i = 0; i < _triangles.Length; i++) _triangles[i] = new(8);
        FindTriangles();
        FixBorders();
    }

    public static ModelMesh Simplify(ModelMesh mesh, Detail detail)
    {
        if (mesh.IsEmpty || detail == Detail.Full) return mesh;
        var reducer = new MeshSimplifier(mesh, detail);
        foreach (var share in Passes) reducer.RunPass(share * share);
        return reducer.Finish();
    }

    /// <summary>
    /// Removes triangles with two corners at the same position, which are invisible and would prevent collapses, and sets panel gaps
    /// aside.
    /// </summary>
    private int[] WithoutDegenerate(ReadOnlySpan<int> indices, int[] first)
    {
        var left = new List<int>(indices.Length);
        for (var i = 0; i < indices.Length; i += 3)
        {
            int a = indices[i], b = indices[i + 1], c = indices[i + 2];
            if (_vertices[a].Across != default || _vertices[b].Across != default || _vertices[c].Across != default) _gaps.AddRange([a, b, c]);
            else if (_points[a] != _points[b] && _points[b] != _points[c] && _points[c] != _points[a]) left.AddRange([first[a], first[b], first[c]]);
        }
        return [.. left];
    }

    private void FindTriangles()
    {
        for (var i = 0; i < _indices.Length; i += 3)
        {
            var (a, b, c) = (Place(i), Place(i + 1), Place(i + 2));
            var plane = new Quadric(Vector3.Cross(b - a, c - a), a);
            for (var k = 0; k < 3; k++)
            {
                var point = _points[_indices[i + k]];
                _triangles[point].Add(i);
                _errors[point] += plane;
            }
        }
    }

    /// <summary>Fixes the points at the borders of pieces: a border is an edge that does not have exactly two triangles.</summary>
    private void FixBorders()
    {
        var edges = new Dictionary<(int, int), int>(_indices.Length);
        for (var i = 0; i < _indices.Length; i++)
        {
            int a = _points[_indices[i]], b = _points[_indices[i % 3 == 2 ? i - 2 : i + 1]];
            var edge = a < b ? (a, b) : (b, a);
            edges[edge] = edges.GetValueOrDefault(edge) + 1;
        }
        foreach (var ((a, b), count) in edges)
            if (count != 2) _isFixed[a] = _isFixed[b] = true;
    }

    private void RunPass(double share)
    {
        for (var point = 0; point < _triangles.Length; point++)
        {
            if (_isFixed[point] || _triangles[point].Count == 0) continue;
            var (best, least) = (-1, double.MaxValue);
            foreach (var triangle in _triangles[point])
                for (var k = 0; k < 3; k++)
                {
                    var vertex = _indices[triangle + k];
                    if (_points[vertex] == point) continue;
                    var error = (_errors[point] + _errors[_points[vertex]]).At(_vertices[vertex].Position);
                    if (error < least && error <= Allowed(point) * share && CanCollapse(point, _points[vertex])) (best, least) = (_points[vertex], error);
                }
            if (best >= 0) Collapse(point, best);
        }
    }

    private double Allowed(int point)
    {
        var most = IsPaint(_vertices[_indices[Corner(_triangles[point][0], point)]]) ? _detail.PaintMoves : _detail.TrimMoves;
        return 3 * most * most; // each triangle's plane is counted at its three corners
    }

    /// <summary>Whether a point can be collapsed into a neighbour. Also lists which vertex replaces each of those at the point.</summary>
    private bool CanCollapse(int point, int target)
    {
        _replacements.Clear();
        foreach (var triangle in _triangles[point])
        {
            var end = Corner(triangle, target);
            if (end < 0) continue;
            var pair = (From: _indices[Corner(triangle, point)], To: _indices[end]);
            if (!_replacements.Contains(pair)) _replacements.Add(pair);
        }
        foreach (var (from, to) in _replacements)
            if (Vector3.Dot(_vertices[from].Normal, _vertices[to].Normal) < Turn(_vertices[from])) return false;

        foreach (var triangle in _triangles[point])
        {
            if (Corner(triangle, target) >= 0) continue;
            var corner = Corner(triangle, point);
            var replaced = Replacement(_indices[corner]);
            if (replaced < 0) return false;
            int b = triangle + (corner - triangle + 1) % 3, c = triangle + (corner - triangle + 2) % 3;
            Vector3 before = Vector3.Cross(Place(b) - Place(corner), Place(c) - Place(corner));
            Vector3 after = Vector3.Cross(Place(b) - _vertices[replaced].Position, Place(c) - _vertices[replaced].Position);
            if (Vector3.Dot(before, after) <= Turn(_vertices[replaced]) * before.Length() * after.Length()) return false;
        }
        return true;
    }

    private void Collapse(int point, int target)
    {
        CanCollapse(point, target);
        foreach (var triangle in _triangles[point])
        {
            if (Corner(triangle, target) >= 0)
            {
                for (var k = 0; k < 3; k++)
                    if (_points[_indices[triangle + k]] is var other && other != point) _triangles[other].Remove(triangle);
                _indices[triangle] = -1;
                continue;
            }
            var corner = Corner(triangle, point);
            _indices[corner] = Replacement(_indices[corner]);
            _triangles[target].Add(triangle);
        }
        _errors[target] += _errors[point];
        _triangles[point].Clear();
    }

    private int Replacement(int vertex)
    {
        foreach (var (from, to) in _replacements)
            if (from == vertex) return to;
        return -1;
    }

    private ModelMesh Finish()
    {
        var mesh = new ModelMesh();
        var places = new int[_vertices.Length];
        for (var i = 0; i < _indices.Length; i += 3)
            if (_indices[i] >= 0) mesh.AddTriangle(Vertex(_indices[i]), Vertex(_indices[i + 1]), Vertex(_indices[i + 2]));
        for (var i = 0; i < _gaps.Count; i += 3) mesh.AddTriangle(Vertex(_gaps[i]), Vertex(_gaps[i + 1]), Vertex(_gaps[i + 2]));
        return mesh;

        int Vertex(int old)
        {
            if (places[old] == 0) places[old] = mesh.Add(_vertices[old]) + 1;
            return places[old] - 1;
        }
    }

    private static (int, int, int) Grid(Vector3 value, float steps) =>
        ((int)MathF.Round(value.X * steps), (int)MathF.Round(value.Y * steps), (int)MathF.Round(value.Z * steps));

    private Vector3 Place(int corner) => _vertices[_indices[corner]].Position;

    /// <summary>Returns the index of the triangle's corner at a point, or -1 if it has none there.</summary>
    private int Corner(int triangle, int point)
    {
        for (var i = triangle; i < triangle + 3; i++)
            if (_points[_indices[i]] == point) return i;
        return -1;
    }

    private static bool IsPaint(in ModelVertex vertex) =>
        (Finish)vertex.Finish is Models.Finish.Paint or Models.Finish.Gap or Models.Finish.Glass or Models.Finish.ClearGlass or Models.Finish.RedGlass;

    private static float Turn(in ModelVertex vertex) =>
        IsPaint(vertex) ? PaintTurn : (Finish)vertex.Finish == Models.Finish.Chrome ? ChromeTurn : TrimTurn;

    /// <summary>The sum of squared distances from planes.</summary>
    private readonly record struct Quadric(double Xx, double Xy, double Xz, double Yy, double Yz, double Zz, double X, double Y, double Z, double One)
    {
        public Quadric(Vector3 normal, Vector3 point) : this(0, 0, 0, 0, 0, 0, 0, 0, 0, 0)
        {
            var length = normal.Length();
            if (length < 1e-12f) return;
            double x = normal.X / length, y = normal.Y / length, z = normal.Z / length;
            var d = -(x * point.X + y * point.Y + z * point.Z);
            (Xx, Xy, Xz, Yy, Yz, Zz) = (x * x, x * y, x * z, y * y, y * z, z * z);
            (X, Y, Z, One) = (x * d, y * d, z * d, d * d);
        }

        public double At(Vector3 p) =>
            Xx * p.X * p.X + Yy * p.Y * p.Y + Zz * p.Z * p.Z + One +
            2 * (Xy * p.X * p.Y + Xz * p.X * p.Z + Yz * p.Y * p.Z + X * p.X + Y * p.Y + Z * p.Z);

        public static Quadric operator +(in Quadric a, in Quadric b) => new(
            a.Xx + b.Xx, a.Xy + b.Xy, a.Xz + b.Xz, a.Yy + b.Yy, a.Yz + b.Yz, a.Zz + b.Zz, a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.One + b.One);
    }
}
