using Vantra;

namespace QVX.Race;

/// <summary>Particle effects of a gear shift, triggered by animations.</summary>
public sealed class VfxGearUp : Component
{
    [Authored] public ParticleSystem[] EmittersOnStart { get; init; } = [];
    [Authored] public ParticleSystem[] EmittersInRace { get; init; } = [];

    public void PlayOnStart()
    {
        foreach (var emitter in EmittersOnStart) emitter.Play();
    }

    public void PlayInRace()
    {
        foreach (var emitter in EmittersInRace) emitter.Play();
    }

    public void StopAllEmitters()
    {
        foreach (var emitter in EmittersOnStart.Concat(EmittersInRace)) emitter.Stop();
    }
}
