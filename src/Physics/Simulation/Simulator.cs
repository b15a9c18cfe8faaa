using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro.Common;

namespace Vyro.Internal;

/// <summary>
/// Steps cars by the fixed step: those registered here all together, or any single one. The registry belongs to one
/// thread; single cars may be stepped on any.
/// </summary>
public sealed class Simulator
{
    private readonly List<CommonCar> _cars = [];

    public static Simulator Instance { get; } = new();

    public void AddCar(CommonCar car) => _cars.Add(car);

    public void RemoveCar(CommonCar car) => _cars.Remove(car);

    public void Clear() => _cars.Clear();

    public void Update()
    {
        foreach (CommonCar car in _cars)
            Update(car);
    }

    public void Update(CommonCar car) => Update(car, PhysicsConstants.Gravity);

    public void Update(CommonCar car, Fix64Vector3 grav) =>
        car.Simulation(grav, PhysicsConstants.FixedDeltaTime, PhysicsConstants.InvFixedDeltaTime);
}
