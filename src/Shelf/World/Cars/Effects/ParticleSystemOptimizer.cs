using Vantra;

namespace QVX.Race;

/// <summary>Spares the draw of a particle system that has nothing to show.</summary>
public sealed class ParticleSystemOptimizer : Component
{
    private ParticleSystem _system = null!;

    public bool IsRenderingEnabled => _system.Renderer.Enabled;

    protected override void OnWake() => _system = Get<ParticleSystem>()!;

    // The system itself switches its renderer on whenever it is enabled.
    protected override void Update() => _system.Renderer.Enabled = !_system.IsStopped || _system.ParticleCount > 0;
}
