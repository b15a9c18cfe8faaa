using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>
/// A curve y(x), given as the control polygon of a uniform cubic B-spline. It passes near its points without oscillating, and its
/// curvature is continuous. Beyond both ends it continues as a straight line.
/// </summary>
internal sealed class DesignCurve
{
    private const int Count = 256;

    private readonly double[] _values = new double[Count];
    private readonly double[] _slopes = new double[Count];
    private readonly double _step;

    public DesignCurve(IEnumerable<Vector2> points)
    {
        var polygon = points.OrderBy(p => p.X).ToArray();
        From = polygon[0].X;
        To = polygon[^1].X;
        _step = (To - From) / (Count - 1);

        var segment = 0;
        for (var i = 0; i < Count; i++)
        {
            var x = Math.Min(From + i * _step, To);
            while (segment < polygon.Length - 2 && Spline(polygon, segment, 1).X < x) segment++;
            double low = 0, high = 1;
            for (var halving = 0; halving < 30; halving++)
            {
                var middle = (low + high) / 2;
                if (Spline(polygon, segment, middle).X < x) low = middle;
                else high = middle;
            }
            var (_, y, dx, dy) = Spline(polygon, segment, (low + high) / 2);
            _values[i] = y;
            _slopes[i] = dy / dx;
        }
    }

    public double From { get; }
    public double To { get; }

    public double this[double x] => At(x, out _);

    public double At(double x, out double slope)
    {
        var place = (x - From) / _step;
        if (place <= 0)
        {
            slope = _slopes[0];
            return _values[0] + slope * (x - From);
        }
        if (place >= Count - 1)
        {
            slope = _slopes[^1];
            return _values[^1] + slope * (x - To);
        }
        var i = (int)place;
        var t = place - i;
        double y0 = _values[i], y1 = _values[i + 1], m0 = _slopes[i] * _step, m1 = _slopes[i + 1] * _step;
        double c = 3 * (y1 - y0) - 2 * m0 - m1, d = 2 * (y0 - y1) + m0 + m1;
        slope = (m0 + t * (2 * c + t * 3 * d)) / _step;
        return y0 + t * (m0 + t * (c + t * d));
    }

    /// <summary>Returns a table of the curve's length from its start to any x.</summary>
    public Lengths MeasureLength() => new(this);

    private static (double X, double Y, double DX, double DY) Spline(Vector2[] p, int i, double t)
    {
        Vector2 b = p[i], c = p[i + 1];
        // A point is extrapolated beyond each end, so that the curve starts and ends at the given points.
        var a = i > 0 ? p[i - 1] : 2 * b - c;
        var d = i + 2 < p.Length ? p[i + 2] : 2 * c - b;
        double s = 1 - t;
        double wa = s * s * s / 6, wd = t * t * t / 6;
        double wb = (3 * t * t * t - 6 * t * t + 4) / 6, wc = 1 - wa - wb - wd;
        double va = -s * s / 2, vd = t * t / 2, vb = (3 * t * t - 4 * t) / 2, vc = -va - vb - vd;
        return (wa * a.X + wb * b.X + wc * c.X + wd * d.X, wa * a.Y + wb * b.Y + wc * c.Y + wd * d.Y,
            va * a.X + vb * b.X + vc * c.X + vd * d.X, va * a.Y + vb * b.Y + vc * c.Y + vd * d.Y);
    }

    internal sealed class Lengths
    {
        private readonly DesignCurve _curve;
        private readonly double[] _lengths = new double[Count];

        public Lengths(DesignCurve curve)
        {
            _curve = curve;
            for (var i = 1; i < Count; i++)
            {
                var rise = curve._values[i] - curve._values[i - 1];
                _lengths[i] = _lengths[i - 1] + Math.Sqrt(rise * rise + curve._step * curve._step);
            }
        }

        public double At(double x)
        {
            var place = (x - _curve.From) / _curve._step;
            var i = Math.Clamp((int)place, 0, Count - 2);
            return _lengths[i] + (place - i) * (_lengths[i + 1] - _lengths[i]);
        }
    }
}
