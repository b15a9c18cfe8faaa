namespace Vantra;

/// <summary>
/// A point of a <see cref="Curve"/> with its slopes on both sides. An infinite slope makes a step: the value
/// holds until the next key.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0)
{
    public static CurveKey Step(float time, float value) =>
        new(time, value, float.PositiveInfinity, float.PositiveInfinity);
}

public enum CurveEnds
{
    /// <summary>The first and last values hold outside the keys.</summary>
    Clamp,

    /// <summary>The curve runs on along its outer tangents, so that an overshooting ease is not cut off.</summary>
    Extrapolate,
}

/// <summary>A function of time through keys, with Hermite interpolation between them. Immutable, and therefore safe to share.</summary>
public sealed class Curve
{
    private readonly CurveKey[] _keys;

    /// <summary>The line from (0, 0) to (1, 1).</summary>
    public Curve() : this(new CurveKey(0, 0, 1, 1), new CurveKey(1, 1, 1, 1)) { }

    /// <param name="keys">In any order; without one the curve is 0 everywhere.</param>
    public Curve(params ReadOnlySpan<CurveKey> keys) : this(CurveEnds.Clamp, keys) { }

    public Curve(CurveEnds ends, params ReadOnlySpan<CurveKey> keys)
    {
        Ends = ends;
        // A stable sort: of two keys at the same time, the later one applies from there on.
        _keys = keys.ToArray().OrderBy(key => key.Time).ToArray();
    }

    public CurveEnds Ends { get; }
    public ReadOnlySpan<CurveKey> Keys => _keys;

    /// <summary>Time of the last key.</summary>
    public float EndTime => _keys.Length == 0 ? 0 : _keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    /// <summary>A curve with straight lines between the points.</summary>
    public static Curve Linear(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var slopeIn = i > 0 ? Slope(points[i - 1], points[i]) : 0;
            var slopeOut = i < keys.Length - 1 ? Slope(points[i], points[i + 1]) : slopeIn;
            keys[i] = new(points[i].Time, points[i].Value, i > 0 ? slopeIn : slopeOut, slopeOut);
        }
        return new(keys);

        static float Slope((float Time, float Value) a, (float Time, float Value) b) =>
            b.Time == a.Time ? 0 : (b.Value - a.Value) / (b.Time - a.Time);
    }

    /// <summary>A curve between two points that is level at both ends.</summary>
    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    public Curve WithEnds(CurveEnds ends) => new(ends, _keys);

    public float Evaluate(float time)
    {
        if (_keys.Length == 0) return 0;
        ref readonly var first = ref _keys[0];
        ref readonly var last = ref _keys[^1];
        if (time < first.Time) return first.Value + Beyond(time - first.Time, first.OutTangent);
        if (time >= last.Time) return last.Value + Beyond(time - last.Time, last.InTangent);

        int low = 0, high = _keys.Length - 1; // the key at or before the time, the one after it
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (_keys[middle].Time <= time) low = middle;
            else high = middle;
        }
        return Hermite(_keys[low], _keys[high], time);
    }

    private float Beyond(float distance, float slope) =>
        Ends == CurveEnds.Clamp || float.IsInfinity(slope) ? 0 : distance * slope;

    private static float Hermite(in CurveKey a, in CurveKey b, float time)
    {
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent)) return a.Value;
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.OutTangent +
               (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.InTangent;
    }
}
