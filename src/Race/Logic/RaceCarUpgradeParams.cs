using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using Vyro;

namespace QVX.Race;

/// <summary>What tuning changes on a car, after its upgrades.</summary>
/// <param name="FinalDriveTuningValue">Replaces the final drive; 0 leaves it.</param>
/// <param name="GearboxTuningValue">Replace the gear ratios; none leave them.</param>
/// <param name="PowerBalanceTuningValue">A share of the torque, added to it.</param>
/// <param name="TractionBalanceTuningValue">A share of the tyres' friction, added to it.</param>
[Record]
public readonly record struct TuningParams(
    float FinalDriveTuningValue, float[]? GearboxTuningValue, float PowerBalanceTuningValue, float TractionBalanceTuningValue);

/// <summary>What upgrades and tuning, or a bot's difficulty, make of a race car.</summary>
/// <param name="EngineUpgrade">Newton metres added at every speed of the engine.</param>
/// <param name="WeightUpgrade">Kilograms added to the mass.</param>
/// <param name="FrictionUpgrade">Added to the friction multiplier of all tyres.</param>
/// <param name="GearShiftTimeUpgrade">Seconds added to a shift.</param>
/// <param name="NitroTorque">Newton metres.</param>
/// <param name="Burnout">The grip that a bot's burnout wins.</param>
/// <param name="NitroDuration">Seconds.</param>
[Record]
public readonly partial record struct RaceCarUpgradeParams(
    float EngineUpgrade, float WeightUpgrade, float FrictionUpgrade, float GearShiftTimeUpgrade, float NitroTorque,
    float Burnout, float NitroDuration, int NitroAttempts, TuningParams TuningParams)
{
    /// <summary>Of the engine's torque: a quarter of a second over the quarter mile.</summary>
    private const float NitroShare = .2f;

    public static RaceCarUpgradeParams Empty => default;

    /// <summary>For cars without a nitro of their own, in races that allow one.</summary>
    public static RaceCarUpgradeParams DefaultNitro => new() { NitroTorque = 42, NitroDuration = 3, NitroAttempts = 1 };

    /// <summary>One that is felt alike in every car, in races that give it to both.</summary>
    public static RaceCarUpgradeParams NitroFor(CarDesc car) => Empty.WithNitro(NitroShare * car.engine.maxTorque);

    /// <param name="getValue">What the installed upgrades of a kind do together.</param>
    public static RaceCarUpgradeParams Create(Func<UpgradeType, float> getValue) => new RaceCarUpgradeParams
    {
        EngineUpgrade = getValue(UpgradeType.Engine),
        WeightUpgrade = getValue(UpgradeType.Weight),
        FrictionUpgrade = getValue(UpgradeType.Tires),
        GearShiftTimeUpgrade = getValue(UpgradeType.DriveTrain),
    }.WithNitro(getValue(UpgradeType.Q2Z));

    /// <summary>A rival of the campaign, as its record describes it.</summary>
    /// <param name="tuning">How far power and traction can be traded; null when they can't.</param>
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

    /// <summary>One use of nitro, or none without torque.</summary>
    public RaceCarUpgradeParams WithNitro(float torque) =>
        this with { NitroTorque = torque, NitroDuration = DefaultNitro.NitroDuration, NitroAttempts = torque > 0 ? 1 : 0 };

    /// <summary>A strong car, always the same.</summary>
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
