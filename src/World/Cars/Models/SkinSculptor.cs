using System.Numerics;
using static System.Math;

namespace QVX.Presentation.Models;

/// <summary>
/// Creates the mesh of a body's skin: casts a grid of rays onto its form, and adds edges exactly where the form bends. The rays lie in
/// half planes that sweep around the car like the pages of a book, so that rows run around the bumpers as on a real car and there is no
/// pole.
/// </summary>
internal sealed class SkinSculptor
{
    private const int NoseRings = 20, MiddleRings = 36, TailRings = 18, Rings = NoseRings + MiddleRings + TailRings;
    private const int Rays = 121, FanRays = 75, Rows = 29, ShoulderRow = 15;

    private readonly BodyForm _form;
    private readonly Ring[] _rings = new Ring[Rings];

    private SkinSculptor(BodyForm form) => _form = form;

    public static Skin Sculpt(BodyForm form)
    {
        var sculptor = new SkinSculptor(form);
        sculptor.PlaceRings();
        foreach (var ring in sculptor._rings) ring.CastRays();
        sculptor.DistributeRows();
        return EdgeLoops.Add(form, sculptor.BuildMesh());
    }

    private void PlaceRings()
    {
        double front = _form.Front.Z, rear = _form.Rear.Z;
        double noseStart = Max(_form.NoseEnd - .55, front + .15), noseStop = front + .10;
        for (var i = 0; i < NoseRings; i++)
        {
            var share = i / (double)NoseRings;
            _rings[i] = new(_form, Smooth.Mix(noseStart, noseStop, share), PI / 2 * share);
        }

        // Three times denser near the wheels.
        var tailStart = rear - .10;
        var places = new double[257];
        for (var i = 1; i < places.Length; i++)
        {
            var z = Smooth.Mix(noseStop, tailStart, (i - .5) / 256);
            var near = Min(Abs(z - front), Abs(z - rear));
            places[i] = places[i - 1] + 1 + 2 * (1 - Smooth.Step(.35, .75, near));
        }
        for (int i = 0, k = 0; i < MiddleRings; i++)
        {
            var wanted = places[^1] * i / MiddleRings;
            while (places[k + 1] < wanted) k++;
            var share = (k + (wanted - places[k]) / (places[k + 1] - places[k])) / 256;
            _rings[NoseRings + i] = new(_form, Smooth.Mix(noseStop, tailStart, share), PI / 2);
        }

        var tailStop = Min(_form.TailEnd + .55, tailStart - .05);
        for (var i = 0; i < TailRings; i++)
        {
            var share = i / (double)(TailRings - 1);
            _rings[NoseRings + MiddleRings + i] = new(_form, Smooth.Mix(tailStart, tailStop, share), PI / 2 * (1 + share));
        }
    }

    /// <summary>
    /// Distributes the rows by length and curvature of the profiles. The distribution is averaged over neighbouring rings: rows that jump
    /// from ring to ring make highlights wobble, however fine the mesh.
    /// </summary>
    private void DistributeRows()
    {
        var shares = new double[Rings, Rows];
        for (var i = 0; i < Rings; i++) _rings[i].DistributeRows(shares, i);
        for (var i = 0; i < Rings; i++)
        {
            int from = Max(i - 4, 0), to = Min(i + 4, Rings - 1);
            for (var row = 0; row < Rows; row++)
            {
                var sum = 0.0;
                for (var k = from; k <= to; k++) sum += shares[k, row];
                _rings[i].SetRow(row, sum / (to - from + 1));
            }
        }
    }

