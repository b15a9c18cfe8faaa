using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;

namespace QVX.Race;

/// <summary>
/// Gives a bot's car as many upgrades as the player's has, and then some luck. Server and client draw the same from the
/// same state, which travels with the race.
/// </summary>
public sealed class CarUpgradesRandomizer
{
    private readonly CarBalance _carBalance;
    private readonly Rand _rand;

    /// <param name="carBalance">The bot's car.</param>
    /// <param name="randState">0 draws anew.</param>
    public CarUpgradesRandomizer(CarBalance carBalance, ulong randState)
    {
        _carBalance = carBalance;
        _rand = randState == 0 ? new Rand() : new Rand(randState, 0);
    }

    public ulong RandState => _rand.State;

    public RaceCarUpgradeParams Randomize(CarUpgradesState playerUpgradesState, BotDifficultyBalance balance)
    {
        // The order of the draws is part of the agreement.
        var torque = Draw(balance.TorqueMin, balance.TorqueMax);
        var nitro = Draw(balance.NitroMin, balance.NitroMax);
        var gearShift = Draw(balance.GearShiftMin, balance.GearShiftMax);
        var weight = Draw(balance.WeightMin, balance.WeightMax);
        var grip = Draw(balance.GripMin, balance.GripMax);
        var mirrored = RaceCarUpgradeParams.Create(Mirror);
        return mirrored.WithNitro(mirrored.NitroTorque + nitro) with
        {
            EngineUpgrade = mirrored.EngineUpgrade + torque,
            WeightUpgrade = mirrored.WeightUpgrade - weight,
            FrictionUpgrade = mirrored.FrictionUpgrade + grip,
            GearShiftTimeUpgrade = mirrored.GearShiftTimeUpgrade - gearShift,
            Burnout = balance.Burnout,
        };

        // The bot's own steps: as many as the player has installed.
        float Mirror(UpgradeType type) => _carBalance.Upgrades.Where(upgrade => upgrade.Base.Type == type).Order(playerUpgradesState)
            .Take(playerUpgradesState.CountInstalled(type, includePending: false)).Sum(upgrade => upgrade.Value);
    }

    private float Draw(float min, float max) => min + (max - min) * _rand.NextFloat();
}
