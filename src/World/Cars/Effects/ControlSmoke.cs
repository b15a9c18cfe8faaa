using Vantra;

namespace QVX.Race;

/// <summary>Sets the density of a burnout's smoke, relative to its template: 1 leaves it as it is. Repeated calls do not accumulate.</summary>
public sealed class ControlSmoke : Component
{
    private const int FewestParticles = 10;

    private readonly List<ParticleParameterCache> _cache = [];
    private float _value = 1;

    private readonly record struct ParticleParameterCache(ParticleSystem System, float Lifetime, float Speed, int MaxParticles);

    [Authored] public required ParticleSystem SmokeRing { get; init; }
    [Authored] public required ParticleSystem SmokeTail { get; init; }

    public void SetDensity(float value)
    {
        _value = value;
        ForceUpdate();
    }

    public void ForceUpdate()
    {
        foreach (var (system, lifetime, speed, maxParticles) in _cache)
        {
            system.StartLifetimeMultiplier = lifetime * _value;
            system.StartSpeedMultiplier = speed * _value;
            system.MaxParticles = (int)MathF.Max(FewestParticles, maxParticles * _value);
        }
    }

    /// <summary>Reads the limits as late as this, because the quality level may have changed them.</summary>
    protected override void OnStart()
    {
        foreach (var system in (ReadOnlySpan<ParticleSystem>)[SmokeRing, SmokeTail])
            _cache.Add(new(system, system.StartLifetimeMultiplier, system.StartSpeedMultiplier, system.MaxParticles));
        ForceUpdate();
    }

    protected override void OnDestroy() => SetDensity(1);
}
