using System.Numerics;

namespace Vantra;

/// <summary>An axis-aligned box: its centre and half its size.</summary>
public readonly record struct Box(Vector3 Center, Vector3 Extents)
{
    public static Box Between(Vector3 min, Vector3 max) => new((min + max) / 2, (max - min) / 2);

    /// <summary>Returns the smallest box around the points; at the origin and without size when there are none.</summary>
    public static Box Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return Between(min, max);
    }

    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    /// <summary>The surface belongs to the box.</summary>
    public bool Contains(Vector3 point)
    {
        var distance = Vector3.Abs(point - Center);
        return distance.X <= Extents.X && distance.Y <= Extents.Y && distance.Z <= Extents.Z;
    }

    public bool Overlaps(Box other)
    {
        var distance = Vector3.Abs(other.Center - Center);
        var reach = Extents + other.Extents;
        return distance.X <= reach.X && distance.Y <= reach.Y && distance.Z <= reach.Z;
    }

    public Box Including(Vector3 point) => Between(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Box Including(Box other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Returns a box that is larger by <paramref name="margin"/> on every side.</summary>
    public Box Grow(float margin) => new(Center, Extents + new Vector3(margin));

    /// <summary>Returns the axis-aligned box around this one after the transformation.</summary>
    public Box Transform(in Matrix4x4 matrix)
    {
        var x = Vector3.Abs(new(matrix.M11, matrix.M12, matrix.M13)) * Extents.X;
        var y = Vector3.Abs(new(matrix.M21, matrix.M22, matrix.M23)) * Extents.Y;
        var z = Vector3.Abs(new(matrix.M31, matrix.M32, matrix.M33)) * Extents.Z;
        return new(Vector3.Transform(Center, matrix), x + y + z);
    }
}
