using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>Calculates and caches the ratings of cars.</summary>
public static class CarCalculation
{
    /// <summary>Per game, so that tests do not share it.</summary>
    private sealed class Ratings
    {
        public Dictionary<string, (CarState Car, int Rating)> ByCar { get; } = [];
    }

    static CarCalculation() => CarUpgradesState.InstallCompleted += static (_, _, _) => Cache.Clear();

    private static Dictionary<string, (CarState Car, int Rating)> Cache => GameLoop.Current.Part<Ratings>().ByCar;

    /// <summary>Returns the rating, cached until an upgrade is installed. 0 for a car that the player does not own.</summary>
    public static int GetUpgradeRating(string carObjectId)
    {
        if (Services.User.GetUserCarByServerId(carObjectId)?.State is not { } car) return 0;
        // A reload replaces the car's state, possibly with new upgrades.
        if (!Cache.TryGetValue(carObjectId, out var cached) || cached.Car != car) Cache[carObjectId] = cached = (car, CalculateUpgradeRating(car));
        return cached.Rating;
    }

    public static void ResetUpgradeRating(string carObjectId) => Cache.Remove(carObjectId);

    /// <summary>Returns 0 for a car that the player does not own.</summary>
    public static int CalculateUpgradeRating(string carObjectId) => CalculateUpgradeRating(Services.User.GetUserCarByServerId(carObjectId)?.State);

    public static int CalculateUpgradeRating(CarState? carState) =>
        carState is null ? 0 : CarCalculator.CalculateUpgradeRating(carState.UpgradesState, CarBuilder.LoadPhysics(carState.Balance.AssetName).GetCarDesc());

    /// <summary>Returns the rating of a new car.</summary>
    public static int CalculateDefaultUpgradeRating(CarBalance car) =>
        CarCalculator.CalculateUpgradeRating(null, CarBuilder.LoadPhysics(car.AssetName).GetCarDesc());

    /// <inheritdoc cref="CalculateDefaultUpgradeRating(CarBalance)"/>
    public static int CalculateDefaultUpgradeRating(string carId) =>
        Services.User.GameContext is { } context ? CalculateDefaultUpgradeRating(context.GameBalance.GetCarById(carId)) : 0;
}
