using System.Numerics;

namespace Vantra;

/// <summary>What a camera sees: six planes, its position, and whether the picture is mirrored.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 view, in Matrix4x4 projection)
    {
        var m = view * projection;
        Vector4 x = new(m.M11, m.M21, m.M31, m.M41), y = new(m.M12, m.M22, m.M32, m.M42);
        Vector4 z = new(m.M13, m.M23, m.M33, m.M43), w = new(m.M14, m.M24, m.M34, m.M44);
        (_left, _right, _bottom, _top, _near, _far) = (w + x, w - x, w + y, w - y, w + z, w - z);

        Matrix4x4.Invert(view, out var toWorld);
        Eye = toWorld.Translation;
        // The usual view turns left-handed space into right-handed, so its determinant is negative.
        IsMirrored = view.GetDeterminant() * projection.M11 * projection.M22 > 0;
    }

    public Vector3 Eye { get; }
    public bool IsMirrored { get; }

    /// <summary>Whether the camera draws a renderer, by its layer, distance and bounds.</summary>
    public bool Sees(Camera camera, MeshRenderer renderer)
    {
        var layer = renderer.Object.Layer;
        if (!camera.Sees(layer)) return false;
        var bounds = renderer.Bounds;
        var farthest = camera.LayerCullDistances is { } distances && layer < distances.Length ? distances[layer] : 0;
        if (farthest > 0 && Vector3.Distance(Vector3.Clamp(Eye, bounds.Min, bounds.Max), Eye) > farthest) return false;
        return Touches(bounds);
    }

    private bool Touches(in Box box) =>
        Above(_left, box) && Above(_right, box) && Above(_bottom, box) && Above(_top, box) && Above(_near, box) && Above(_far, box);

    private static bool Above(Vector4 plane, in Box box)
    {
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, box.Center) + plane.W + Vector3.Dot(Vector3.Abs(normal), box.Extents) >= 0;
    }
}