    private SculptedMesh BuildMesh()
    {
        var mesh = new SculptedMesh(_form);
        var round = 0.0;
        for (var i = 0; i < Rings; i++)
        {
            if (i > 0) round += Vector2.Distance(_rings[i].Widest, _rings[i - 1].Widest);
            for (var row = 0; row < Rows; row++)
            {
                var p = _rings[i].Points[row];
                if (row == Rows - 1 || i is 0 or Rings - 1) p.X = 0;
                mesh.Add(p, (float)round);
            }
        }
        mesh.Length = (float)round;

        for (var i = 0; i < Rings - 1; i++)
        {
            var angle = (_rings[i].Angle + _rings[i + 1].Angle) / 2;
            for (var row = 0; row < Rows - 1; row++)
            {
                var chart = row >= ShoulderRow ? Chart.Top
                    : angle < PI / 4 ? Chart.Nose
                    : angle > PI * 3 / 4 ? Chart.Tail
                    : Chart.Flank;
                int a = i * Rows + row, b = a + 1, c = a + Rows, d = c + 1;
                // The diagonal joins the two points whose normals agree better.
                if (Vector3.Dot(mesh.Normal(a), mesh.Normal(d)) > Vector3.Dot(mesh.Normal(b), mesh.Normal(c)))
                {
                    mesh.AddFace(a, c, d, chart);
                    mesh.AddFace(a, d, b, chart);
                }
                else
                {
                    mesh.AddFace(a, c, b, chart);
                    mesh.AddFace(b, c, d, chart);
                }
            }
        }
        return mesh;
    }

    /// <summary>The rays in one half plane, which is given by its start on the centre line and its angle from the forward direction.</summary>
    private sealed class Ring(BodyForm form, double z, double angle)
    {
        private readonly double _sin = Sin(angle), _cos = Cos(angle);
        private readonly double _height = .45 * form.Sill(z) + .55 * Min(form.Hood(z), form.Shoulder(z));
        private readonly double[] _lengths = new double[Rays];
        private readonly Vector2[] _profile = new Vector2[Rays];
        private double _fanStart, _shoulder;

        public double Angle => angle;
        public Vector3[] Points { get; } = new Vector3[Rows];

        /// <summary>The profile's outermost point, seen from above.</summary>
        public Vector2 Widest { get; private set; }

        public void CastRays()
        {
            var width = FirstCrossing();
            _fanStart = Min(.46, .6 * width);
            var length = width - _fanStart;
            // The fan starts in the middle of the flank, where the distance to the skin is known.
            const int level = 35;
            for (var i = level; i < Rays; i++) _lengths[i] = length = Solve(i, length);
            length = _lengths[level];
            for (var i = level - 1; i >= 0; i--) _lengths[i] = length = Solve(i, length);

            var widest = 0.0;
            for (var i = 0; i < Rays; i++)
            {
                var (r, y) = At(i, _lengths[i]);
                _profile[i] = new((float)r, (float)y);
                if (r > widest) widest = r;
            }
            Widest = new((float)(widest * _sin), (float)(z + widest * _cos));
            _shoulder = FindShoulder();
        }

        /// <summary>Computes the positions of rows: 0 to 1 up to the shoulder, 1 to 2 from there to the centre line.</summary>
        public void DistributeRows(double[,] shares, int ring)
        {
            var distances = new double[Rays];
            for (var i = 1; i < Rays; i++)
            {
                var step = _profile[i] - _profile[i - 1];
                var turn = 0.0;
                if (i < Rays - 1)
                {
                    var next = _profile[i + 1] - _profile[i];
                    turn = Abs(Atan2(step.X * next.Y - step.Y * next.X, Vector2.Dot(step, next)));
                }
                distances[i] = distances[i - 1] + step.Length() + .2 * Min(turn, 1);
            }

            var cut = (int)_shoulder;
            var shoulderDistance = Smooth.Mix(distances[cut], distances[Min(cut + 1, Rays - 1)], _shoulder - cut);
            for (int row = 0, i = 0; row < Rows; row++)
            {
                var wanted = row <= ShoulderRow
                    ? shoulderDistance * row / ShoulderRow
                    : Smooth.Mix(shoulderDistance, distances[^1], (row - ShoulderRow) / (double)(Rows - 1 - ShoulderRow));
                while (i < Rays - 2 && distances[i + 1] < wanted) i++;
                var place = i + (wanted - distances[i]) / Max(distances[i + 1] - distances[i], 1e-9);
                shares[ring, row] = row == ShoulderRow ? 1
                    : row < ShoulderRow ? place / _shoulder
                    : 1 + (place - _shoulder) / (Rays - 1 - _shoulder);
            }
        }

