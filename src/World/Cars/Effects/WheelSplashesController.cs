using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Water that the wheels throw up on a wet road: more the faster the car goes.</summary>
public sealed class WheelSplashesController : Component
{
    /// <summary>The rate was tuned for the way that a car goes in one such frame.</summary>
    private const float TunedFrame = 1 / 60f;

    private Transform? _carContainer;
    private Vector3 _previousPosition;

    [Authored] public required ParticleSystem[] ParticleSystems { get; init; }
    [Authored] public float MultiplierCoef { get; init; } = 100;
    [Authored] public float MaxRate { get; init; } = 200;

    public void Init(Transform carContainer) => (_carContainer, _previousPosition) = (carContainer, carContainer.Position);

    protected override void LateUpdate()
    {
        if (!_carContainer.Exists() || GameTime.Delta <= 0) return;
        var position = _carContainer.Position;
        var way = Vector3.Distance(position, _previousPosition) * TunedFrame / GameTime.Delta;
        _previousPosition = position;
        foreach (var system in ParticleSystems) system.RateMultiplier = MathF.Min(MaxRate, way * MultiplierCoef);
    }

    protected override void OnEnable() => Switch(true);
    protected override void OnDisable() => Switch(false);

    protected override void OnDestroy()
    {
        foreach (var system in ParticleSystems)
            if (system.Exists()) system.Object.Destroy();
    }

    private void Switch(bool on)
    {
        foreach (var system in ParticleSystems)
            if (system.Exists()) system.Object.SetActive(on);
    }
}
