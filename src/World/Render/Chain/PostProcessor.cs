using Vantra;

namespace QVX.Render;

/// <summary>Enables the post-processing chain for a scene and holds its settings. The scene's graphics controller activates it.</summary>
public sealed class PostProcessor : Component
{
    private static readonly PropertyId ExcludeId = Snid.ExcludeFromMotionBlur;
    private static readonly ColorCorrectionSettings Plain = new();

    private IDisposable? _frames;
    private Camera? _mainCamera;

    /// <summary>The post-processing chain of the running game.</summary>
    public static PostProcessorCommon Common => GameLoop.Current.Part<PostProcessorCommon>();

    /// <summary>Whether the cars are blurred instead of the world, for slow motion.</summary>
    public static bool InvertMotionBlur
    {
        get => GameLoop.Current.Part<Switches>().InvertMotionBlur;
        set => GameLoop.Current.Part<Switches>().InvertMotionBlur = value;
    }

    private sealed class Switches
    {
        public bool InvertMotionBlur { get; set; }
    }

    [Authored] public float BloomIntensity { get; set; } = 1;
    [Authored] public float BloomTreshold { get; set; } = .2f;
    [Authored] public float BloomBoost { get; set; } = 2;
    [Authored] public float BloomSaturationFactor { get; set; } = 1;
    [Authored] public float BloomBlurSoftness { get; set; } = 2.5f;
    [Authored] public float HdrRange { get; set; } = 2;
    [Authored] public float HdrLinearity { get; set; } = 1;
    [Authored(Optional = true)] public ColorCorrectionAsset? DefaultColorCorrection { get; set; }
    [Authored] public float EffectsCrossFadeTime { get; set; } = .2f;

    /// <summary>Lowered by rain.</summary>
    public float SaturationFactor { get; set; } = 1;

    /// <summary>Whether motion blur is active. Depth of field takes precedence over it.</summary>
    public static bool IsMotionBlurActive => MotionBlurEffect.ActiveInstance is not null && DepthOfFieldEffect.ActiveInstance is null;

    private ColorCorrectionSettings Colors => DefaultColorCorrection?.Settings ?? Plain;

    /// <summary>Excludes all materials of an object from motion blur: cars stay sharp at any speed.</summary>
    public static void ExcludeFromMotionBlur(SceneObject target)
    {
        foreach (var renderer in target.GetAllBelow<MeshRenderer>(includeInactive: true))
            foreach (var material in renderer.Materials)
                if (material.Exists()) material.Values.Set(ExcludeId, 1);
    }

    public void Activate(Camera mainCamera, Camera quadCamera, IPostProcessorCar? car, bool isUltra)
    {
        _mainCamera = mainCamera;
        Common.Activate(Colors, mainCamera, quadCamera, car, isUltra);
        Enabled = true;
    }

    public void Deactivate()
    {
        Common.Deactivate();
        Enabled = false;
    }

    public void Cleanup() => Common.Cleanup();

    protected override void OnEnable()
    {
        _frames = GameLoop.Current.Register(FrameStage.BeforeRender, 0, RenderFrame);
        Camera.Rendered += Compose;
    }

    protected override void OnDisable()
    {
        _frames?.Dispose();
        Camera.Rendered -= Compose;
    }

    /// <summary>Cleans up, unless the chain serves another scene by now.</summary>
    protected override void OnDestroy()
    {
        if (Common.Camera is null || Common.Camera == _mainCamera) Cleanup();
    }

    private void RenderFrame() => Common.RenderFrame(new(BloomIntensity, BloomTreshold, BloomSaturationFactor, BloomBoost,
        BloomBlurSoftness, HdrRange, HdrLinearity, InvertMotionBlur, Object.Layer));

    private void Compose(Camera camera) => Common.Compose(camera, SaturationFactor, EffectsCrossFadeTime, Colors);
}
