using QVX.Cloud.Shared.Data;
using QVX.Net.Packets;
using QVX.SerializationData.Balance.Impl.BotSettings;
using CarState = QVX.Cloud.Shared.Data.CarState;

namespace QVX.Race;

public sealed partial class RaceClient
{
    /// <summary>A car that is to be built for a race.</summary>
    /// <param name="Customization">None keeps the stock look.</param>
    /// <param name="PlateOwner">Whose number its plates show: the car's id, or the name of its driver.</param>
    public readonly record struct CarParams(
        string AssetName, bool IsWetAsphalt, RaceCarUpgradeParams UpgradeParams, Customize? Customization = null, string? PlateOwner = null)
    {
        /// <summary>A car of the race that a server describes, with the same upgrades as there.</summary>
        /// <param name="state">The car in its owner's state, bound to its records; null for a car that belongs to nobody.</param>
        /// <param name="botDifficulty">Of duels.</param>
        /// <param name="botsLook">What the car looks like if a bot drives it.</param>
        public static CarParams From(
            RaceParametersPacket.RaceCar car, bool isWetAsphalt, CarState? state, BotDifficultyBalance botDifficulty, Customize botsLook)
        {
            var upgrades = car is { Ai: true, UpgradesRandState: not 0 } && state is not null
                ? new CarUpgradesRandomizer(state.Balance, car.UpgradesRandState).Randomize(state.UpgradesState, botDifficulty)
                : RaceCarUpgradeParams.Create(state, car.HasNitro);
            return new(car.Name ?? "", isWetAsphalt, upgrades, car.Ai ? botsLook : state?.Customization ?? Customize.CreateDefault());
        }
    }
}
