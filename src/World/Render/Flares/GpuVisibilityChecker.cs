using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// Measures how much of each lamp is hidden, for many lamps at once and without ever waiting for the GPU: markers are drawn with the
/// scene, compared into a small texture, and flares read their dimmed colours from another one.
/// </summary>
public sealed class GpuVisibilityChecker
{
    public const int VisibilityIdMaxCount = 1024, ColorMapMaxCount = 2048;
    public const int VisibilityMapWidth = 128, VisibilityMapHeight = 8, ColorMapWidth = 128, ColorMapHeight = 16;

    private ColorPass? _colorPass;
    private VisibilityPass? _visibilityPass;
    private MarkerPass? _markerPass;
    private Camera? _camera;
    private int _matrixFrame = -1;
    private Matrix4x4 _toClip;
    private Vector2 _pixelSize;

    public float VisibilityFactor
    {
        get => _visibilityPass?.VisibilityFactor ?? 1;
        set
        {
            if (_visibilityPass is not null) _visibilityPass.VisibilityFactor = value;
        }
    }

    public void Activate(Camera camera)
    {
        _camera = camera;
        _matrixFrame = -1;
        _colorPass ??= new(ColorMapWidth, ColorMapHeight);
        _visibilityPass ??= new(VisibilityMapWidth, VisibilityMapHeight);
        _markerPass ??= new(VisibilityIdMaxCount);
    }

    public void Destroy()
    {
        _markerPass?.Destroy();
        _visibilityPass?.Destroy();
        _colorPass?.Destroy();
        (_markerPass, _visibilityPass, _colorPass, _camera) = (null, null, null, null);
    }

    public Vector2 GetVisibilityIdTexcoord(int visID) => _visibilityPass!.GetTexcoord(visID);
    public Vector2 GetColorMapTexcoord(int index) => _colorPass!.GetTexcoord(index);

    /// <summary>Sets the lamp that each flare element belongs to.</summary>
    public void SetVisibilityIdForColorPass(ReadOnlySpan<int> visIdTexcoord, int length) =>
        _colorPass?.SetVisibilityId(visIdTexcoord[..Math.Min(visIdTexcoord.Length, length)], GetVisibilityIdTexcoord);

    public void SetColorsForColorPass(ReadOnlySpan<uint> vertexColor) => _colorPass?.SetColors(vertexColor);

    /// <param name="screen">Pixels and depth; far outside for a point behind the camera.</param>
    /// <param name="viewport">0 to 1 and the distance ahead.</param>
    public void FastTransform(out Vector3 screen, out Vector3 viewport, Vector3 v)
    {
        RefreshMatrix();
        var clip = Vector4.Transform(v, _toClip);
        if (_camera is null || clip.W <= .001f)
        {
            (screen, viewport) = (new(-100, -100, 0), new(-100, -100, -1000));
            return;
        }
        viewport = new(.5f + .5f * clip.X / clip.W, .5f + .5f * clip.Y / clip.W, clip.W);
        screen = new(viewport.X * _pixelSize.X, viewport.Y * _pixelSize.Y, MathF.Min(clip.Z / clip.W, 1) - .0001f);
    }

    /// <summary>Requests a check for this frame, and moves the point to the nearest pixel. Ignored for a lamp without an id.</summary>
    public void RequestVisibilityCheck(ref Vector3 screenPoint, int visID)
    {
        screenPoint = new(MathF.Round(screenPoint.X, MidpointRounding.ToEven), MathF.Round(screenPoint.Y, MidpointRounding.ToEven), screenPoint.Z);
        if ((uint)visID >= VisibilityIdMaxCount) return;
        _markerPass?.Request(screenPoint);
        _visibilityPass?.Request(new(screenPoint.X, screenPoint.Y), visID);
    }

    public void RenderVisibilityMeshes(RenderTarget? sceneTexture, Camera sceneCamera, int layer) =>
        _markerPass?.Render(sceneTexture, sceneCamera, layer);

    /// <summary>Draws into the active target.</summary>
    public void UpdateVisibilityTexture(RenderTarget sceneTexture, Texture? previousVisTexture) =>
        _visibilityPass?.Update(sceneTexture, previousVisTexture);

    /// <summary>Draws into the active target.</summary>
    public void UpdateColorTexture(Texture visibilityTexture) => _colorPass?.Update(visibilityTexture);

    /// <summary>Reads the camera's matrix once a frame, because the camera moves.</summary>
    private void RefreshMatrix()
    {
        var frame = GameLoop.Current.FrameNumber;
        if (!_camera.Exists() || _matrixFrame == frame) return;
        _matrixFrame = frame;
        _toClip = _camera.View * _camera.Projection;
        var (width, height) = _camera.PixelSize;
        _pixelSize = new(width, height);
    }
}

/// <summary>Holds the textures for drawing flares.</summary>
public sealed class OffscreenFlaresRenderer(PostProcessorCommon postprocessor)
{
    public RenderTarget OffscreenFlares { get; } = postprocessor.CreateRenderTexture("OffscreenFlares", 4, 4);
    public RenderTarget VisibilityMapA { get; } = CreateMap(postprocessor, "VisibilityMapA", GpuVisibilityChecker.VisibilityMapHeight);
    public RenderTarget VisibilityMapB { get; } = CreateMap(postprocessor, "VisibilityMapB", GpuVisibilityChecker.VisibilityMapHeight);
    public RenderTarget ColorMap { get; } = CreateMap(postprocessor, "ColorMap", GpuVisibilityChecker.ColorMapHeight);

    private static RenderTarget CreateMap(PostProcessorCommon postprocessor, string name, int height) =>
        postprocessor.CreateRenderTextureFixedSize(name, GpuVisibilityChecker.VisibilityMapWidth, height);
}
