using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Smoke whose density follows the skid volume of a wheel. Inactive until <see cref="Init"/>.</summary>
public sealed class DriftSmoke : Component
{
    private const float ColorAlphaStep = .02f, FaintestColor = .1f;

    private IWheel? _wheel;
    private float[] _startRates = [];
    private Color[] _startColors = [];
    private float _strength;

    [Authored] public ParticleSystem[] RateParticleSystems { get; init; } = [];
    [Authored] public ParticleSystem[] ColorParticleSystems { get; init; } = [];

    public void Init(IWheel wheel)
    {
        _wheel = wheel;
        _startRates = Array.ConvertAll(RateParticleSystems, system => system.RateOverDistance);
        _startColors = Array.ConvertAll(ColorParticleSystems, system => system.StartColor);
    }

    protected override void FixedUpdate()
    {
        if (_wheel is null) return;
        _strength += _wheel.GetSkidVolume() > 1 ? ColorAlphaStep : -ColorAlphaStep;
        _strength = Math.Clamp(_strength, FaintestColor, 1);
    }

    protected override void Update()
    {
        if (_wheel is null) return;
        var velocity = _wheel.smokeVelocity;
        if (velocity.LengthSquared() > 0) Transform.Forward = velocity;
        for (var i = 0; i < RateParticleSystems.Length; i++)
            RateParticleSystems[i].RateOverDistance = _wheel.GetSkidVolume() * .5f * _startRates[i];
        for (var i = 0; i < ColorParticleSystems.Length; i++)
            ColorParticleSystems[i].StartColor = _startColors[i].WithAlpha(_strength);
    }
}
