using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// A sheet beside or over the car, from which decals are thrown onto it. Places on it run from (0, 0) at its origin to (1, 1).
/// </summary>
/// <param name="axisX">As long as the sheet, as is the other one.</param>
public sealed class ProjectionPlane(Vector3 origin, Vector3 axisX, Vector3 axisY)
{
    private readonly Vector3 _normal = Vector3.Normalize(Vector3.Cross(axisX, axisY));

    /// <summary>Null when the ray never meets the sheet.</summary>
    public Vector2? IntersectRay(Vector3 from, Vector3 direction)
    {
        var towards = Vector3.Dot(direction, _normal);
        if (MathF.Abs(towards) < 1e-6f) return null;
        var hit = from + direction * (Vector3.Dot(origin - from, _normal) / towards) - origin;
        return new(Vector3.Dot(hit, axisX) / axisX.LengthSquared(), Vector3.Dot(hit, axisY) / axisY.LengthSquared());
    }

    /// <summary>Leads from the world to a decal: 0 to 1 across it, and the distance from the sheet.</summary>
    /// <param name="size">Half of it, in metres; below 0 it is mirrored.</param>
    /// <param name="angle">Degrees about the sheet's normal.</param>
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
