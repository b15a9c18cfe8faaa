using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>The skin while edges are added to it. Every point keeps the distances that the form returned for it.</summary>
internal sealed class SculptedMesh(BodyForm form)
{
    /// <summary>Points within this many metres of a line count as lying on it.</summary>
    private const double OnLine = 1e-4;

    private readonly List<Point> _points = [];
    private List<Face> _faces = [], _next = [];
    private double[] _values = [];
    private readonly Dictionary<long, int> _splits = [];

    private struct Point
    {
        public Vector3 Position;
        public Vector3 Normal;

        /// <summary>The normal of the cabin's side, where cabin and body meet in a sharp line.</summary>
        public Vector3 CabinNormal;
        public bool IsSeam;
        public float Round;
        public BodyForm.Terms Terms;
    }

    private readonly record struct Face(int A, int B, int C, Chart Chart);

    /// <summary>Signed distance from a line that the mesh needs an edge along; NaN where the line does not apply.</summary>
    public delegate double Line(Vector3 p, in BodyForm.Terms t);

    public float Length { get; set; }

    public Vector3 Normal(int point) => _points[point].Normal;

    public int Add(Vector3 position, float round)
    {
        var point = new Point { Position = position, Round = round };
        form.At(position.X, position.Y, position.Z, out point.Terms);
        point.Normal = Vector3.Normalize(form.Gradient(position, BodyForm.Whole));
        if (position.X == 0) point.Normal = Vector3.Normalize(point.Normal with { X = 0 });
        _points.Add(point);
        return _points.Count - 1;
    }

    public void AddFace(int a, int b, int c, Chart chart) => _faces.Add(new(a, b, c, chart));

    /// <param name="line">Where the edge must run.</param>
    /// <param name="isSeam">Whether this is the line between cabin and body: where it is sharp, both sides get their own normals.</param>
    public void SplitAlong(Line line, bool isSeam = false)
    {
        if (_values.Length < _points.Count) _values = new double[_points.Count * 2];
        var any = false;
        for (var i = 0; i < _points.Count; i++)
        {
            var point = _points[i];
            var value = line(point.Position, point.Terms);
            _values[i] = Math.Abs(value) < OnLine ? 0 : value;
            any |= !double.IsNaN(value);
        }
        if (!any) return;

        _splits.Clear();
        var faces = _next;
        faces.Clear();
        foreach (var face in _faces)
        {
            int a = face.A, b = face.B, c = face.C;
            int ab = Split(a, b, line, isSeam), bc = Split(b, c, line, isSeam), ca = Split(c, a, line, isSeam);
            // Rotated so that the only unsplit edge, or the only split one, always has the same position.
            if (ab < 0 && bc >= 0) (a, b, c, ab, bc, ca) = (b, c, a, bc, ca, ab);
            else if (ab < 0 && ca >= 0) (a, b, c, ab, bc, ca) = (c, a, b, ca, ab, bc);
            if (ab < 0)
            {
                faces.Add(face);
                continue;
            }
            if (bc < 0 && ca < 0)
            {
                faces.Add(face with { A = a, B = ab, C = c });
                faces.Add(face with { A = ab, B = b, C = c });
                continue;
            }
            if (bc < 0) (a, b, c, ab, bc) = (c, a, b, ca, ab);
            // The corner b is cut off; what remains is a four-sided piece.
            faces.Add(face with { A = ab, B = b, C = bc });
            if (Math.Min(Fit(a, ab, bc), Fit(a, bc, c)) > Math.Min(Fit(a, ab, c), Fit(ab, bc, c)))
            {
                faces.Add(face with { A = a, B = ab, C = bc });
                faces.Add(face with { A = a, B = bc, C = c });
            }
            else
            {
                faces.Add(face with { A = a, B = ab, C = c });
                faces.Add(face with { A = ab, B = bc, C = c });
            }
        }
        (_faces, _next) = (faces, _faces);
    }

    /// <summary>
    /// Repairs faces that point inwards, as can happen in the tight bend at the foot of a pillar. Such a face and one of its neighbours
    /// form a four-sided piece, whose diagonal is flipped.
    /// </summary>
    private void FlipFoldedEdges()
    {
        for (var i = 0; i < _faces.Count; i++)
        {
            var face = _faces[i];
            var fit = Fit(face.A, face.B, face.C);
            if (fit is > .3f or 0) continue;
            for (var turn = 0; turn < 3; turn++)
            {
                var (a, b, c) = turn switch
                {
                    0 => (face.A, face.B, face.C),
                    1 => (face.B, face.C, face.A),
                    _ => (face.C, face.A, face.B),
                };
                var other = _faces.FindIndex(f => (f.A == b && f.B == a) || (f.B == b && f.C == a) || (f.C == b && f.A == a));
                if (other < 0) continue;
                var neighbour = _faces[other];
                var d = neighbour.A + neighbour.B + neighbour.C - a - b;
                if (Math.Min(Fit(a, d, c), Fit(d, b, c)) <= Math.Max(fit, 0)) continue;
                _faces[i] = face with { A = a, B = d, C = c };
                _faces[other] = neighbour with { A = d, B = b, C = c };
                break;
            }
        }
    }

