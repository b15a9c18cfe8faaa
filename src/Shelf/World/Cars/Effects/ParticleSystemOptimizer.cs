using Vantra;

namespace QVX.Race;

/// <summary>Skips the draw call of a particle system that has no particles.</summary>
public sealed class ParticleSystemOptimizer : Component
{
    private ParticleSystem _system = null!;

    public bool IsRenderingEnabled => _system.Renderer.Enabled;

    protected override void OnWake() => _system = Get<ParticleSystem>()!;

    // The particle system enables its renderer again whenever it is enabled itself.
    protected override void Update() => _system.Renderer.Enabled = !_system.IsStopped || _system.ParticleCount > 0;
}
