using Vantra;
using Vyro;

namespace QVX.Customizer;

/// <summary>Joins a car's physics to its visible wheels.</summary>
public static class CarPhysicsCustomizer
{
    public static Race.InterpolationVyro Setup(VYROCar vyro, CarGeometry geometry, CarDesc carDesc, IRayTracer rayTracer)
    {
        vyro.Initialize();
        vyro.SetRayTracer(rayTracer);
        vyro.SetCarDesc(carDesc);
        InitWheels(vyro, geometry);
        vyro.SetRigidbody();
        vyro.ApplyCarDesc();
        return vyro.Object.Add<Race.InterpolationVyro>();
    }

    public static void InitWheels(VYROCar vyro, CarGeometry geometry)
    {
        for (var i = 0; i < 4; i++) SetWheel(vyro, (WheelIndex)i, geometry.GetWheel(i).Locator);
    }

    public static void SetWheel(VYROCar vyro, WheelIndex index, Transform wheel)
    {
        wheel.Object.Add<WheelAccessor>();
        vyro.SetWheel(index, wheel);
    }

    /// <summary>Adds a box around the body, so that places along the road can detect the car.</summary>
    public static CarTrigger AddCarTrigger(VYROCar vyro)
    {
        var bounds = vyro.Description.weight.bounds;
        var trigger = new CarTrigger { Bounds = new(bounds.center, bounds.extents) };
        vyro.Object.Add(trigger);
        return trigger;
    }
}
