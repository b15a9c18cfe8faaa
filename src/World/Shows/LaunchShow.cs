using System.Numerics;
using QVX.Customizer;
using QVX.Race;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>Two self-driving cars on the strip, fully equipped as in a race, and a camera that follows them.</summary>
internal sealed class LaunchShow : Component, ISimulationSteps
{
    private readonly List<CarBuilder.CarData> _cars = [];
    private DragRaceLogic _race = null!;
    private long _tick;

    public event Action<long>? OnFixedUpdate;

    /// <summary>Asset names of the cars; the camera follows the first one.</summary>
    [Authored] public required string[] Assets { get; init; }
    [Authored] public required Camera Camera { get; init; }

    /// <summary>Position of the camera relative to the car: metres ahead, up, and to the left.</summary>
    [Authored] public required Vector3 View { get; init; }
    /// <summary>The point that the camera looks at, relative to the car.</summary>
    [Authored] public required Vector3 Aim { get; init; }
    [Authored(Optional = true)] public Action<CarBuilder, int>? Look { get; init; }

    protected override void OnWake()
    {
        for (var i = 0; i < Assets.Length; i++)
        {
            var builder = CarBuilder.NewCar(Assets[i], true, true, true).For(inRace: true, Scenes.Find<CarLightsSetter>())
                .AddOptions(CarBuilder.AdditionalOptions.All);
            Look?.Invoke(builder, i);
            var car = builder.Create();
            RaceCarFactory.PrepareForRace(car.Vyro!.CommonCar, isWetAsphalt: true, RaceCarUpgradeParams.CreateTestUpgrades());
            car.Interpolation!.AddOffset(new(0, 0, i == 0 ? -StripPlan.Lane : StripPlan.Lane));
            car.Interpolation.ForceUpdateTransform();
            car.Geometry!.Object.Get<CarLights>()?.ShowRearLights(true);
            _cars.Add(car);
        }
        _race = new HeadlessRace(StripPlan.Finish, isBurnout: false, [.. _cars.Select(car => car.Vyro!.CommonCar)]).Logic;
    }

    protected override void FixedUpdate()
    {
        _race.FixedUpdate(++_tick);
        OnFixedUpdate?.Invoke(_tick);
    }

    protected override void LateUpdate()
    {
        foreach (var car in _cars) car.UpdateFx();
        var first = _cars[0];
        Graphics.Globals.Set("_Speed", first.Vyro!.Velocity.Length());
        var place = first.Root!.Position with { Y = 0 };
        Camera.Transform.Position = place + View;
        Camera.Transform.LookAt(place + Aim);
    }

    protected override void OnDestroy()
    {
        foreach (var car in _cars) car.Destroy();
    }
}
