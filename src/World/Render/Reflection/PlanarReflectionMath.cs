using System.Numerics;

namespace QVX.Render;

/// <summary>Matrices of planar reflections, for row vectors.</summary>
public static class PlanarReflectionMath
{
    /// <param name="plane">Unit normal and distance: n·p + d = 0.</param>
    public static Matrix4x4 CalculateReflectionMatrix(Vector4 plane)
    {
        var (a, b, c, d) = (plane.X, plane.Y, plane.Z, plane.W);
        return new(
            1 - 2 * a * a, -2 * a * b, -2 * a * c, 0,
            -2 * a * b, 1 - 2 * b * b, -2 * b * c, 0,
            -2 * a * c, -2 * b * c, 1 - 2 * c * c, 0,
            -2 * a * d, -2 * b * d, -2 * c * d, 1);
    }

    /// <summary>Returns the plane through a point in the space of a camera.</summary>
    public static Vector4 CameraSpacePlane(in Matrix4x4 view, Vector3 position, Vector3 normal, float sideSign)
    {
        var point = Vector3.Transform(position, view);
        var direction = Vector3.Normalize(Vector3.TransformNormal(normal, view)) * sideSign;
        return new(direction, -Vector3.Dot(point, direction));
    }

    /// <summary>
    /// Returns a projection whose near plane is the mirror, so that nothing below it is drawn. Its picture is upside down, which restores
    /// the winding order that mirroring reverses.
    /// </summary>
    public static Matrix4x4 CalculateObliqueMatrix(Matrix4x4 projection, Vector4 cameraSpacePlane)
    {
        Matrix4x4.Invert(projection, out var inverse);
        var corner = Vector4.Transform(new Vector4(Sgn(cameraSpacePlane.X), Sgn(cameraSpacePlane.Y), 1, 1), inverse);
        var c = cameraSpacePlane * (2 / Vector4.Dot(cameraSpacePlane, corner));
        projection.M13 = c.X - projection.M14;
        projection.M23 = c.Y - projection.M24;
        projection.M33 = c.Z - projection.M34;
        projection.M43 = c.W - projection.M44;
        return projection * Matrix4x4.CreateScale(1, -1, 1);
    }

    public static float Sgn(float a) => a > 0 ? 1 : a < 0 ? -1 : 0;
}
