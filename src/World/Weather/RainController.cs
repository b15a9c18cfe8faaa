using QVX;
using QVX.Race;
using QVX.Render;
using Vantra;
using Vyro;

namespace Util;

/// <summary>
/// Rain on wet asphalt: streaks in the air, drops on the lens, spray behind the wheels, and paler colours. The low quality level has only
/// the streaks. Created by the race's graphics controller, and again when the quality level changes.
/// </summary>
public sealed class RainController : Component, ISceneRain
{
    private readonly List<SceneObject> _splashes = [];
    private PostProcessor? _postProcessor;
    private float _defaultGlobalSaturation;

    /// <summary>Saturation of the whole picture while it rains.</summary>
    [Authored] public float GlobalSaturation { get; init; } = .94f;

    [Address("DownTown/Rain_Scene")] private static SceneObject DownTown() => Create();
    [Address("DragStripV2/Rain_Scene")] private static SceneObject Strip() => Create();

    public void Init(Transform? container, PostProcessor pp, MeshRenderer? screenQuad)
    {
        (_postProcessor, _defaultGlobalSaturation) = (pp, pp.SaturationFactor);
        pp.SaturationFactor = GlobalSaturation;
        if (Quality.Level == QualityLevel.Low) return;
        Object.Add(new ScreenDrops());
        foreach (var car in Scenes.FindAll<VYROCar>())
        {
            if (WheelSplashesController.Create(car) is not { } splashes) continue;
            car.Object.Add(splashes);
            _splashes.Add(splashes);
        }
    }

    protected override void OnDestroy()
    {
        if (_postProcessor.Exists()) _postProcessor.SaturationFactor = _defaultGlobalSaturation;
        foreach (var splashes in _splashes)
            if (splashes.Exists()) splashes.Destroy();
    }

    private static SceneObject Create() => new("rain") { new RainController(), new Rain() };
}