    /// <summary>Returns the finished skin. Points on sharp lines are duplicated, one for each side.</summary>
    public Skin Finish()
    {
        FlipFoldedEdges();
        var skin = new Skin { Length = Length };
        foreach (var point in _points)
            skin.Add(new SkinPoint { Position = point.Position, Normal = point.Normal, Round = point.Round });

        var twins = new Dictionary<int, int>();
        foreach (var face in _faces)
        {
            var isCabin = CabinShare(face.A) + CabinShare(face.B) + CabinShare(face.C) > 0;
            skin.Faces.Add(new SkinFace
            {
                A = Side(face.A, isCabin), B = Side(face.B, isCabin), C = Side(face.C, isCabin),
                Chart = face.Chart, IsCabin = isCabin,
            });
        }
        return skin;

        double CabinShare(int i) => _points[i].IsSeam ? 0 : -_points[i].Terms.Foot;

        int Side(int i, bool isCabin)
        {
            var point = _points[i];
            if (!isCabin || !point.IsSeam || point.CabinNormal == default) return i;
            if (twins.TryGetValue(i, out var twin)) return twin;
            twin = skin.Add(new SkinPoint { Position = point.Position, Normal = point.CabinNormal, Round = point.Round });
            return twins[i] = twin;
        }
    }

    /// <summary>Returns how well a face matches the normals of the skin: 1 if it is flat, below 0 if it points inwards.</summary>
    private float Fit(int a, int b, int c)
    {
        Point pa = _points[a], pb = _points[b], pc = _points[c];
        var normal = Vector3.Cross(pb.Position - pa.Position, pc.Position - pa.Position);
        var length = normal.Length() * (pa.Normal + pb.Normal + pc.Normal).Length();
        return length < 1e-12f ? 0 : Vector3.Dot(normal, pa.Normal + pb.Normal + pc.Normal) / length;
    }

    private int Split(int a, int b, Line line, bool isSeam)
    {
        double va = _values[a], vb = _values[b];
        if (!(va * vb < 0)) return -1;
        // Computed per edge instead of per triangle, because both neighbours must get the same point.
        if (a > b) (a, b, va, vb) = (b, a, vb, va);
        var key = (long)a << 32 | (uint)b;
        if (_splits.TryGetValue(key, out var found)) return found;

        Point from = _points[a], to = _points[b];
        var point = new Point { IsSeam = from.IsSeam && to.IsSeam && IsOnSeam((from.Position + to.Position) / 2) };
        double low = 0, high = 1;
        var share = va / (va - vb);
        for (var i = 0; i < 4; i++)
        {
            point.Position = MoveOntoSkin(Vector3.Lerp(from.Position, to.Position, (float)share), point.IsSeam);
            form.At(point.Position.X, point.Position.Y, point.Position.Z, out point.Terms);
            var value = line(point.Position, point.Terms);
            if (!(Math.Abs(value) > 5e-5)) break;
            if (value * va > 0) (low, va) = (share, value);
            else (high, vb) = (share, value);
            share = low + (high - low) * va / (va - vb);
        }
        var onCentre = from.Position.X == 0 && to.Position.X == 0;
        point.IsSeam |= isSeam;
        if (point.IsSeam && form.StepOntoSeam(ref point.Position))
        {
            form.StepOntoSeam(ref point.Position);
            if (onCentre) point.Position.X = 0;
            point.Normal = Normal(point.Position, BodyForm.BodyOnly, onCentre);
            point.CabinNormal = Normal(point.Position, BodyForm.CabinOnly, onCentre);
        }
        else
        {
            if (onCentre) point.Position.X = 0;
            point.Normal = Normal(point.Position, BodyForm.Whole, onCentre);
        }
        point.Round = from.Round + (to.Round - from.Round) * (float)share;
        _points.Add(point);
        return _splits[key] = _points.Count - 1;
    }

    private Vector3 Normal(Vector3 position, BodyForm.Part part, bool onCentre)
    {
        var gradient = form.Gradient(position, part);
        if (onCentre) gradient.X = 0;
        return Vector3.Normalize(gradient);
    }

    /// <summary>
    /// Whether the middle of an edge between two points of the seam lies on the seam; the edge may also cut across the bend at the foot
    /// of a pillar.
    /// </summary>
    private bool IsOnSeam(Vector3 p)
    {
        p = MoveOntoSkin(p, false);
        form.At(p.X, p.Y, p.Z, out var terms);
        return !terms.IsCrisp || Math.Abs(terms.Foot) < .004;
    }

    private Vector3 MoveOntoSkin(Vector3 p, bool onSeam)
    {
        if (onSeam && form.StepOntoSeam(ref p) && form.StepOntoSeam(ref p)) return p;
        return form.Project(form.Project(p, BodyForm.Whole), BodyForm.Whole);
    }
}
