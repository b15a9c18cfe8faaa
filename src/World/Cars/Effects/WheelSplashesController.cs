using System.Numerics;
using QVX.Customizer;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Spray that the wheels throw up on a wet road; it grows with the speed of the car.</summary>
public sealed class WheelSplashesController : Component
{
    /// <summary>Frame time for which the rate was tuned. The rate depends on the distance that the car covers in one frame.</summary>
    private const float TunedFrame = 1 / 60f;

    private static readonly Curve Grow = Curve.Linear((0, .12f), (.3f, .5f), (1, 1)), Fade = Curve.Linear((0, 0), (.1f, 1), (.5f, .5f), (1, 0));

    private Transform? _carContainer;
    private Vector3 _previousPosition;

    [Authored] public required ParticleSystem[] ParticleSystems { get; init; }
    [Authored] public float MultiplierCoef { get; init; } = 100;
    [Authored] public float MaxRate { get; init; } = 200;

    /// <summary>Creates the spray behind all wheels of a car, weaker at the front ones. It glows in the light of the tail lamps.</summary>
    public static SceneObject? Create(VYROCar car)
    {
        if (car.Object.GetBelow<CarGeometry>() is not { } geometry) return null;
        var root = new SceneObject("splashes");
        var systems = new List<ParticleSystem>();
        var water = new Material("World/Smoke");
        water.Values.Set("_Drawn", 2.2f); // stretched, or it would look like a row of balls from the side
        for (var i = 0; i < 4; i++)
        {
            var isRear = i >= 2;
            var spray = new ParticleSystem
            {
                Material = water, StartColor = new(.8f, .84f, .9f, isRear ? .16f : .1f), Rate = isRear ? .6f : .25f, MaxParticles = isRear ? 30 : 10,
                StartLifetime = new(.3f, .8f), StartSpeed = new(2, 6), StartSize = new(.6f, 1.4f), Radius = .12f, Angle = 14,
                Drag = 2.2f, InheritedMovement = .45f, Spin = new(-60, 60), SizeOverLife = Grow, AlphaOverLife = Fade,
            };
            var wheel = new SceneObject("wheel") { spray };
            wheel.Transform.LocalPosition = car.Transform.ToLocalPoint(geometry.GetWheel(i).Locator.Position) with { Y = .12f };
            wheel.Transform.LocalEulerAngles = new(-32, 180, 0);
            root.Add(wheel);
            systems.Add(spray);
        }
        var controller = new WheelSplashesController { ParticleSystems = [.. systems] };
        controller.Init(car.Transform);
        root.Add(controller);
        return root;
    }

    public void Init(Transform carContainer) => (_carContainer, _previousPosition) = (carContainer, carContainer.Position);

    protected override void LateUpdate()
    {
        if (!_carContainer.Exists() || GameTime.Delta <= 0) return;
        var position = _carContainer.Position;
        var distance = Vector3.Distance(position, _previousPosition) * TunedFrame / GameTime.Delta;
        _previousPosition = position;
        foreach (var system in ParticleSystems) system.RateMultiplier = MathF.Min(MaxRate, distance * MultiplierCoef);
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
