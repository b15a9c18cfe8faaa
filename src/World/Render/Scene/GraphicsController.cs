using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The fog of a scene, as the graphics controller uses it.</summary>
public interface ISceneFog
{
    bool Enabled { get; set; }

    /// <param name="isWetAsphalt">Null outside of races.</param>
    void Init(Camera camera, bool? isWetAsphalt);
}

/// <summary>Applies the quality level to a scene: shader keywords, fog, which camera draws, and how the chain is built.</summary>
public class GraphicsController : Component
{
    public const string HighQualityShaders = "HIGH_QUALITY", MediumQualityShaders = "MEDIUM_QUALITY";

    private static readonly PropertyId LightProbeMultiplierId = "_LightProbeMultiplier", ShadowColId = "_ShadowCol", ZeroMatrixId = "_ZeroMatrix";
    private static readonly PropertyId LightColorId = "global_LightColor0", LightDirectionId = "global_LightDirection0";
    private static readonly PropertyId LightmapMultiplyId = "_LightmapMultiply", LightmapOffsetId = "_LightmapOffset";

    private Transform? _carContainer;
    private bool? _isWetAsphalt;
    private IPostProcessorCar? _carRace;

    private sealed class Active
    {
        public GraphicsController? Instance { get; set; }
    }

    /// <summary>The controller that was enabled last.</summary>
    public static GraphicsController? ActiveInstance => GameLoop.Current.Part<Active>().Instance;

    [Authored] public required Camera MainCamera { get; init; }
    [Authored] public required Camera QuadCamera { get; init; }
    [Authored] public required PostProcessor PostProcessor { get; init; }
    [Authored(Optional = true)] public Transform? MotionBlurStaticCenter { get; set; }
    [Authored(Optional = true)] public ISceneFog? FogController { get; set; }

    /// <summary>Colour of the ground in the shadow directly below a car.</summary>
    [Authored] public Color CarShadowColor { get; set; } = Color.Black;

    // For locations with baked light. Our own compute their light from their lamps, and none of their shaders reads these values.
    [Authored(Optional = true)] public DirectionalLight? RuntimeDirectionalLight { get; set; }
    [Authored] public float LightprobeMultiply { get; set; } = 1;
    [Authored] public float LightmapMultiply { get; set; } = 1;
    [Authored] public float LightmapOffset { get; set; }

    /// <summary>Applies the current quality level.</summary>
    /// <param name="carRace">The car that the chain follows.</param>
    public virtual void Init(Transform? carContainer, bool? isWetAsphalt, IPostProcessorCar? carRace)
    {
        (_carContainer, _isWetAsphalt, _carRace) = (carContainer, isWetAsphalt, carRace);
        var level = Quality.Level;
        Quality.SetPreset((int)level);
        Graphics.SetKeyword(MediumQualityShaders, level >= QualityLevel.Medium);
        Graphics.SetKeyword(HighQualityShaders, level == QualityLevel.High);
        if (level == QualityLevel.Low)
        {
            // The chain is created nevertheless, because the blurred background of popups uses it.
            PostProcessor.Activate(MainCamera, QuadCamera, carRace, isUltra: false);
            QuadCamera.Object.SetActive(false);
            MainCamera.Enabled = true;
            MainCamera.Target = null;
            if (FogController is not null) FogController.Enabled = false;
            PostProcessor.Deactivate();
            return;
        }
        FogController?.Init(MainCamera, isWetAsphalt);
        QuadCamera.Object.SetActive(true);
        // Motion blur is worth its two small passes at medium quality, too.
        PostProcessor.Activate(MainCamera, QuadCamera, carRace, isUltra: level == QualityLevel.High || MotionBlurEffect.ActiveInstance is not null);
    }

    /// <summary>Changes the quality level.</summary>
    /// <param name="overrideAuto">Whether the player has selected the level, which is then stored and no longer changed automatically.</param>
    public void ApplyQuality(QualityLevel qualityLevel, bool overrideAuto)
    {
        var settings = Quality.Settings;
        if (settings.QualityLevel == qualityLevel) return;
        PostProcessor.Cleanup();
        settings.QualityLevel = qualityLevel;
        if (overrideAuto)
        {
            Quality.RenderScale = 1;
            settings.IsQualityLevelSetByPlayer = true;
            settings.Save();
        }
        ForceReinit(detectQuality: false);
    }

    /// <summary>Renders the world at a lower resolution from now on.</summary>
    public void SetRenderScale(float renderScale)
    {
        PostProcessor.Cleanup();
        Quality.RenderScale = renderScale;
        ForceReinit(detectQuality: false);
    }

    /// <summary>Applies the stored quality level again, with the car and the road that the scene was initialised with.</summary>
    public void ForceReinit(bool detectQuality)
    {
        if (detectQuality) DependencyInjector.Resolve<GPUQualitySettings>().DetectQualitySettings();
        SetupLightingVariables();
        foreach (var mirror in Scenes.FindAll<PlanarReflection>(includeInactive: true).ToArray()) mirror.ApplyQuality();
        Init(_carContainer ?? MotionBlurStaticCenter, _isWetAsphalt, _carRace);
    }

    protected override void OnWake() => SetupLightingVariables();

    protected override void OnEnable()
    {
        GameLoop.Current.Part<Active>().Instance = this;
        InitOnEnable();
    }

    protected override void OnDisable()
    {
        if (ActiveInstance == this) GameLoop.Current.Part<Active>().Instance = null;
    }

    protected virtual void InitOnEnable()
    {
        SetupLightingVariables();
        Init(MotionBlurStaticCenter, null, null);
    }

    private void SetupLightingVariables()
    {
        var globals = Graphics.Globals;
        globals.Set(ZeroMatrixId, default(Matrix4x4));
        globals.Set(LightmapMultiplyId, LightmapMultiply);
        globals.Set(LightmapOffsetId, LightmapOffset);
        globals.Set(LightProbeMultiplierId, LightprobeMultiply);
        globals.Set(ShadowColId, CarShadowColor);
        globals.Set(LightColorId, RuntimeDirectionalLight is { } light ? light.Color * light.Intensity : Color.Black);
        globals.Set(LightDirectionId, RuntimeDirectionalLight is { } lamp ? new Vector4(-lamp.Transform.Forward, 0) : Vector4.Zero);
    }
}
