using QVX.Render;
using Vantra;

namespace QVX.UI;

/// <summary>Reduces the saturation of the scene behind a screen after a defeat, until the scene is unloaded.</summary>
public sealed class SceneSaturation : Component
{
    private const float Seconds = .3f;

    private PostProcessor? _postProcessor;

    /// <summary>1 for all colours, 0 for none.</summary>
    public float Saturation { get; set; } = 1;

    protected override void OnEnable() => _postProcessor = Scenes.Find<PostProcessor>();

    protected override void Update()
    {
        if (!_postProcessor.Exists()) return;
        var step = GameTime.UnscaledDelta / Seconds;
        _postProcessor.SaturationFactor += Math.Clamp(Saturation - _postProcessor.SaturationFactor, -step, step);
    }
}
