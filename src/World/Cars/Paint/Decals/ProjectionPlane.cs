using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// A plane beside or above the car, from which decals are projected onto it. Positions on it run from (0, 0) at its origin to (1, 1).
/// </summary>
/// <param name="axisX">As long as the plane, like <paramref name="axisY"/>.</param>
public sealed class ProjectionPlane(Vector3 origin, Vector3 axisX, Vector3 axisY)
{
    private readonly Vector3 _normal = Vector3.Normalize(Vector3.Cross(axisX, axisY));

    /// <summary>Returns the position at which a ray meets the plane, or null if they are parallel.</summary>
    public Vector2? IntersectRay(Vector3 from, Vector3 direction)
    {
        var towards = Vector3.Dot(direction, _normal);
        if (MathF.Abs(towards) < 1e-6f) return null;
        var hit = from + direction * (Vector3.Dot(origin - from, _normal) / towards) - origin;
        return new(Vector3.Dot(hit, axisX) / axisX.LengthSquared(), Vector3.Dot(hit, axisY) / axisY.LengthSquared());
    }

    /// <summary>Returns the transform from the world to a decal: 0 to 1 across it, and the distance from the plane.</summary>
    /// <param name="size">Half the size in metres; negative values mirror the decal.</param>
    /// <param name="angle">Degrees about the normal of the plane.</param>
    public Matrix4x4 WorldToDecal(Vector2 center, Vector2 size, float angle)
    {
        var turn = Rotation.About(_normal, angle);
        var middle = origin + axisX * center.X + axisY * center.Y;
        var x = Vector3.Transform(Vector3.Normalize(axisX) * (.5f / size.X), turn);
        var y = Vector3.Transform(Vector3.Normalize(axisY) * (.5f / size.Y), turn);
        return new(
            x.X, y.X, _normal.X, 0,
            x.Y, y.Y, _normal.Y, 0,
            x.Z, y.Z, _normal.Z, 0,
            .5f - Vector3.Dot(x, middle), .5f - Vector3.Dot(y, middle), -Vector3.Dot(_normal, middle), 1);
    }
}
