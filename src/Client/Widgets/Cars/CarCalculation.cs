using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Customizer;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.UI;

/// <summary>The ratings of cars, as their cards show them.</summary>
public static class CarCalculation
{
    /// <summary>Belongs to one game, so that tests do not share it.</summary>
    private sealed class Ratings
    {
        public Dictionary<string, (CarState Car, int Rating)> ByCar { get; } = [];
    }

    static CarCalculation() => CarUpgradesState.InstallCompleted += static (_, _, _) => Known.Clear();

    private static Dictionary<string, (CarState Car, int Rating)> Known => GameLoop.Current.Part<Ratings>().ByCar;

    /// <summary>Worked out once, until an upgrade is installed. 0 for a car that the player has not.</summary>
    public static int GetUpgradeRating(string carObjectId)
    {
        if (Services.User.GetUserCarByServerId(carObjectId)?.State is not { } car) return 0;
        // A reload brings another state of the same car, with what was installed meanwhile.
        if (!Known.TryGetValue(carObjectId, out var known) || known.Car != car) Known[carObjectId] = known = (car, CalculateUpgradeRating(car));
        return known.Rating;
    }

    public static void ResetUpgradeRating(string carObjectId) => Known.Remove(carObjectId);

    /// <summary>0 for a car that the player has not.</summary>
    public static int CalculateUpgradeRating(string carObjectId) => CalculateUpgradeRating(Services.User.GetUserCarByServerId(carObjectId)?.State);

    public static int CalculateUpgradeRating(CarState? carState) =>
        carState is null ? 0 : CarCalculator.CalculateUpgradeRating(carState.UpgradesState, CarBuilder.LoadPhysics(carState.Balance.AssetName).GetCarDesc());

    /// <summary>As the model is bought.</summary>
    public static int CalculateDefaultUpgradeRating(CarBalance car) =>
        CarCalculator.CalculateUpgradeRating(null, CarBuilder.LoadPhysics(car.AssetName).GetCarDesc());

    /// <inheritdoc cref="CalculateDefaultUpgradeRating(CarBalance)"/>
    public static int CalculateDefaultUpgradeRating(string carId) =>
        Services.User.GameContext is { } context ? CalculateDefaultUpgradeRating(context.GameBalance.GetCarById(carId)) : 0;
}
