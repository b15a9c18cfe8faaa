using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// Renders a small, blurred picture of what lies behind a screen: the scene and the screens below it. Only the topmost blurred screen
/// renders one.
/// </summary>
public sealed class ScreenBlur : Component
{
    public const float MinGaussRadius = .5f;
    public const string ShaderName = "Postprocess/Sample";

    private readonly List<RawImage> _images = [];
    private RenderTarget? _texture, _blurPassRenderTexture;
    private GaussianBlurRenderer? _gaussianBlurRenderer;
    private GaussianBlurSampleCount _currentGaussTaps;
    private ScreenBlurController? _blurController;
    private IDisposable? _frames;
    private int _currentDownsample;
    private bool _blurAll;

    /// <summary>Material for copying the scene, shared by all screens.</summary>
    private sealed class Shared
    {
        public Material? Material { get; set; }
    }

    /// <summary>The picture is this many times smaller than the screen.</summary>
    [Authored] public int Downsample { get; set; } = 8;
    [Authored] public TextureFilter FilterMode { get; set; } = TextureFilter.Bilinear;

    /// <summary>Whether the picture from the moment when the screen opened is kept.</summary>
    [Authored] public bool BlurOneFrame { get; set; }
    [Authored] public bool GaussBlurEnabled { get; set; }
    [Authored] public float GaussianBlurRadius { get; set; } = 3;
    [Authored] public GaussianBlurSampleCount GaussCountTap { get; set; } = GaussianBlurSampleCount.Taps_3;

    /// <summary>Whether the picture was rendered since it was last requested.</summary>
    public bool IsBlurred { get; private set; }

    /// <summary>
    /// Whether the picture is rendered only once. This is also the case if the chain does not render the scene, as there is no picture to
    /// copy from.
    /// </summary>
    public bool IsOneFrameBlur =>
        BlurOneFrame || ScreenBlurController.Stack is { BlurUIQuality: BlurQuality.OneFrameOnly } || PostProcessor.Common.Camera?.ActiveTarget is null;

    private static bool IsDisabled => ScreenBlurController.Stack is null or { BlurUIQuality: BlurQuality.Disabled };

    /// <summary>Renders the picture again in this frame.</summary>
    /// <param name="blurAll">Whether the picture also contains this screen's own content.</param>
    public void ForceUpdate(bool blurAll)
    {
        (_blurAll, IsBlurred) = (blurAll, false);
        Graphics.RequestRedraw();
    }

    /// <summary>Shows the picture on an image from now on.</summary>
    public void AddImage(RawImage image)
    {
        _images.Add(image);
        if (_texture is not null) image.Texture = _texture;
    }

    protected override void OnWake() => _blurController = Get<ScreenBlurController>();

    protected override void OnEnable()
    {
        _frames = GameLoop.Current.Register(FrameStage.BeforeRender, 100, Render); // after the scene
        Vantra.Window.Resized += ReleaseTextures;
        if (IsDisabled) return;
        CreateTextures();
        if (IsOneFrameBlur) IsBlurred = false;
    }

    protected override void OnDisable()
    {
        _frames?.Dispose();
        Vantra.Window.Resized -= ReleaseTextures;
        ReleaseTextures();
    }

    private void CreateTextures()
    {
        if (_texture is not null) return;
        var factor = 1f / Math.Max(Downsample, 1);
        _texture = RenderTexturesManager.CreateOffscreenRenderTexture($"UI Blur RT {Object.Name}", factor, factor);
        if (GaussBlurEnabled)
            _blurPassRenderTexture = RenderTexturesManager.CreateOffscreenRenderTexture($"UI Gauss Blur RT {Object.Name}", factor, factor);
        _currentDownsample = Downsample;
        foreach (var image in _images) image.Texture = _texture;
        IsBlurred = false;
    }

    private void ReleaseTextures()
    {
        foreach (var image in _images) image.Texture = null;
        RenderTexturesManager.ReleaseRenderTexture(_texture);
        RenderTexturesManager.ReleaseRenderTexture(_blurPassRenderTexture);
        (_texture, _blurPassRenderTexture) = (null, null);
    }

    private void Render()
    {
        if (IsDisabled || IsOneFrameBlur && IsBlurred && _texture is not null) return;
        var stack = ScreenBlurController.Stack!;
        if (_blurController is null || stack.CurrentBlurInStackIndex != _blurController.StackIndex) return;
        RefreshTextures();

        var chain = PostProcessor.Common;
        chain.InitComponents(isUltra: chain.IsUltraQuality);
        var outer = Graphics.Target;
        CopyScene(chain);
        stack.RenderBlurUI(_texture!, _blurAll);
        if (GaussBlurEnabled) ApplyGaussianBlur(chain);
        Graphics.Target = outer;
        (IsBlurred, _blurAll) = (true, false);
    }

    private void RefreshTextures()
    {
        if (_texture is not null &&
            (Downsample != _currentDownsample || FilterMode != _texture.Filter || GaussBlurEnabled && _blurPassRenderTexture is null))
            ReleaseTextures();
        CreateTextures();
        if (!GaussBlurEnabled || GaussCountTap != _currentGaussTaps) _gaussianBlurRenderer = null;
    }

    private void CopyScene(PostProcessorCommon chain)
    {
        if (GraphicsController.ActiveInstance?.MainCamera is not { } camera || !camera.Exists())
        {
            Graphics.Target = _texture;
            Graphics.Clear(Color.Black);
            return;
        }
        if (camera.ActiveTarget is { } drawn)
        {
            Copy(chain, drawn);
            return;
        }
        var picture = RenderTexturesManager.CreateCameraRT();
        camera.Render(picture);
        Copy(chain, picture);
        RenderTexturesManager.ReleaseRenderTexture(picture);
    }

    private void Copy(PostProcessorCommon chain, RenderTarget picture)
    {
        var material = CopyMaterial();
        MaterialSetupUtils.SetTexelSize(material, _texture!);
        chain.Blit(_texture, picture, material, FilterMode);
    }

    private void ApplyGaussianBlur(PostProcessorCommon chain)
    {
        if (_gaussianBlurRenderer is not { Exists: true }) _gaussianBlurRenderer = new(chain, GaussCountTap);
        _currentGaussTaps = GaussCountTap;
        if (GaussianBlurRadius > MinGaussRadius)
            _gaussianBlurRenderer.ApplyBlur(_texture!, _blurPassRenderTexture!, _texture!, GaussianBlurRadius, 1, blurAlpha: true);
    }

    private Material CopyMaterial()
    {
        var shared = GameLoop.Current.Part<Shared>();
        if (shared.Material.Exists()) return shared.Material;
        shared.Material = new(ShaderName);
        if (shared.Material.Shader is null) Log.Error($"Can't find shader: {Object.Name}");
        shared.Material.SetKeyword("OPAQUE", true);
        shared.Material.Values.Set(Snid.VtxTransform, GpuInfo.GetTexScaleOffset(isRenderToBackbuffer: false));
        return shared.Material;
    }
}
