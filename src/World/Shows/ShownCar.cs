using QVX.Customizer;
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

    protected override void OnWake()
    {
        var builder = CarBuilder.NewCar(Asset, physics: true, sound: false, rpm: false).For(inRace: false, Scenes.Find<CarLightsSetter>());
        Look?.Invoke(builder);
        Car = builder.Create();
        Car.SetupToTransform(Transform, Steer, prewarm: true, allowWheelRotation: true);
    }

    protected override void OnDestroy() => Car?.Destroy();
}
