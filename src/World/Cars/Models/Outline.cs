using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>A closed polygon in one of the flat views, its corners already rounded.</summary>
internal sealed class Outline
{
    public Outline(IReadOnlyList<Vector2> corners, float round = 0)
    {
        Points = round > 0 ? Round(corners, round) : [.. corners];
        Min = Max = Points[0];
        foreach (var point in Points)
        {
            Min = Vector2.Min(Min, point);
            Max = Vector2.Max(Max, point);
        }
    }

    public Vector2[] Points { get; }
    public Vector2 Min { get; }
    public Vector2 Max { get; }

    public bool Contains(Vector2 p)
    {
        if (p.X < Min.X || p.X > Max.X || p.Y < Min.Y || p.Y > Max.Y) return false;
        var inside = false;
        var a = Points[^1];
        foreach (var b in Points)
        {
            if (a.Y > p.Y != b.Y > p.Y && p.X < a.X + (p.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X)) inside = !inside;
            a = b;
        }
        return inside;
    }

    /// <summary>The same outline drawn <paramref name="by"/> further in.</summary>
    public Outline Shrink(float by)
    {
        var clockwise = Area() < 0 ? -1 : 1;
        var points = new Vector2[Points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var before = Vector2.Normalize(Points[i] - Points[(i + points.Length - 1) % points.Length]);
            var after = Vector2.Normalize(Points[(i + 1) % points.Length] - Points[i]);
            var normal = new Vector2(-(before.Y + after.Y), before.X + after.X);
            // A corner moves further than its sides. The limit keeps sharp corners from shooting across the outline.
            var length = Math.Max(normal.LengthSquared(), .8f);
            points[i] = Points[i] + normal * (2 * by * clockwise / length);
        }
        return new Outline(points);
    }

    /// <summary>The stretch of a horizontal (or upright) line that lies inside, from the first to the last crossing.</summary>
    public (float From, float To)? Span(float level, bool upright = false)
    {
        float from = float.MaxValue, to = float.MinValue;
        var a = Points[^1];
        foreach (var b in Points)
        {
            var (ax, ay, bx, by) = upright ? (a.Y, a.X, b.Y, b.X) : (a.X, a.Y, b.X, b.Y);
            if (ay > level != by > level)
            {
                var x = ax + (level - ay) / (by - ay) * (bx - ax);
                from = Math.Min(from, x);
                to = Math.Max(to, x);
            }
            a = b;
        }
        return from < to ? (from, to) : null;
    }

    private float Area()
    {
        var area = 0f;
        var a = Points[^1];
        foreach (var b in Points)
        {
            area += a.X * b.Y - a.Y * b.X;
            a = b;
        }
        return area;
    }

    private static Vector2[] Round(IReadOnlyList<Vector2> corners, float radius)
    {
        var points = new List<Vector2>();
        for (var i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            var before = corners[(i + corners.Count - 1) % corners.Count] - corner;
            var after = corners[(i + 1) % corners.Count] - corner;
            float lengthBefore = before.Length(), lengthAfter = after.Length();
            before /= lengthBefore;
            after /= lengthAfter;
            var half = MathF.Acos(Math.Clamp(Vector2.Dot(before, after), -1, 1)) / 2;
            var turn = MathF.PI - 2 * half;
            if (turn < .06f)
            {
                points.Add(corner);
                continue;
            }
            var cut = Math.Min(radius / MathF.Tan(half), .48f * Math.Min(lengthBefore, lengthAfter));
            Vector2 start = corner + before * cut, end = corner + after * cut;
            var steps = Math.Clamp((int)MathF.Ceiling(turn / .3f), 1, 6);
            for (var k = 0; k <= steps; k++)
            {
                var t = k / (float)steps;
                // A conic with this weight is the circle that touches both sides.
                var weight = MathF.Sin(half);
                float wa = (1 - t) * (1 - t), wb = 2 * t * (1 - t) * weight, wc = t * t;
                points.Add((start * wa + corner * wb + end * wc) / (wa + wb + wc));
            }
        }
        return [.. points];
    }
}
