using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>What the chain needs to know about the car that it follows.</summary>
public interface IPostProcessorCar
{
    float SpeedKmh { get; }
    Vector3 Position { get; }
}

/// <summary>The settings that a scene's post-processor passes to the chain for one frame.</summary>
public readonly record struct PostProcessorFrame(
    float BloomIntensity, float BloomTreshold, float BloomSaturationFactor, float BloomBoost, float BloomBlurSoftness,
    float HdrRange, float HdrLinearity, bool InvertMotionBlur, int Layer);

/// <summary>
/// The post-processing chain, one per game: renders the main camera into a texture, extracts the glow, adds blur at high quality, and
/// combines everything on the screen. The blurred background of popups uses its passes.
/// </summary>
public sealed class PostProcessorCommon : IDisposable
{
    public const string WriteBloomOnlyKeyword = "WRITE_BLOOM_ONLY", WriteBloomAndDepthKeyword = "WRITE_BLOOM_AND_DEPTH";

    private readonly GpuVisibilityChecker _gpuVisibilityChecker = new();
    private readonly List<Material> _materials = [];
    private readonly List<RenderTarget> _renderTextures = [];
    private Mesh? _fullScreenMesh;
    private PostProcessorRenderer? _ppRenderer;
    private SceneDownsampler? _downsampler;
    private BloomRenderer? _bloomRenderer;
    private DepthOfFieldRenderer? _dofRenderer;
    private MotionBlurRenderer? _motionBlurRenderer;
    private OffscreenFlaresRenderer? _offscreenFlaresRenderer;
    private ColorCorrectionBlender? _colorCorrectionBlender;
    private IPostProcessorCar? _car;
    private Camera? _mainCamera, _quadCamera;
    private bool _isUltraQuality, _builtForUltra;
    private (QualityLevel Tier, float WorldShare) _builtFor;
    private Action? _reactivate; // null while the chain only provides passes to others

    /// <summary>Whether the cars are blurred instead of the world.</summary>
    public bool IsSlowMotionEffectActive { get; private set; }

    /// <summary>Whether the chain is built for ultra quality.</summary>
    public bool IsUltraQuality => _builtForUltra;

    public Camera? Camera => _mainCamera;
    public float CarSpeedKmh => _car?.SpeedKmh ?? 0;

    /// <summary>Measures how much of each flaring lamp is visible.</summary>
    public GpuVisibilityChecker VisibilityChecker => _gpuVisibilityChecker;

    /// <summary>Renders the flares; null before the chain was created.</summary>
    public OffscreenFlaresRenderer? Flares => _offscreenFlaresRenderer;

    public PostProcessorDebugger? Debugger { get; set; }
    public IReadOnlyList<RenderTarget> RenderTextures => _renderTextures;

    /// <summary>Creates textures and materials for ultra quality or for all others, and first releases those of the other kind.</summary>
    public void InitComponents(bool isUltra)
    {
        if (_fullScreenMesh is not null && _builtForUltra == isUltra) return;
        ReleaseComponents();
        (_builtForUltra, _builtFor) = (isUltra, (Quality.Level, Quality.RenderScale));
        _fullScreenMesh = FullscreenTriangle.Create("FullscreenTriangle");
        _ppRenderer = new(this, isUltra);
        _downsampler = SceneDownsampler.Create(this, _ppRenderer.CameraRT, bloomOnly: !isUltra);
        _bloomRenderer = new(this);
        _offscreenFlaresRenderer = new(this);
        if (!isUltra) return;
        _dofRenderer = new(this);
        _motionBlurRenderer = new(this);
    }

