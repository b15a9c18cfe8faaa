using QVX.Cloud.Shared.Data;
using QVX.Net.Packets;
using QVX.SerializationData.Balance.Impl.BotSettings;
using CarState = QVX.Cloud.Shared.Data.CarState;

namespace QVX.Race;

public sealed partial class RaceClient
{
    /// <summary>Describes a car to build for a race.</summary>
    /// <param name="Customization">Null for the stock look.</param>
    /// <param name="PlateOwner">Determines the number on the plates: the car's id, or the name of its driver.</param>
    public readonly record struct CarParams(
        string AssetName, bool IsWetAsphalt, RaceCarUpgradeParams UpgradeParams, Customize? Customization = null, string? PlateOwner = null)
    {
        /// <summary>Describes a car from the server's race parameters, with the same upgrades as on the server.</summary>
        /// <param name="state">The initialised state of the car; null for a car without an owner.</param>
        /// <param name="botDifficulty">The difficulty of duels.</param>
        /// <param name="botsLook">The look of the car if a bot drives it.</param>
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
