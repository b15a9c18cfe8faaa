using Vantra;

namespace QVX.Render;

/// <summary>
/// Creates and releases the render targets of all passes. All have the same format; the number of samples depends on the quality level.
/// </summary>
public static class RenderTexturesManager
{
    /// <summary>Size of the window, or a share of it on slow GPUs, rounded up to a multiple of four.</summary>
    public static int ScreenWidth => AdjustOffscreenDimension((int)(Graphics.ScreenSize.Width * Quality.RenderScale));
    public static int ScreenHeight => AdjustOffscreenDimension((int)(Graphics.ScreenSize.Height * Quality.RenderScale));

    public static int AdjustOffscreenDimension(int dimension) => (dimension + 3) & ~3;

    public static bool MsaaEnabled => Quality.Level == QualityLevel.High;

    /// <summary>Used only if <see cref="MsaaEnabled"/>.</summary>
    public static int CameraMsaaLevel => Quality.Level == QualityLevel.High ? 4 : 2;

    public static int GetReflectionMssaLevel(bool garage) => Quality.Level == QualityLevel.High && garage ? 4 : 2;

    public static RenderTarget CreateCameraRT() =>
        CreateWithDepth("CameraRT", ScreenWidth, ScreenHeight, CameraMsaaLevel);

    public static RenderTarget GetPlanarReflectionRT(float resolutionFactor, bool inGarage) =>
        CreateWithDepth("PlanarReflectionRT", (int)(ScreenWidth * resolutionFactor), (int)(ScreenHeight * resolutionFactor),
            GetReflectionMssaLevel(inGarage));

    public static RenderTarget CreateOffscreenRenderTexture(string name, float resolutionFactorX, float resolutionFactorY) =>
        new(name, (int)(ScreenWidth * resolutionFactorX), (int)(ScreenHeight * resolutionFactorY));

    public static RenderTarget CreateOffscreenRenderTextureFixedSize(string name, int width, int height) => new(name, width, height);

    public static void ReleaseRenderTexture(RenderTarget? texture) => texture?.DestroyNow();

    private static RenderTarget CreateWithDepth(string name, int width, int height, int samples)
    {
        var texture = new RenderTarget(name, width, height, depthBits: 24, MsaaEnabled ? samples : 1);
        Log.Debug($"Msaa enabled {MsaaEnabled} level {texture.Samples}");
        return texture;
    }
}
