using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;

namespace QVX.BackEnd;

/// <summary>Drives a race again from what both drivers did, with the cars as the back end knows them.</summary>
internal sealed class RaceReplay(PlayerRequest request, RaceValidationDetails details)
{
    private GameBalance Balance => request.Balance;

    /// <summary>Seconds; 0 for whoever did not arrive.</summary>
    public (float Player, float Opponent) Run(OpenRace race)
    {
        var car = request.Game.PlayerContext.FindCarObjectById(race.Details.Players![0].CarObjectId)!.State;
        var (rival, upgrades) = race.Details.RaceMode == RaceMode.Campaign ? GetRival() : GetBot(car);
        return (Drive(car.Balance, RaceCarUpgradeParams.Create(car, useNitro: false), details.PlayerRaceDetails), Drive(rival, upgrades, details.OpponentRaceDetails));
    }

    private float Drive(CarBalance car, RaceCarUpgradeParams upgrades, CarRaceDetails actions)
    {
        if (!request.Core.Setup.Cars.TryGetValue(car.AssetName, out FullCarDesc? description)) throw new RefusedException($"Nothing is known of how a {car.AssetName} drives.");
        return DragRaceLogic.RunRace(RaceCarFactory.CreateCar(description, details.TrackSettings.IsWetAsphalt, upgrades), details.TrackSettings, actions);
    }

    /// <summary>The rival of the race that he has chosen, whatever he names.</summary>
    private (CarBalance, RaceCarUpgradeParams) GetRival()
    {
        var place = request.Game.PlayerState.CampaignProgress.CurrentRace;
        var opponent = Balance.CampaignRaces.First(race => new CampaignRace(race) == place).Opponent;
        return (opponent.Car, RaceCarUpgradeParams.Create(Balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass), opponent));
    }

    private (CarBalance, RaceCarUpgradeParams) GetBot(CarState own)
    {
        var bot = Array.Find(Balance.Cars, car => car.AssetName == details.OpponentCarAssetName && car.CarClass == own.Balance.CarClass)
            ?? throw new RefusedException("The opponent's car is of another class.");
        var band = Array.Find(Balance.Subdivisions, band => band.Name == details.DivisionsDetails.Subdivision);
        BotDifficultyBalance difficulty = Balance.GetBotDifficulty(RaceMode.Divisions, band);
        return (bot, new CarUpgradesRandomizer(bot, details.DivisionsDetails.RandomSeed).Randomize(own.UpgradesState, difficulty));
    }
}
