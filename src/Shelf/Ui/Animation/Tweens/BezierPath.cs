using System.Numerics;
using Vantra;

namespace QVX.UI;

/// <summary>
/// A smooth path in space: an anchor, two control points, the next anchor, and so on. Progress is distributed over the
/// segments by their approximate lengths, so that the speed is nearly constant.
/// </summary>
[Authored]
public sealed class BezierPath
{
    private readonly List<Vector3> _points;
    private readonly List<float> _segmentWeights = [];

    /// <param name="points">Three for each segment and one more.</param>
    public BezierPath(params ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 4 || points.Length % 3 != 1) throw new ArgumentException($"A path needs 4 points, and 3 more for each further curve, not {points.Length}.");
        _points = [.. points];
        RecalculateSegmentWeights();
    }

    /// <summary>Creates a path with one wave around a point.</summary>
    public static BezierPath Around(Vector3 center, float offset) => new(
        center + offset * new Vector3(-1, 0, 0), center + offset * new Vector3(-.5f, .5f, 0),
        center + offset * new Vector3(.5f, -.5f, 0), center + offset * new Vector3(1, 0, 0));

    public int SegmentsCount => _points.Count / 3;
    public int PointsCount => _points.Count;

    /// <summary>Moving an anchor also moves its control points. Moving a control point rotates the opposite one, to keep the path smooth.</summary>
    public Vector3 this[int i]
    {
        get => _points[i];
        set
        {
            var offset = value - _points[i];
            _points[i] = value;
            if (i % 3 == 0)
            {
                if (i > 0) _points[i - 1] += offset;
                if (i < _points.Count - 1) _points[i + 1] += offset;
            }
            else
            {
                Mirror(i);
            }
            RecalculateSegmentWeights();
        }
    }

    /// <summary>Extends the path to another anchor.</summary>
    public void AddSegment(Vector3 anchor)
    {
        var control = 2 * _points[^1] - _points[^2];
        _points.AddRange([control, (control + anchor) / 2, anchor]);
        RecalculateSegmentWeights();
    }

    /// <summary>Removes an anchor. Does nothing for control points and for a path with a single segment.</summary>
    public void RemoveAnchor(int i)
    {
        if (i % 3 != 0 || _points.Count <= 4) return;
        _points.RemoveRange(i == 0 ? 0 : i == _points.Count - 1 ? i - 2 : i - 1, 3);
        RecalculateSegmentWeights();
    }

    /// <summary>Returns the point at a share of the path.</summary>
    public Vector3 Lerp01(float p)
    {
        if (p >= 1) return _points[^1];
        p = MathF.Max(p, 0);
        var segment = 0;
        while (segment < SegmentsCount - 1 && p > _segmentWeights[segment]) p -= _segmentWeights[segment++];
        var (weight, (a, b, c, d)) = (_segmentWeights[segment], GetSegment(segment));
        return CubicBezier(a, b, c, d, weight > 0 ? p / weight : 0);
    }

    public static Vector3 CubicBezier(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float weight) =>
        Vector3.Lerp(QuadraticBezier(a, b, c, weight), QuadraticBezier(b, c, d, weight), Math.Clamp(weight, 0, 1));

    public static Vector3 QuadraticBezier(Vector3 a, Vector3 b, Vector3 c, float weight)
    {
        weight = Math.Clamp(weight, 0, 1);
        return Vector3.Lerp(Vector3.Lerp(a, b, weight), Vector3.Lerp(b, c, weight), weight);
    }

    private (Vector3, Vector3, Vector3, Vector3) GetSegment(int index) =>
        (_points[3 * index], _points[3 * index + 1], _points[3 * index + 2], _points[3 * index + 3]);

    private void RecalculateSegmentWeights()
    {
        _segmentWeights.Clear();
        for (var i = 0; i < SegmentsCount; i++)
        {
            var (a, b, c, d) = GetSegment(i);
            _segmentWeights.Add((d - a).Length() + .5f * ((b - a).Length() + (c - b).Length() + (d - c).Length()));
        }
        var sum = _segmentWeights.Sum();
        for (var i = 0; i < _segmentWeights.Count; i++)
            _segmentWeights[i] = sum > 0 ? _segmentWeights[i] / sum : 1f / _segmentWeights.Count; // all points in one place
    }

    private void Mirror(int control)
    {
        var (anchor, partner) = control % 3 == 1 ? (control - 1, control - 2) : (control + 1, control + 2);
        if (partner < 0 || partner >= _points.Count) return;
        var distance = (_points[partner] - _points[anchor]).Length();
        _points[partner] = _points[anchor] + Maths.Normalize(_points[anchor] - _points[control]) * distance;
    }
}

/// <summary>Moves an object along a path in the world.</summary>
public sealed class AutoPositionBezier : AutoAnimation
{
    private const float UiSize = 50;

    [Authored(Optional = true)] public BezierPath? Path { get; set; }

    private bool IsUi => Transform is RectTransform;

    /// <summary>Resets the path to one wave around the object's position.</summary>
    public void ResetPath() => Path = BezierPath.Around(Transform.Position, IsUi ? UiSize : 1);

    protected override void OnWake()
    {
        if (Path is null) ResetPath();
    }

    protected override void Apply(float lerp01) => Transform.Position = Path!.Lerp01(lerp01);
}
