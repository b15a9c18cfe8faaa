using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Presentation;

/// <summary>Builds a car on its object when the scene starts, and lets it settle on its springs.</summary>
internal sealed class ShownCar : Component
{
    [Authored] public required string Asset { get; init; }

    /// <summary>Steering angle of the front wheels, as a share of full lock.</summary>
    [Authored] public float Steer { get; init; }
    [Authored(Optional = true)] public Action<CarBuilder>? Look { get; init; }

    public CarBuilder.CarData? Car { get; private set; }

    /// <summary>Applies the player's look to the car.</summary>
    public void ApplyLook(CarState player)
    {
        var look = CarCustomizer.From(player);
        if (Car is { } car && WheelsOf(look) == WheelsOf(car.Customizer!))
        {
            car.Refresh(player);
            return;
        }
        // The old car's physics keeps the places of its wheels, so other wheels would hang in the air.
        Car?.Destroy();
        Build(builder => builder.SetCustomizer(look));
    }

    protected override void OnWake() => Build(Look);

    protected override void OnDestroy() => Car?.Destroy();

    private static (CustomizationVariant Front, CustomizationVariant Rear) WheelsOf(CarCustomizer look)
    {
        var parts = look.InstalledParts;
        return (parts.GetValueOrDefault(CarPart.FrontWheels, CustomizationVariant.S), parts.GetValueOrDefault(CarPart.RearWheels, CustomizationVariant.S));
    }

    private void Build(Action<CarBuilder>? look)
    {
        var builder = CarBuilder.NewCar(Asset, physics: true, sound: false, rpm: false).For(inRace: false, Scenes.Find<CarLightsSetter>());
        look?.Invoke(builder);
        Car = builder.Create();
        Car.SetupToTransform(Transform, Steer, prewarm: true, allowWheelRotation: true);
    }
}
