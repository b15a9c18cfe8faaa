using Vantra;

namespace QVX.Race;

/// <summary>Spares the draw of a particle system that has nothing to show.</summary>
public sealed class ParticleSystemOptimizer : Component
{
    private ParticleSystem _system = null!;

    public bool IsRenderingEnabled { get; private set; }

    protected override void OnWake()
    {
        _system = Get<ParticleSystem>()!;
        _system.Renderer.Enabled = false;
    }

    protected override void Update()
    {
        var hasSomething = !_system.IsStopped || _system.ParticleCount > 0;
        if (hasSomething == IsRenderingEnabled) return;
        _system.Renderer.Enabled = IsRenderingEnabled = hasSomething;
    }
}
