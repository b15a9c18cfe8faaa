using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.Cloud.Shared.Extensions;

/// <summary>
/// Queries the configuration for commands, services and screens. Required records
/// that are missing throw a <see cref="BalanceContentException"/>.
/// </summary>
public static partial class GameBalanceExtensions
{
    public static CarBalance GetCarById(this GameBalance balance, string? id) => Array.Find(balance.Cars, car => car.Id == id)
        ?? throw new BalanceContentException("Unable to find CarBalance for carId=" + id);

    public static bool ExistCar(this GameBalance balance, string? id) => Array.Exists(balance.Cars, car => car.Id == id);

    public static CarBalance GetCarByAssetName(this GameBalance balance, string? assetName) => balance.GetCar(assetName!)
        ?? throw new BalanceContentException("Unable to find CarBalance for assetName=" + assetName);

    /// <summary>Returns the cars of a class without the hidden ones.</summary>
    public static CarBalance[] GetCarsByClass(this GameBalance balance, CarClassBalance carClass) =>
        Array.FindAll(balance.Cars, car => car.CarClass == carClass && !car.Hide);

    public static CarMaintenanceBalance GetMaintenanceForType(this GameBalance balance, MaintenanceType type) =>
        balance.GetMaintenanceForTypeOrDefault(type)
        ?? throw new BalanceContentException($"Unable to find CarMaintenanceBalance for Type={type}");

    public static RaceModeBalance GetRaceByMode(this GameBalance balance, RaceMode mode) =>
        Array.Find(balance.RaceModes, race => race.Mode == mode)
        ?? throw new BalanceContentException($"Unable to find RaceModeBalance for mode={mode}!");

    /// <summary>Returns the common tuning that is restricted to this class; null if there is none.</summary>
    public static T? GetTuningByCarClass<T>(this GameBalance balance, CarClassBalance carClass) where T : CarTuningBalance =>
        balance.TuningBalances.OfType<T>().FirstOrDefault(tuning => tuning.CarClassRestriction == carClass);

    public static BotDifficultyBalance GetBotDifficulty(this GameBalance balance, RaceMode mode) =>
        balance.GetBotDifficulties().FirstOrDefault(difficulty => difficulty.RaceMode == mode) ?? balance.DefaultDifficulty();

    /// <param name="subdivision">Only a difficulty for exactly this subdivision is used; null finds one without a subdivision.</param>
    public static BotDifficultyBalance GetBotDifficulty(this GameBalance balance, RaceMode mode, SubdivisionBalance? subdivision) =>
        balance.GetBotDifficulties().FirstOrDefault(difficulty => difficulty.RaceMode == mode && difficulty.Subdivision == subdivision)
        ?? balance.DefaultDifficulty();

    public static TrackRotationBalance GetCurrentRotation(this GameBalance balance, DateTime now) =>
        balance.GetCurrentRotationAndEndTime(now).Rotation;

    /// <summary>
    /// Returns the current track and when it ends. The tracks follow each other,
    /// each for its duration, and start again at midnight UTC.
    /// </summary>
    public static (TrackRotationBalance Rotation, DateTime End) GetCurrentRotationAndEndTime(this GameBalance balance, DateTime now)
    {
        var rotations = Array.FindAll(balance.TrackRotations, rotation => rotation.Duration > TimeSpan.Zero);
        if (rotations is []) throw new BalanceContentException("There is no TrackRotationBalance with a Duration");

        var round = rotations.Sum(rotation => rotation.Duration.Ticks);
        var elapsed = new TimeSpan(now.TimeOfDay.Ticks % round);
        var current = 0;
        while (elapsed >= rotations[current].Duration) elapsed -= rotations[current++].Duration;
        return (rotations[current], now - elapsed + rotations[current].Duration);
    }

    private static BotDifficultyBalance DefaultDifficulty(this GameBalance balance) =>
        balance.GetBotDifficulties().First(difficulty => difficulty.IsDefault);
}
