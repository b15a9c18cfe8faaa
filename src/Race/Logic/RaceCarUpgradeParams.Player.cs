using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Race;

public readonly partial record struct RaceCarUpgradeParams
{
    /// <summary>Returns the parameters of a player's car, including its tuning.</summary>
    /// <param name="carState">Null for a car without an owner.</param>
    /// <param name="useNitro">Whether a car without nitro gets <see cref="DefaultNitro"/>.</param>
    public static RaceCarUpgradeParams Create(CarState? carState, bool useNitro) => carState is null
        ? useNitro ? DefaultNitro : Empty
        : Create(carState.UpgradesState, useNitro).Tune(carState, tuning => tuning.GetValue(), gearbox => gearbox.GetGearsValues());

    /// <summary>Returns the parameters with the tuning that the player is trying out.</summary>
    public static RaceCarUpgradeParams CreateForTuningTest(CarState carState) =>
        Create(carState.UpgradesState, useNitro: false).Tune(carState, tuning => tuning.GetTuningValue(), gearbox => gearbox.GetGearsTuningValues());

    /// <summary>Returns the parameters of the installed upgrades, without tuning.</summary>
    internal static RaceCarUpgradeParams Create(CarUpgradesState? upgrades, bool useNitro)
    {
        var installed = Create(type => upgrades?.GetInstalledValueFor(type) ?? 0);
        return useNitro && installed.NitroTorque == 0 ? installed.WithNitro(DefaultNitro.NitroTorque) : installed;
    }

    private RaceCarUpgradeParams Tune(
        CarState carState, Func<CarTuningState, float> getValue, Func<CarTuningGearboxState, IReadOnlyList<decimal>?> getGears)
    {
        var power = carState.GetTuningState<CarTuningPowerTractionState>()!;
        var nitro = carState.GetTuningState<CarTuningNitroState>()!;
        var gearbox = carState.GetTuningState<CarTuningGearboxState>()!;
        var (powerValue, nitroValue) = (getValue(power), getValue(nitro));
        return this with
        {
            // Each tuning is a trade-off: a gain on one side is always a loss on the other.
            NitroTorque = NitroTorque + nitroValue * (nitro.Balance?.NitroPowerMaxChange ?? 0) * NitroTorque,
            NitroDuration = NitroDuration - nitroValue * (nitro.Balance?.NitroDurationMaxChange ?? 0) * NitroDuration,
            TuningParams = new TuningParams(
                getValue(gearbox), getGears(gearbox)?.Select(ratio => (float)ratio).ToArray(),
                powerValue * (power.Balance?.PowerMaxChange ?? 0), -(powerValue * (power.Balance?.TractionMaxChange ?? 0))),
        };
    }
}
