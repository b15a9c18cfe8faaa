using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// A car's body as one smooth solid, given by an approximate signed distance function, which is negative inside. The lower body and the
/// cabin are separate solids that are blended into each other; everything else about the car is cut out of this skin. Normals always come
/// from this function, never from triangles, so that reflections run as on a real car.
/// </summary>
internal sealed class BodyForm
{
    private readonly Blueprint _car;
    private readonly DesignCurve _hood, _shoulder, _roof, _sill, _plan, _cabin, _nose, _tail, _edge, _blend;
    private readonly DesignCurve[] _sections;
    private readonly double[] _sectionPlaces;
    private readonly DesignCurve.Lengths _roofLengths;
    private readonly Crease[] _creases;
    private readonly Bump[] _sideBumps, _topBumps;
    private readonly double _noseWidth, _tailWidth;

    public BodyForm(Blueprint car)
    {
        _car = car;
        _hood = new(car.Hood);
        _shoulder = new(car.Shoulder);
        _roof = new(car.Roof);
        _sill = new(car.Sill);
        _plan = new(car.Plan);
        _cabin = new(car.Cabin);
        _nose = new(car.Nose);
        _tail = new(car.Tail);
        _edge = new(car.Edge);
        _blend = new(car.Blend);
        _roofLengths = _roof.MeasureLength();
        var sections = car.Sections.OrderBy(s => s.Z).ToArray();
        _sections = [.. sections.Select(s => new DesignCurve(s.Pts))];
        _sectionPlaces = [.. sections.Select(s => (double)s.Z)];
        _creases = [.. car.Creases.Values.Select(c => new Crease(c))];
        _sideBumps = [.. car.Bumps.Values.Where(b => b.View == View.Side).Select(b => new Bump(b))];
        _topBumps = [.. car.Bumps.Values.Where(b => b.View != View.Side).Select(b => new Bump(b))];
        _noseWidth = _plan[car.FrontAxle + .5];
        _tailWidth = _plan[car.RearAxle - .45];
        Front = new(car.FrontAxle, car.Wheels.FrontTyre.Radius, car.Arches.GapF, car.Arches.FlareF, car.Arches.Width);
        Rear = new(car.RearAxle, car.Wheels.RearTyre.Radius, car.Arches.GapR, car.Arches.FlareR, car.Arches.Width);
        NoseEnd = Enumerable.Range(0, 64).Max(i => _nose[_nose.From + i * (_nose.To - _nose.From) / 63]);
        TailEnd = Enumerable.Range(0, 64).Min(i => _tail[_tail.From + i * (_tail.To - _tail.From) / 63]);
    }

    public WheelArch Front { get; }
    public WheelArch Rear { get; }
    public double NoseEnd { get; }
    public double TailEnd { get; }
    public IReadOnlyList<Crease> Creases => _creases;
    public IReadOnlyList<Bump> SideBumps => _sideBumps;

    /// <summary>Approximate signed distances of a point from the faces of both solids, and from the combined skin.</summary>
    public struct Terms
    {
        public double Flank, End, Top, Body;
        public double Roof, Side, Cabin;

        /// <summary>Roundings: of the shoulder, of the cabin's edges, and between cabin and body (0 = a crisp line).</summary>
        public double Edge, Rail, Blend;
        public double Value;

        /// <summary>Below zero on the cabin's side of the line where it meets the body.</summary>
        public double Foot;

        /// <summary>Whether the cabin meets the body in a sharp line here.</summary>
        public bool IsCrisp;
    }

    /// <summary>Where a point lies across the top, as a share of the half width.</summary>
    public double Across(double x, double z) => x / _plan[z];

    /// <summary>Between these shares the top rises or falls from the hood's line to the shoulder's.</summary>
    public (double From, double To) Crest => (_car.Crest0, _car.Crest1);

    public double Hood(double z) => _hood[z];
    public double Shoulder(double z) => _shoulder[z];
    public double Sill(double z) => _sill[z];

