using Vantra;

namespace QVX.Race;

/// <summary>The flame of a burning nitro bottle.</summary>
public sealed class VfxNitro : Component
{
    private bool _isEffectEnabled;

    [Authored] public required ParticleSystem[] Emitters { get; init; }
    [Authored(Optional = true)] public Trail? Trail { get; init; }

    /// <summary>Whether the flame leaves a trail while it burns.</summary>
    [Authored] public bool SwitchToTrail { get; init; }

    public void UpdateNitro(bool isNitroActive)
    {
        if (isNitroActive == _isEffectEnabled) return;
        _isEffectEnabled = isNitroActive;
        foreach (var emitter in Emitters)
        {
            if (isNitroActive) emitter.Play();
            else emitter.Stop();
        }
        if (SwitchToTrail && Trail is not null) Trail.IsEmitting = isNitroActive;
    }
}

/// <summary>The exhaust's backfire. Each burst runs out by itself.</summary>
public sealed class VfxExhaustFire : Component
{
    [Authored] public required ParticleSystem[] Emitters { get; init; }

    public void UpdateFire(bool activate)
    {
        if (!activate) return;
        foreach (var emitter in Emitters) emitter.Play();
    }
}
