using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;

namespace QVX.Race;

/// <summary>
/// Gives a bot's car as many upgrades as the player's has, plus random differences. Server and client
/// draw the same values from the same seed, which is sent with the race.
/// </summary>
public sealed class CarUpgradesRandomizer
{
    private readonly CarBalance _carBalance;
    private readonly Rand _rand;

    /// <param name="carBalance">The bot's car.</param>
    /// <param name="randState">0 for a random seed.</param>
    public CarUpgradesRandomizer(CarBalance carBalance, ulong randState)
    {
        _carBalance = carBalance;
        _rand = randState == 0 ? new Rand() : new Rand(randState, 0);
    }

    public ulong RandState => _rand.State;

    public RaceCarUpgradeParams Randomize(CarUpgradesState playerUpgradesState, BotDifficultyBalance balance)
    {
        // Server and client must draw in the same order.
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

        // Sums the bot's own upgrade steps: as many as the player has installed.
        float Mirror(UpgradeType type) => _carBalance.Upgrades.Where(upgrade => upgrade.Base.Type == type).Order(playerUpgradesState)
            .Take(playerUpgradesState.CountInstalled(type, includePending: false)).Sum(upgrade => upgrade.Value);
    }

    private float Draw(float min, float max) => min + (max - min) * _rand.NextFloat();
}