    public void Activate(ColorCorrectionSettings defaultColorCorrection, Camera mainCamera, Camera quadCamera, IPostProcessorCar? car, bool isUltra)
    {
        // Depth of field is part of a scene's picture, so depth is rendered at every quality level that has the chain.
        var hasDepth = isUltra || DepthOfFieldEffect.ActiveInstance is not null;
        if (_builtFor != (Quality.Level, Quality.RenderScale)) ReleaseComponents(); // changed while no scene was shown
        InitComponents(hasDepth);
        _car = car;
        _colorCorrectionBlender = new(defaultColorCorrection);
        _mainCamera = mainCamera;
        mainCamera.Target = _ppRenderer!.CameraRT;
        mainCamera.Enabled = false;
        _quadCamera = quadCamera;
        quadCamera.Object.SetActive(true);
        quadCamera.Transform.Position = new(0, 1000, 0);
        _gpuVisibilityChecker.Activate(mainCamera);
        _isUltraQuality = isUltra;
        Graphics.SetKeyword(WriteBloomAndDepthKeyword, hasDepth);
        Graphics.SetKeyword(WriteBloomOnlyKeyword, !hasDepth);

        _reactivate = () => Activate(defaultColorCorrection, mainCamera, quadCamera, car, isUltra);
        Window.Resized -= Rebuild;
        Window.Resized += Rebuild;
    }

    public void Deactivate()
    {
        _reactivate = null;
        Graphics.SetKeyword(WriteBloomAndDepthKeyword, false);
        Graphics.SetKeyword(WriteBloomOnlyKeyword, false);
    }

    /// <summary>Frees everything; the main camera draws to the screen again.</summary>
    public void Cleanup()
    {
        Deactivate();
        Window.Resized -= Rebuild;
        if (_mainCamera.Exists())
        {
            _mainCamera.Target = null;
            _mainCamera.Enabled = true;
        }
        _mainCamera = null;
        ReleaseComponents();
        _gpuVisibilityChecker.Destroy();
    }

    /// <summary>Renders a frame up to the last step, which waits for the quad camera.</summary>
    public void RenderFrame(in PostProcessorFrame frame)
    {
        if (!_mainCamera.Exists() || _ppRenderer is null) return;
        if (!_isUltraQuality && _builtForUltra != (DepthOfFieldEffect.ActiveInstance is not null)) _reactivate?.Invoke();
        _gpuVisibilityChecker.RenderVisibilityMeshes(_ppRenderer.CameraRT, _mainCamera, frame.Layer);
        var dof = DepthOfFieldEffect.ActiveInstance;
        var motionBlur = _isUltraQuality ? MotionBlurEffect.ActiveInstance : null;
        if (_builtForUltra)
            Graphics.Globals.Set(Snid.DepthPackAlphaConst,
                dof is not null ? DepthOfFieldRenderer.PreparePackAlphaConst(dof)
                : motionBlur is not null ? MotionBlurRenderer.PreparePackAlphaConst(motionBlur, !IsSlowMotionEffectActive)
                : default);
        _mainCamera.Render();
        IsSlowMotionEffectActive = frame.InvertMotionBlur;

        var outer = Graphics.Target;
        var small = _downsampler!.Render(frame.BloomTreshold, frame.BloomIntensity);
        var bloom = _bloomRenderer!.Render(small.Brightpass_4x4, frame.BloomSaturationFactor, frame.BloomBoost, frame.BloomBlurSoftness);
        RenderTarget? blur = null;
        if (dof is not null)
            blur = _dofRenderer!.Render(small.ColorDepth_4x4!, small.Brightpass_4x4, bloom, dof);
        else if (motionBlur is not null)
            blur = _motionBlurRenderer!.Render(small.ColorDepth_4x2!, small.Brightpass_4x2!, bloom, CarSpeedKmh, _mainCamera, motionBlur);
        _ppRenderer.PreCompose(small.ColorDepth_4x2, blur, bloom, _bloomRenderer.Wide, VignetteEffect.ActiveInstance,
            CarSpeedKmh, _mainCamera, frame.HdrRange, frame.HdrLinearity);
        Graphics.Target = outer;
    }

    /// <summary>Called after each camera. After the quad camera, it draws the picture to the screen, below the interface.</summary>
    public void Compose(Camera rendered, float saturationFactor, float effectsCrossFadeTime, ColorCorrectionSettings defaultColorCorrection)
    {
        if (rendered != _quadCamera) return;
        if (!_mainCamera.Exists() || _ppRenderer is null)
        {
            Graphics.Clear(Color.Black);
            return;
        }
        var point = _car?.Position ?? _mainCamera.Transform.Position;
        var target = PostProcessorVolume.Find(point)?.ColorCorrection?.Settings ?? defaultColorCorrection;
        var settings = _colorCorrectionBlender!.Blend(target, GameTime.Delta, effectsCrossFadeTime);
        var outer = Graphics.Target;
        if (Debugger is { Mode: not PostProcessorDebugger.DebugMode.None }) Debugger.Draw(this);
        else _ppRenderer.FinalCompose(settings, saturationFactor);
        Graphics.Target = outer;
    }

