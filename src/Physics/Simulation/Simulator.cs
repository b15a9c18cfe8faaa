using FixMath;
using Plugins.Vyro.Common.Models;
using Vyro.Common;

namespace Vyro.Internal;

/// <summary>
/// Simulates cars by one fixed step: all registered ones or a single one. Only one thread
/// may use the registry; single cars can be simulated on any thread.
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