        public void SetRow(int row, double share)
        {
            var ray = Clamp(share <= 1 ? share * _shoulder : _shoulder + (share - 1) * (Rays - 1 - _shoulder), 0, Rays - 1);
            var i = Min((int)ray, Rays - 2);
            var (r, y) = At(ray, Solve(ray, Smooth.Mix(_lengths[i], _lengths[i + 1], ray - i)));
            Points[row] = Place(r, y);
        }

        private Vector3 Place(double r, double y) => new((float)(r * _sin), (float)y, (float)(z + r * _cos));

        private (double R, double Y) At(double ray, double length)
        {
            if (ray >= FanRays - 1) return (_fanStart * (1 - (ray - FanRays + 1) / (Rays - FanRays)), _height + length);
            var direction = (-80 + 170 * ray / (FanRays - 1)) * PI / 180;
            return (_fanStart + length * Cos(direction), _height + length * Sin(direction));
        }

        private double Value(double ray, double length)
        {
            var (r, y) = At(ray, length);
            return form.ValueAt(r * _sin, y, z + r * _cos);
        }

        private double FirstCrossing()
        {
            double inside = 0, outside = .05;
            while (outside < 1.6 && form.ValueAt(outside * _sin, _height, z + outside * _cos) < 0)
            {
                inside = outside;
                outside += .05;
            }
            for (var i = 0; i < 20; i++)
            {
                var middle = (inside + outside) / 2;
                if (form.ValueAt(middle * _sin, _height, z + middle * _cos) < 0) inside = middle;
                else outside = middle;
            }
            return inside;
        }

        /// <summary>Returns the distance along a ray to the skin: secant steps from a guess, limited so that they cannot diverge.</summary>
        private double Solve(double ray, double guess)
        {
            var last = guess;
            var lastValue = Value(ray, last);
            if (Abs(lastValue) < 1e-6) return last;
            var length = last - lastValue;
            for (var i = 0; i < 24; i++)
            {
                var value = Value(ray, length);
                if (Abs(value) < 2e-6) break;
                var slope = (value - lastValue) / (length - last);
                var step = slope > .05 ? -value / slope : -Sign(value) * .02;
                last = length;
                lastValue = value;
                length += Clamp(step, -.15, .15);
            }
            return length;
        }

        /// <summary>Returns the ray that hits the skin where flank and top meet.</summary>
        private double FindShoulder()
        {
            var last = Over(0, _lengths[0]);
            for (var i = 1; i < Rays; i++)
            {
                var over = Over(i, _lengths[i]);
                if (last < 0 && over >= 0)
                {
                    double low = i - 1, high = i;
                    var length = _lengths[i - 1];
                    for (var k = 0; k < 12; k++)
                    {
                        var middle = Smooth.Mix(low, high, k % 3 == 2 ? .5 : Clamp(last / (last - over), .05, .95));
                        length = Solve(middle, length);
                        var value = Over(middle, length);
                        if (Abs(value) < 1e-5) return middle;
                        if (value < 0) (low, last) = (middle, value);
                        else (high, over) = (middle, value);
                    }
                    return (low + high) / 2;
                }
                last = over;
            }
            return Rays / 2.0;
        }

        private double Over(double ray, double length)
        {
            var (r, y) = At(ray, length);
            form.At(r * _sin, y, z + r * _cos, out var t);
            return t.Top - Max(t.Flank, t.End);
        }
    }
}
