using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using Vyro;

namespace QVX.Race;

/// <summary>The changes by tuning, which are applied after the upgrades.</summary>
/// <param name="FinalDriveTuningValue">Replaces the final drive; 0 keeps it.</param>
/// <param name="GearboxTuningValue">Replaces the gear ratios; null keeps them.</param>
/// <param name="PowerBalanceTuningValue">A share of the torque, added to it.</param>
/// <param name="TractionBalanceTuningValue">A share of the tyres' friction, added to it.</param>
[Record]
public readonly record struct TuningParams(
    float FinalDriveTuningValue, float[]? GearboxTuningValue, float PowerBalanceTuningValue, float TractionBalanceTuningValue);

/// <summary>The changes to a race car by upgrades and tuning, or by a bot's difficulty.</summary>
/// <param name="EngineUpgrade">Newton metres added at every speed of the engine.</param>
/// <param name="WeightUpgrade">Kilograms added to the mass.</param>
/// <param name="FrictionUpgrade">Added to the friction multiplier of all tyres.</param>
/// <param name="GearShiftTimeUpgrade">Seconds added to a shift.</param>
/// <param name="NitroTorque">Newton metres.</param>
/// <param name="Burnout">The grip that a bot's burnout earns.</param>
/// <param name="NitroDuration">Seconds.</param>
[Record]
public readonly partial record struct RaceCarUpgradeParams(
    float EngineUpgrade, float WeightUpgrade, float FrictionUpgrade, float GearShiftTimeUpgrade, float NitroTorque,
    float Burnout, float NitroDuration, int NitroAttempts, TuningParams TuningParams)
{
    /// <summary>The nitro's share of the engine's torque. It saves a quarter of a second over the quarter mile.</summary>
    private const float NitroShare = .2f;

    public static RaceCarUpgradeParams Empty => default;

    /// <summary>For cars without a nitro of their own, in races that allow one.</summary>
    public static RaceCarUpgradeParams DefaultNitro => new() { NitroTorque = 42, NitroDuration = 3, NitroAttempts = 1 };

    /// <summary>Returns nitro with the same effect in every car, for races in which both cars get it.</summary>
    public static RaceCarUpgradeParams NitroFor(CarDesc car) => Empty.WithNitro(NitroShare * car.engine.maxTorque);

    /// <param name="getValue">Returns the total value of all installed upgrades of a type.</param>
    public static RaceCarUpgradeParams Create(Func<UpgradeType, float> getValue) => new RaceCarUpgradeParams
    {
        EngineUpgrade = getValue(UpgradeType.Engine),
        WeightUpgrade = getValue(UpgradeType.Weight),
        FrictionUpgrade = getValue(UpgradeType.Tires),
        GearShiftTimeUpgrade = getValue(UpgradeType.DriveTrain),
    }.WithNitro(getValue(UpgradeType.Q2Z));

    /// <summary>Returns the parameters of an opponent in the campaign.</summary>
    /// <param name="tuning">How far power and traction can be traded; null if they cannot.</param>
    public static RaceCarUpgradeParams Create(CarPowerTractionTuningBalance? tuning, OpponentSettingsBalance opponent) => new RaceCarUpgradeParams
    {
        EngineUpgrade = opponent.Torque,
        WeightUpgrade = opponent.Weight,
        FrictionUpgrade = opponent.Grip,
        GearShiftTimeUpgrade = opponent.ShiftTime,
        Burnout = opponent.Burnout,
        TuningParams = new TuningParams(opponent.FinalDriveTuning, opponent.GearsTuning?.ToArray(),
            opponent.PowerTractionBalanceTuning * (tuning?.PowerMaxChange ?? 0),
            -(opponent.PowerTractionBalanceTuning * (tuning?.TractionMaxChange ?? 0))),
    }.WithNitro(opponent.Nitro);

    /// <summary>Returns a copy with one use of nitro, or with none if the torque is 0.</summary>
    public RaceCarUpgradeParams WithNitro(float torque) =>
        this with { NitroTorque = torque, NitroDuration = DefaultNitro.NitroDuration, NitroAttempts = torque > 0 ? 1 : 0 };

    /// <summary>Returns the upgrades of a strong car, which are always the same.</summary>
    public static RaceCarUpgradeParams CreateTestUpgrades() => new()
    {
        EngineUpgrade = 156,
        WeightUpgrade = -83.2f,
        FrictionUpgrade = 0.277f,
        GearShiftTimeUpgrade = -0.104f,
        NitroTorque = 179,
        NitroDuration = 3,
        NitroAttempts = 1,
    };

    public override string ToString() => Serializer.SerializeToJson(this);
}
