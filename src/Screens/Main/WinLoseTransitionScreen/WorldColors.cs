using QVX.Render;
using Vantra;

namespace QVX.UI;

/// <summary>After a defeat the world behind the screen has fewer colours, until its scene goes.</summary>
public sealed class WorldColors : Component
{
    private const float Seconds = .3f;

    private PostProcessor? _chain;

    /// <summary>1 for all colours, 0 for none.</summary>
    public float Saturation { get; set; } = 1;

    protected override void OnEnable() => _chain = Scenes.Find<PostProcessor>();

    protected override void Update()
    {
        if (!_chain.Exists()) return;
        var step = GameTime.UnscaledDelta / Seconds;
        _chain.SaturationFactor += Math.Clamp(Saturation - _chain.SaturationFactor, -step, step);
    }
}