    /// <summary>Returns the position on the roof's line that a point belongs to. Both screens are curved when seen from above.</summary>
    public double RoofPlace(double x, double z)
    {
        var w = Smooth.Step(-1, .2, z);
        return z + x * x * (_car.Greenhouse.WrapF * w - _car.Greenhouse.WrapR * (1 - w));
    }

    /// <summary>Returns the length along the roof's line, which increases towards the front.</summary>
    public double RoofLength(double roofPlace) => _roofLengths.At(roofPlace);

    public double RoofHeight(double roofPlace, double x) => _roof[roofPlace] - _car.Greenhouse.Crown * x * x;

    /// <summary>Half width of the cabin.</summary>
    public double CabinWidth(double y, double z)
    {
        var green = _car.Greenhouse;
        var d = y - _shoulder[z] + .10;
        var h = (d + Math.Sqrt(d * d + .0025)) / 2 - .10;
        var lean = Smooth.Mix(green.TumbleR, green.TumbleF, Smooth.Step(-1, .6, z));
        return _cabin[z] - lean * h - (h > 0 ? green.Bow * h * h : 0);
    }

    /// <summary>Half width of the lower body.</summary>
    public double BodyWidth(double y, double z) =>
        BodyWidth(y, z, _plan[z], _sill[z], _shoulder[z]);

    private double BodyWidth(double y, double z, double plan, double sill, double shoulder)
    {
        var width = plan + Section((y - sill) / Math.Max(shoulder - sill, .1), z);
        foreach (var crease in _creases) width += crease.At(y, z);
        foreach (var bump in _sideBumps) width += bump.At(z, y);
        return width + Front.Flare(y, z) + Rear.Flare(y, z);
    }

    private double Section(double t, double z)
    {
        var i = 0;
        while (i < _sections.Length - 2 && z > _sectionPlaces[i + 1]) i++;
        var share = Smooth.Step(_sectionPlaces[i], _sectionPlaces[i + 1], z);
        if (share <= 0) return _sections[i][t];
        return share >= 1 ? _sections[i + 1][t] : Smooth.Mix(_sections[i][t], _sections[i + 1][t], share);
    }

    public double ValueAt(double x, double y, double z)
    {
        At(x, y, z, out var terms);
        return terms.Value;
    }

    public void At(double x, double y, double z, out Terms t)
    {
        double plan = _plan[z], sill = _sill[z], shoulder = _shoulder[z];
        double hood = _hood.At(z, out var hoodSlope);
        t.Edge = Math.Max(_edge[z], .005);

        t.Flank = x - BodyWidth(y, z, plan, sill, shoulder);

        var corners = _car.Corners;
        double cornerK;
        if (z > 0)
        {
            var end = _nose.At(y, out var slope);
            var u = x / _noseWidth;
            u *= u;
            t.End = (z - (end - corners.NoseA * u - corners.NoseB * u * u)) / Math.Sqrt(1 + slope * slope);
            cornerK = corners.NoseK;
        }
        else
        {
            var end = _tail.At(y, out var slope);
            var u = x / _tailWidth;
            u *= u;
            t.End = (end + corners.TailA * u + corners.TailB * u * u - z) / Math.Sqrt(1 + slope * slope);
            cornerK = corners.TailK;
        }

        var across = Math.Abs(x) / plan;
        var top = hood + (shoulder - hood) * Smooth.Step(_car.Crest0, _car.Crest1, across) - .03 * across * across;
        foreach (var bump in _topBumps) top += bump.At(Math.Abs(x), z);
        t.Top = (y - top) / Math.Sqrt(1 + hoodSlope * hoodSlope);

        t.Body = Smooth.Max(Smooth.Max(Smooth.Max(t.Flank, t.End, cornerK), t.Top, t.Edge), sill - y, _car.BottomK);

        var green = _car.Greenhouse;
        var roof = _roof.At(RoofPlace(x, z), out var roofSlope);
        t.Roof = (y - roof + green.Crown * x * x) / Math.Sqrt(1 + roofSlope * roofSlope);
        t.Side = x - CabinWidth(y, z);
        t.Rail = Smooth.Mix(green.RoofK, green.PillarK, Smooth.Step(.1, .5, z));
        // Below the belt line the cabin shrinks into the body: if it ended in the body's skin, its lower edge would leave a dent in the tail.
        t.Cabin = Math.Max(Smooth.Max(t.Roof, t.Side, t.Rail), shoulder - .22 - y) + .02 * Smooth.Step(.08, .20, shoulder - y);
        // The cabin ends with the body, rounded at the tail. Ahead of the nose its extrapolated lines would rise from the road again.
        t.Cabin = z < 0 ? Smooth.Max(t.Cabin, t.End, .08) : Math.Max(t.Cabin, t.End);

        t.Blend = (_blend[z] - .02) * Smooth.Step(0, .16, -t.End);
        if (t.Blend < .005) t.Blend = 0;

        // Where the two blend into each other, or end in the same upright tail, the belt line separates them.
        t.IsCrisp = t.Blend == 0 && (z > 0 || t.End < -.16);
        t.Foot = t.IsCrisp ? t.Cabin - t.Body : t.Blend / 6 - t.Top;
        t.Value = t.Blend > 0 ? Smooth.Min(t.Body, t.Cabin, t.Blend) : Math.Min(t.Body, t.Cabin);
    }

