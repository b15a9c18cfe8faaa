using System.Numerics;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Race;
using Vantra;

namespace QVX.Tests;

/// <summary>What a car looks like while driving: two cars launch on the strip, and are checked in every frame.</summary>
public sealed class CarLaunchTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly GameLoop _loop = new();
    private readonly CarBuilder.CarData _car;
    private readonly HeadlessRace _race;

    public CarLaunchTests()
    {
        Catalogue.Add(typeof(CarBuilder).Assembly);
        _car = CarBuilder.NewCar("selvane_aurel", true, true, true).For(inRace: true, null).AddOptions(CarBuilder.AdditionalOptions.All).Create();
        RaceCarFactory.PrepareForRace(_car.Vyro!.CommonCar, isWetAsphalt: false, RaceCarUpgradeParams.CreateTestUpgrades());
        _race = new(402, isBurnout: false, _car.Vyro.CommonCar);
        Scenes.Active.Add(new SceneObject("race") { new Steps { Race = _race } });
    }

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void TheVisibleCarFollowsTheSimulatedOneSmoothlyOnRotatingWheels()
    {
        var (root, wheel) = (_car.Root!, _car.Geometry!.WheelFrontLeft);
        _loop.Step(Frame); // moves the car to its start position
        var (last, lastTurn, turned, smoked) = (root.Position.X, wheel.Locator.Up, 0f, false);
        for (var time = 0f; time < 11; time += Frame)
        {
            _loop.Step(Frame);
            var (place, speed) = (root.Position.X, _car.Vyro!.Velocity.X);

            Assert.InRange(place - last, -.002f, speed * Frame * 1.5f + .01f);
            Assert.InRange(place - _car.PositionOnTrack, -speed * .02f - .1f, speed * .03f + .1f); // a step is up to 20 ms old
            Assert.All(_car.Geometry.Wheels, w => Assert.InRange(w.Locator.Position.Y - w.Radius, -.03f, .12f));
            turned += Maths.ToRadians(Maths.Angle(lastTurn, wheel.Locator.Up));
            smoked |= Scenes.FindAll<SmokeOnStart>().Any(smoke => smoke.Particles.Any(system => system.IsLooping));
            (last, lastTurn) = (place, wheel.Locator.Up);
        }

        Assert.InRange(last, 60, 402);
        Assert.InRange(turned * wheel.Radius / last, .8f, 1.1f);
        Assert.True(smoked);
    }

    private sealed class Steps : Component, ISimulationSteps
    {
        public event Action<long>? OnFixedUpdate;
        public required HeadlessRace Race { get; init; }

        protected override void FixedUpdate()
        {
            if (Race.Step()) OnFixedUpdate?.Invoke(Race.Tick);
        }
    }
}
