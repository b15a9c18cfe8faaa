using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Careers;

/// <summary>What upgrades gain for a car with a given driver and distance: measured without any, with all of one type, and with all.</summary>
internal sealed class CarTimes
{
    private static readonly UpgradeType[] Kinds = Enum.GetValues<UpgradeType>();

    private readonly float _stock;

    /// <summary>Seconds gained by all upgrades of each type alone, and what all types together gain on top of that.</summary>
    private readonly float[] _gains;
    private readonly float _together;

    public CarTimes(CarBalance car, Func<RaceCarUpgradeParams, float> drive)
    {
        _stock = drive(default);
        _gains = [.. Kinds.Select(kind => _stock - drive(RaceCarUpgradeParams.Create(other => other == kind ? GetAll(car, kind) : 0)))];
        _together = _stock - drive(RaceCarUpgradeParams.Create(kind => GetAll(car, kind))) - _gains.Sum();
    }

    /// <summary>Returns how much of each type is installed, from 0 to 1. All cars have the same upgrades, so the shares also apply to a bot's car.</summary>
    public static float[] GetShares(Cloud.Shared.Data.CarState car) =>
        [.. Kinds.Select(kind => car.UpgradesState.GetInstalledValueFor(kind) / GetAll(car.Balance, kind))];

    public float Get(float[] shares)
    {
        var all = shares.Average();
        return _stock - shares.Zip(_gains, (share, gain) => share * gain).Sum() - all * all * _together;
    }

    /// <summary>Returns the seconds that an upgrade gains.</summary>
    public float GetGain(CarBalance car, CarUpgradeBalance step) =>
        (_gains[Array.IndexOf(Kinds, step.Base.Type)] + _together / Kinds.Length) * step.Value / GetAll(car, step.Base.Type);

    private static float GetAll(CarBalance car, UpgradeType kind) => car.Upgrades.Where(step => step.Base.Type == kind).Sum(step => step.Value);
}
