using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Race;
using Vantra;

namespace QVX.UI;

public sealed class TestDriveResultScreenPresenter : Presenter<TestDriveResultScreenModel>
{
    private RaceSettings _raceSettings = null!;

    private static bool IsMetric => Services.Settings.IsMetric;
    private static string Seconds => LocalizationKey.TestDriveSec.Localize("{0}");

    public override Task UpdateModel() => Task.CompletedTask;

    /// <summary>Compares the run with the one before, and keeps it for the next.</summary>
    public void Setup(RaceEndEssentials race)
    {
        _raceSettings = race.Settings;
        if (Services.User.CurrentCar?.State is not { } car) return;
        var (previous, current) = (car.RaceStatsState, race.RaceStats);
        Model.IsPreviousStatsEmpty = previous.IsEmpty;
        Model.StatItems = [.. GetItems(car, previous, current, race.PlayerTime)];
        if (race.PlayerTime > 0) SaveNewRaceStats(previous, current, race.PlayerTime); // after a false start there is nothing to compare with
    }

    public void OnRaceAgain() => Services.Races.RunTestingRace(_raceSettings.RaceBalance!, _raceSettings.HasBurnout, _raceSettings.RaceDistance, _raceSettings.RaceSurface, _raceSettings.IsManualStart).Forget();
    public void OnReturnToTuning() => CleanAndGoTuTuning().Forget();

    private IEnumerable<TestDriveStatItemModel> GetItems(CarState car, RaceStatsState previous, CarRaceStats current, float time)
    {
        yield return Time(GetDistanceTimeName(_raceSettings.RaceDistance), previous.OverallRaceTime, time);
        foreach (var distance in (Distance[])[Distance.Distance12, Distance.Distance14, Distance.Distance18])
            if (distance != _raceSettings.RaceDistance && current.GetDistanceTime(distance) > 0)
                yield return Time(GetDistanceTimeName(distance), previous.GetDistanceTime(distance), current.GetDistanceTime(distance));

        yield return Time(GetTime60Name(), previous.Time60, current.Time60);
        yield return Time(GetTime100Name(), previous.Time100, current.Time100);
        yield return new(LocalizationKey.TestDriveTopSpeed.Localize(), $"{{0}} {GetVelocityUnits()}", FormatSpeed((float)previous.MaxSpeed), FormatSpeed(current.MaxVelocity), "0", ValueCompareType.GreaterBetter);

        var description = CarBuilder.LoadPhysics(car.Balance.AssetName).GetCarDesc();
        yield return new(LocalizationKey.TestDriveGripBonus.Localize(), "{0}", GripBonus((float)previous.Burnout), GripBonus((float)current.Burnout), "0", ValueCompareType.GreaterBetter);
        yield return new(LocalizationKey.TestDriveStartDelay.Localize(), "{0}", (float)previous.StartDelay, time > 0 ? current.StartDelay : float.NaN, "0.000", ValueCompareType.LesserBetter);

        float GripBonus(float burnout) => _raceSettings.HasBurnout ? CarCalculator.CalculateGripBonus(description, burnout) : float.NaN;
    }

    private static TestDriveStatItemModel Time(string name, decimal before, float after) => new(name, Seconds, (float)before, after > 0 ? after : float.NaN, "0.000", ValueCompareType.LesserBetter);
    private static float FormatSpeed(float metresPerSecond) => metresPerSecond * (IsMetric ? 3.6f : CarRaceStats.MphToMsCoefficient);

    private static string GetVelocityUnits() => (IsMetric ? LocalizationKey.KmPerHour : LocalizationKey.MilePerHour).Localize();
    private static string GetTime60Name() => $"{(IsMetric ? "0-100" : "0-60")} {GetVelocityUnits()}";
    private static string GetTime100Name() => $"{(IsMetric ? "0-160" : "0-100")} {GetVelocityUnits()}";

    private static string GetDistanceTimeName(Distance distance) => distance switch
    {
        Distance.Distance1 => LocalizationKey.TestDrive1Mile.Localize(),
        Distance.Distance12 => LocalizationKey.TestDrive12Mile.Localize(),
        Distance.Distance14 => LocalizationKey.TestDrive14Mile.Localize(),
        Distance.Distance18 => LocalizationKey.TestDrive18Mile.Localize(),
        _ => "",
    };

    private static void SaveNewRaceStats(RaceStatsState stored, CarRaceStats current, float time)
    {
        (stored.Time60, stored.Time100, stored.OverallRaceTime) = ((decimal)current.Time60, (decimal)current.Time100, (decimal)time);
        (stored.MaxSpeed, stored.StartDelay, stored.Burnout) = ((decimal)current.MaxVelocity, (decimal)current.StartDelay, (decimal)(float)current.Burnout);
        stored.Distance18Time = (decimal)current.GetDistanceTime(Distance.Distance18);
        stored.Distance14Time = (decimal)current.GetDistanceTime(Distance.Distance14);
        stored.Distance12Time = (decimal)current.GetDistanceTime(Distance.Distance12);
    }

    private static async Task CleanAndGoTuTuning()
    {
        try
        {
            await GarageDeepLink.CleanAndGoToTuning();
        }
        catch (Exception e)
        {
            EngineLog.Exception(e);
            await GarageDeepLink.CleanAndGoToMain();
        }
    }
}
