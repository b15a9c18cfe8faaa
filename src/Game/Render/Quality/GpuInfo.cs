using System.Numerics;

namespace QVX.Render;

public static class GpuInfo
{
    /// <summary>We draw with OpenGL everywhere, so no picture stands upside down.</summary>
    public static bool IsOpenGlCoords => true;

    /// <summary>Maps 0 to 1 onto clip space: scale (X, Y) and offset (Z, W).</summary>
    public static Vector4 GetTexScaleOffset(bool isRenderToBackbuffer) =>
        IsOpenGlCoords || isRenderToBackbuffer ? new(2, 2, -1, -1) : new(2, -2, -1, 1);
}
