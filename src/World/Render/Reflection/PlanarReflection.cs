using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>
/// A reflecting floor. Whenever a camera is about to draw it, the scene is rendered once more, mirrored in its plane, and the picture is
/// passed to all shaders. Disabled at low quality, where the floor's shader computes what it reflects.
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
    private ReflectionBlur? _smear;
    private MeshRenderer? _surface;

    /// <summary>Layers that are never reflected: the wet floors themselves.</summary>
    private static readonly int WaterLayer = Vantra.Layers.Define("GarageEnvironmentWater"), OtherWaterLayer = Vantra.Layers.Define("Water");

    public static class Layers
    {
        /// <summary>Objects that are visible only in reflections.</summary>
        public static readonly int ReflectionRenderOnly = Vantra.Layers.Define("ReflectionRenderOnly");
    }

    /// <summary>Size of the reflected picture as a share of the screen.</summary>
    [Authored] public float ResolutionFactor { get; set; } = .5f;
    [Authored] public uint ReflectLayers { get; set; } = ~0u;

    /// <summary>Replaces the shaders of everything in the reflection, if set.</summary>
    [Authored(Optional = true)] public Shader? ReplacementShader { get; set; }

    /// <summary>Distance of the mirror plane below the object.</summary>
    [Authored] public float OffsetY { get; set; } = .5f;
    [Authored(Optional = true)] public StreakyLightsRenderer? StreakyLightsRenderer { get; set; }

    /// <summary>
    /// Whether light is stored divided by <see cref="DynamicRange"/>. Our own locations store its square root instead, which is more
    /// precise in the dark.
    /// </summary>
    [Authored] public bool ApplyHdrCompression { get; set; }

    /// <summary>Replaces the floor's mesh while the floor reflects, because its light is then computed per vertex.</summary>
    [Authored(Optional = true)] public Mesh? FineSurface { get; set; }

    /// <summary>Whether the scene is a garage; its reflection has smoother edges than that of a race, because the scene is still.</summary>
    [Authored] public bool InGarage { get; set; }

    /// <summary>Applies a change of the quality level: enables or disables the reflection, and changes its number of samples.</summary>
    public void ApplyQuality()
    {
        ReleaseTexture();
        Enabled = Quality.Level > QualityLevel.Low;
    }

    /// <summary>Applies a change of the layers while the floor reflects.</summary>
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

    /// <summary>
    /// Finds the renderer. An object without a mesh gets an empty one that is so large that every camera raises the event before it
    /// draws.
    /// </summary>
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
        Graphics.SetKeyword("MIRRORED", true); // each time, because another floor may have been disabled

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

        // Streaks stay upright, whatever the pitch of the reflected view.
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