    public delegate double Part(in Terms terms);

    public static readonly Part Whole = (in Terms t) => t.Value;
    public static readonly Part BodyOnly = (in Terms t) => t.Body;
    public static readonly Part CabinOnly = (in Terms t) => t.Cabin;

    /// <summary>Gradient of one of the solids, from four samples at the corners of a tiny tetrahedron.</summary>
    public Vector3 Gradient(Vector3 p, Part part)
    {
        const double h = 2e-4;
        At(p.X + h, p.Y - h, p.Z - h, out var t);
        var a = part(t);
        At(p.X - h, p.Y - h, p.Z + h, out t);
        var b = part(t);
        At(p.X - h, p.Y + h, p.Z - h, out t);
        var c = part(t);
        At(p.X + h, p.Y + h, p.Z + h, out t);
        var d = part(t);
        return new Vector3((float)((a - b - c + d) / (4 * h)), (float)((c + d - a - b) / (4 * h)),
            (float)((b + d - a - c) / (4 * h)));
    }

    /// <summary>Moves a point onto the skin along the gradient.</summary>
    public Vector3 Project(Vector3 p, Part part)
    {
        At(p.X, p.Y, p.Z, out var terms);
        var gradient = Gradient(p, part);
        return p - gradient * (float)(part(terms) / gradient.LengthSquared());
    }

    /// <summary>
    /// Moves a point onto the line where body and cabin meet, by the shortest step that satisfies both. Returns false where they meet at
    /// so flat an angle that there is no distinct line.
    /// </summary>
    public bool StepOntoSeam(ref Vector3 p)
    {
        At(p.X, p.Y, p.Z, out var terms);
        if (!terms.IsCrisp) return false;
        Vector3 body = Gradient(p, BodyOnly), cabin = Gradient(p, CabinOnly);
        float a = body.LengthSquared(), b = Vector3.Dot(body, cabin), c = cabin.LengthSquared();
        var sine2 = a * c - b * b;
        if (sine2 < .03f * a * c) return false;
        float atBody = (float)terms.Body, atCabin = (float)terms.Cabin;
        var step = body * ((c * atBody - b * atCabin) / sine2) + cabin * ((a * atCabin - b * atBody) / sine2);
        if (step.LengthSquared() > .02f * .02f) return false;
        p -= step;
        return true;
    }

    /// <summary>Returns the first point of the skin on a ray from outside, or null if the ray misses the car.</summary>
    public Vector3? Raycast(Vector3 from, Vector3 direction, double reach = 3)
    {
        double along = 0;
        for (var i = 0; i < 96 && along < reach; i++)
        {
            var p = from + direction * (float)along;
            var value = ValueAt(Math.Abs(p.X), p.Y, p.Z);
            if (value < 2e-5) return p;
            along += Math.Max(.8 * value, 1e-5);
        }
        return null;
    }

