using Vantra;

namespace QVX.Render;

/// <summary>Takes its object out of the scene below a tier.</summary>
public sealed class QualitySettingsLimiter : Component
{
    [Authored] public QualityLevel MinimalQualityLevel { get; set; }

    protected override void OnWake()
    {
        if (Quality.Level < MinimalQualityLevel) Object.DestroyNow();
    }
}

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
