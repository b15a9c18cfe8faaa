using System.Numerics;

namespace QVX.Render;

/// <summary>Maps between pixels, texels and clip space: a point p goes to (Z, W) + (X, Y)·p.</summary>
public static class PixelToPixel
{
    public static Vector4 PixelToClipSpace(float width, float height) => PixelToClipSpace(width, height, GpuInfo.IsOpenGlCoords);

    public static Vector4 PixelToClipSpace(float width, float height, bool isOpenGlCoords) =>
        isOpenGlCoords ? new(2 / width, 2 / height, -1, -1) : new(2 / width, -2 / height, -1, 1);

    public static Vector4 TexelToTexcoord(float width, float height) => new(1 / width, 1 / height, 0, 0);

    /// <summary>Returns a transform that applies the first one, then the second.</summary>
    public static Vector4 CombineTransforms(Vector4 t1, Vector4 t2) =>
        new(t1.X * t2.X, t1.Y * t2.Y, t2.Z + t1.Z * t2.X, t2.W + t1.W * t2.Y);

    public static Vector2 ApplyTransform(Vector4 t, Vector2 p) => new(t.Z + t.X * p.X, t.W + t.Y * p.Y);
    public static Vector2 ApplyTransform(Vector4 t, float x, float y) => ApplyTransform(t, new(x, y));
}