    /// <summary>
    /// Creates a material of the chain, which lives until the next clean-up. A missing shader is logged, but does not stop the chain.
    /// </summary>
    public Material CreateMaterial(string shaderName, bool isRenderToBackbuffer)
    {
        var material = new Material(shaderName);
        if (material.Shader is null) Log.Error($"Can't find shader: {shaderName}");
        material.Values.Set(Snid.VtxTransform, GpuInfo.GetTexScaleOffset(isRenderToBackbuffer));
        _materials.Add(material);
        return material;
    }

    public RenderTarget CreateRenderTexture(string textureName, int downsampleWidthFactor, int downsampleHeightFactor) =>
        Track(RenderTexturesManager.CreateOffscreenRenderTexture(textureName, 1f / downsampleWidthFactor, 1f / downsampleHeightFactor));

    public RenderTarget CreateRenderTextureFixedSize(string textureName, int width, int height) =>
        Track(RenderTexturesManager.CreateOffscreenRenderTextureFixedSize(textureName, width, height));

    public RenderTarget CreateCameraRenderTexture() => Track(RenderTexturesManager.CreateCameraRT());

    /// <summary>Draws a full-screen pass.</summary>
    /// <param name="destination">Null for the screen.</param>
    public void Blit(RenderTarget? destination, Texture? source, Material mat, TextureFilter filterMode, int materialPass = 0, Mesh? customMesh = null)
    {
        Graphics.Target = destination;
        BlitRenderMesh(source, mat, filterMode, materialPass, customMesh);
    }

    /// <summary>Draws a full-screen pass into two targets at once.</summary>
    public void Blit(RenderTarget first, RenderTarget second, Texture? source, Material mat, TextureFilter filterMode)
    {
        Graphics.SetTargets(first, second);
        BlitRenderMesh(source, mat, filterMode, 0, null);
    }

    /// <summary>Draws over the existing contents of the destination; the shader defines how they are blended.</summary>
    public void BlitOver(RenderTarget destination, Texture source, Material mat)
    {
        Graphics.Target = destination;
        MaterialSetupUtils.SetTexture(mat, Snid.MainTex, source, TextureFilter.Bilinear);
        Graphics.DrawNow(_fullScreenMesh!, Matrix4x4.Identity, mat);
    }

    public void Dispose() => ReleaseComponents();

    private void BlitRenderMesh(Texture? source, Material mat, TextureFilter filterMode, int materialPass, Mesh? customMesh)
    {
        // The pass covers the whole target. In development builds, one that fails is visible at once.
        if (AppInfo.IsDevelopment) Graphics.Clear(Color.Red);
        MaterialSetupUtils.SetTexture(mat, Snid.MainTex, source, filterMode);
        Graphics.DrawNow(customMesh ?? _fullScreenMesh!, Matrix4x4.Identity, mat, materialPass);
    }

    private RenderTarget Track(RenderTarget texture)
    {
        _renderTextures.Add(texture);
        return texture;
    }

    private void ReleaseComponents()
    {
        _fullScreenMesh?.DestroyNow();
        _fullScreenMesh = null;
        foreach (var material in _materials) material.DestroyNow();
        _materials.Clear();
        foreach (var texture in _renderTextures) RenderTexturesManager.ReleaseRenderTexture(texture);
        _renderTextures.Clear();
        (_ppRenderer, _downsampler, _bloomRenderer) = (null, null, null);
        (_dofRenderer, _motionBlurRenderer, _offscreenFlaresRenderer) = (null, null, null);
    }

    /// <summary>Creates all textures again after the window's size has changed.</summary>
    private void Rebuild()
    {
        ReleaseComponents();
        if (_reactivate is not null && _mainCamera.Exists() && _quadCamera.Exists()) _reactivate();
        else InitComponents(_builtForUltra);
    }
}
