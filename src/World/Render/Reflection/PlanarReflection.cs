using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// A wet floor. Whenever a camera is about to draw it, the scene is drawn once more, mirrored in its plane, and the
/// picture handed to all shaders. Sleeps on the low tier, where the floor computes what it mirrors.
/// </summary>
public class PlanarReflection : Component
{
    public const float DynamicRange = 8;

    private static readonly PropertyId GlobalPlanarReflectionTexProperty = "global_PlanarReflectionTex";
    private static readonly PropertyId GlobalPlanarReflectionDecompressProperty = "global_PlanarReflectionDecompressFactor";

    private RenderTarget? _reflectionTexture;
    private Camera? _reflectionCamera;
    private Mesh? _fullscreenQuad;
    private Material? _hdrCompressMaterial;
    private ReflectionSmear? _smear;
    private MeshRenderer? _surface;

    /// <summary>Layers that no mirror shows: the wet floors themselves.</summary>
    private static readonly int WaterLayer = Vantra.Layers.Define("GarageEnvironmentWater"), OtherWaterLayer = Vantra.Layers.Define("Water");

    public static class Layers
    {
        /// <summary>What only mirrors show.</summary>
        public static readonly int ReflectionRenderOnly = Vantra.Layers.Define("ReflectionRenderOnly");
    }

    /// <summary>Size of the mirrored picture as a share of the screen.</summary>
    [Authored] public float ResolutionFactor { get; set; } = .5f;
    [Authored] public uint ReflectLayers { get; set; } = ~0u;

    /// <summary>Draws everything in the mirror, if it is set.</summary>
    [Authored(Optional = true)] public Shader? ReplacementShader { get; set; }

    /// <summary>How far below the object the mirror lies.</summary>
    [Authored] public float OffsetY { get; set; } = .5f;
    [Authored(Optional = true)] public StreakyLightsRenderer? StreakyLightsRenderer { get; set; }

    /// <summary>Stores light divided by <see cref="DynamicRange"/>. Our own worlds store its root instead, which keeps
    /// the darks finer.</summary>
    [Authored] public bool ApplyHdrCompression { get; set; }

    /// <summary>Stands for the floor's mesh while it mirrors: its light is then taken at the vertices.</summary>
    [Authored(Optional = true)] public Mesh? FineSurface { get; set; }

    /// <summary>Gives a still scene finer edges than a race.</summary>
    [Authored] public bool InGarage { get; set; }

    /// <summary>The tier changed: starts, stops, or draws with other samples.</summary>
    public void ApplyQuality()
    {
        ReleaseTexture();
        Enabled = Quality.Level > QualityLevel.Low;
    }

    /// <summary>After a change of its layers while it mirrors.</summary>
    public void UpdateEditorParameters()
    {
        if (!_reflectionTexture.Exists()) return;
        SetLayerMasks();
        if (_reflectionCamera.Exists()) _reflectionCamera.CullingMask = ReflectLayers;
    }

    protected override void OnWake()
    {
        Enabled = Quality.Level > QualityLevel.Low;
        if (Enabled) ValidateMeshRenderer();
        SetLayerMasks();
    }

    protected override void OnEnable()
    {
        if (_surface is null) ValidateMeshRenderer();
        _surface!.WillRender += Render;
        SwapSurface();
        Window.Resized += ReleaseTexture;
    }

    protected override void OnDisable()
    {
        Window.Resized -= ReleaseTexture;
        Graphics.SetKeyword("MIRRORED", false);
        if (_surface is not null)
        {
            _surface.WillRender -= Render;
            SwapSurface();
        }
        ReleaseTexture();
        if (_reflectionCamera.Exists()) _reflectionCamera.Object.DestroyNow();
        if (_fullscreenQuad.Exists()) _fullscreenQuad.DestroyNow();
        if (_hdrCompressMaterial.Exists()) _hdrCompressMaterial.DestroyNow();
        Graphics.Globals.Set(GlobalPlanarReflectionTexProperty, (Texture?)null);
    }

