using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Provides cars to anyone who wants to view them.</summary>
internal sealed class PublicCars(BackEndCore core)
{
    /// <summary>Returns a car of the player whom the caller names, or of an AI driver; null when there is none.</summary>
    public CarStateObject? FindCar(CallContext context, string? carId)
    {
        if (FindDriversCar(carId) is { } driversCar) return driversCar;
        return context.PlayerId is { } owner && Guid.TryParse(owner, out _) ? CopyCar(owner, carId) : null;
    }

    /// <summary>Returns a copy of a player's car in its current state.</summary>
    public CarStateObject? CopyCar(string playerId, string? carId) => core.RunForPlayer(playerId, new CallContext(), request =>
        request.HasGame && request.Game.PlayerContext.FindCarObjectById(carId) is { } car ? DeepCopy.Of(car) : null);

    public static string GetCarId(Driver driver) => $"{driver.Name}.{driver.Car}";

    public CarStateObject? FindDriversCar(string? carId) =>
        core.Duels.FindDriversCar(carId) is { } inDuel ? inDuel
        : core.Setup.City.Drivers.FirstOrDefault(driver => GetCarId(driver) == carId) is { } driver ? BuildCar(driver) : null;

    public CarStateObject BuildCar(Driver driver) => StateObject.CreateObject<CarStateObject>(
        GetCarId(driver), driver.Name, new CarState(core.Setup.Balance.Get<CarBalance>(driver.Car).Id, false, ""));
}
