using Vantra;

namespace QVX.Render;

/// <summary>Changes the limit of the particle system on the same object at one quality level.</summary>
public sealed class QualityMaxParticlesSetter : Component
{
    [Authored] public QualityLevel ChosenQualityLevel { get; set; }
    [Authored] public int MaxParticleCount { get; set; }

    protected override void OnEnable()
    {
        if (Quality.Level == ChosenQualityLevel && Get<ParticleSystem>() is { } particles) particles.MaxParticles = MaxParticleCount;
    }
}