    /// <summary>Returns the point where a ray from inside the car leaves it. Beside the nose, <see cref="Raycast"/> would overshoot.</summary>
    public Vector3 RaycastFromInside(Vector3 inside, Vector3 direction)
    {
        const float step = .04f;
        var reach = step;
        while (reach < 3 && IsInside(reach)) reach += step;
        float low = reach - step, high = reach;
        for (var i = 0; i < 12; i++)
        {
            var middle = (low + high) / 2;
            if (IsInside(middle)) low = middle;
            else high = middle;
        }
        return inside + direction * low;

        bool IsInside(float along)
        {
            var p = inside + direction * along;
            return ValueAt(Math.Abs(p.X), p.Y, p.Z) < 0;
        }
    }

    /// <summary>Outward normal of the skin, on either side of the car.</summary>
    public Vector3 NormalAt(Vector3 p)
    {
        var normal = Vector3.Normalize(Gradient(p with { X = Math.Abs(p.X) }, Whole));
        return p.X < 0 ? normal with { X = -normal.X } : normal;
    }

    internal sealed class Crease(CreasePlan plan)
    {
        private readonly DesignCurve _line = new(plan.Line);

        /// <summary>The line itself and one just above and below it, as heights over it: the mesh needs edges there.</summary>
        public double[] Loops { get; } = [plan.Up * plan.Soft * 2, 0, -plan.Down * plan.Soft * 2];

        public double HeightOver(double y, double z) => y - _line[z];

        public bool Reaches(double z) => z > _line.From && z < _line.To;

        public double At(double y, double z)
        {
            if (!Reaches(z)) return 0;
            var s = HeightOver(y, z);
            s /= s > 0 ? plan.Up : plan.Down;
            var q = Math.Sqrt(s * s + plan.Soft * plan.Soft);
            if (q >= 1) return 0;
            var fade = Smooth.Step(_line.From, _line.From + plan.Fade, z) *
                       (1 - Smooth.Step(_line.To - plan.Fade, _line.To, z));
            return plan.Amp * (1 - q) * (1 - q) * fade;
        }
    }

    /// <summary>A bump or hollow within a rotated ellipse.</summary>
    internal sealed class Bump(BumpPlan plan)
    {
        private readonly double _cos = Math.Cos(plan.Rot * Math.PI / 180), _sin = Math.Sin(plan.Rot * Math.PI / 180);

        /// <summary>Square of the distance from the centre: 1 on the rim.</summary>
        public double Distance(double a, double b)
        {
            a -= plan.C.X;
            b -= plan.C.Y;
            var u = (a * _cos + b * _sin) / plan.R.X;
            var v = (b * _cos - a * _sin) / plan.R.Y;
            return u * u + v * v;
        }

        public double At(double a, double b)
        {
            var e = 1 - Distance(a, b);
            if (e <= 0) return 0;
            return plan.Amp * (plan.P == 3 ? e * e * e : e * e);
        }
    }

    /// <summary>The opening over a wheel and the flare around it.</summary>
    internal sealed class WheelArch(double z, double tyreRadius, double gap, double flare, double width)
    {
        public double Z => z;
        public double HubHeight => tyreRadius;
        public double TyreRadius => tyreRadius;
        public double Radius => tyreRadius + gap;
        public double Width => width;

        /// <summary>Distance outside the arch.</summary>
        public double Outside(double y, double atZ)
        {
            double dy = y - tyreRadius, dz = atZ - z;
            return Math.Sqrt(dy * dy + dz * dz) - Radius;
        }

        public double Flare(double y, double atZ)
        {
            if (Math.Abs(atZ - z) > Radius + width) return 0;
            var r = Outside(y, atZ);
            if (r >= width) return 0;
            // No skin is left inside the arch, but a constant value there keeps triangles on its edge undistorted.
            var share = 1 - Math.Max(r, -.01) / width;
            return flare * share * share * share;
        }
    }
}