    /// <summary>An object without a mesh gets an empty one so large that every camera asks before it draws.</summary>
    private void ValidateMeshRenderer()
    {
        _surface = Get<MeshRenderer>() ?? Object.Add<MeshRenderer>();
        if (!_surface.Mesh.Exists()) _surface.Mesh = new("mirror") { Bounds = new(Vector3.Zero, new(5000)) };
    }

    private void SwapSurface()
    {
        if (FineSurface is not null) (_surface!.Mesh, FineSurface) = (FineSurface, _surface.Mesh);
    }

    private void SetLayerMasks()
    {
        Object.Layer = WaterLayer;
        ReflectLayers &= ~Vantra.Layers.Mask(WaterLayer, OtherWaterLayer);
    }

    private void Render(Camera current)
    {
        var position = Transform.Position - Vector3.UnitY * OffsetY;
        var normal = Transform.Up;
        var camera = PrepareRender(current, position, normal);
        ProcessHdr(camera);
        ProcessStreakyLights(camera);
        Graphics.Globals.Set(GlobalPlanarReflectionTexProperty, _reflectionTexture);
        Graphics.SetKeyword("MIRRORED", true); // each time: another floor may have gone to sleep

        Graphics.SetKeyword("REFLECTION", true);
        camera.Render();
        Graphics.SetKeyword("REFLECTION", false);
        _smear!.Render(_reflectionTexture!, InGarage);
    }

    private Camera PrepareRender(Camera current, Vector3 position, Vector3 normal)
    {
        if (!_reflectionTexture.Exists()) _reflectionTexture = RenderTexturesManager.GetPlanarReflectionRT(ResolutionFactor, InGarage);
        _smear ??= new();
        if (!_reflectionCamera.Exists())
        {
            _reflectionCamera = new() { Enabled = false, Background = Color.Clear };
            _ = new SceneObject("ReflectionCamera") { _reflectionCamera };
        }
        var camera = _reflectionCamera;
        camera.Target = _reflectionTexture;
        (camera.CullingMask, camera.ReplacementShader) = (ReflectLayers, ReplacementShader);
        UpdateCameraModes(current, camera);

        var plane = new Vector4(normal, -Vector3.Dot(position, normal));
        var reflection = PlanarReflectionMath.CalculateReflectionMatrix(plane);
        camera.View = reflection * current.View;
        camera.Projection = PlanarReflectionMath.CalculateObliqueMatrix(
            current.Projection, PlanarReflectionMath.CameraSpacePlane(camera.View, position, normal, 1));

        // Streaks stand level, whatever the mirrored look.
        var angles = current.Transform.EulerAngles;
        camera.Transform.SetPose(Vector3.Transform(current.Transform.Position, reflection), Rotation.Euler(0, angles.Y, angles.Z));
        return camera;
    }

    protected virtual void UpdateCameraModes(Camera src, Camera dest)
    {
        (dest.Far, dest.Near, dest.Orthographic) = (src.Far, src.Near, src.Orthographic);
        (dest.FieldOfView, dest.Aspect, dest.OrthographicSize) = (src.FieldOfView, src.Aspect, src.OrthographicSize);
        dest.LayerCullDistances = src.LayerCullDistances;
    }

    private void ProcessHdr(Camera camera)
    {
        Graphics.Globals.Set(GlobalPlanarReflectionDecompressProperty, ApplyHdrCompression ? DynamicRange : 1);
        if (!ApplyHdrCompression) return;
        _fullscreenQuad ??= FullscreenQuad.CreateSimpleMesh("FullscreenQuad");
        _hdrCompressMaterial ??= new("Q2Z/VFX/HdrCompress") { Color = new(1 / DynamicRange, 1 / DynamicRange, 1 / DynamicRange, 0) };
        Graphics.Draw(_fullscreenQuad, Matrix4x4.Identity, _hdrCompressMaterial, Layers.ReflectionRenderOnly, camera);
    }

    private void ProcessStreakyLights(Camera camera) => StreakyLightsRenderer?.RenderStreaks(camera, Layers.ReflectionRenderOnly);

    private void ReleaseTexture()
    {
        RenderTexturesManager.ReleaseRenderTexture(_reflectionTexture);
        _reflectionTexture = null;
        _smear?.Release();
        _smear = null;
    }
}
