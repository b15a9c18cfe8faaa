using Vantra;

namespace QVX.Render;

/// <summary>Gives the particle system beside it another limit on one tier.</summary>
public sealed class QualityMaxParticlesSetter : Component
{
    [Authored] public QualityLevel ChosenQualityLevel { get; set; }
    [Authored] public int MaxParticleCount { get; set; }

    protected override void OnEnable()
    {
        if (Quality.Level == ChosenQualityLevel && Get<ParticleSystem>() is { } particles) particles.MaxParticles = MaxParticleCount;
    }
}
