using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.BackEnd;

/// <summary>Drives a race again from what both drivers did, with the cars as the back end knows them.</summary>
internal sealed class RaceReplay(PlayerRequest request, RaceValidationDetails details)
{
    private GameBalance Balance => request.Balance;

    /// <summary>Seconds; 0 for whoever did not arrive.</summary>
    public (float Player, float Opponent) Run(OpenRace race)
    {
        var carId = race.Details.Players![0].CarObjectId;
        var car = request.Game.PlayerContext.FindCarObjectById(carId)!.State;
        var (track, rival, upgrades) = race.Details.RaceMode == RaceMode.Campaign ? GetRival() : GetBot(race, carId, car);
        return (Drive(track, car.Balance, RaceCarUpgradeParams.Create(car, useNitro: false), details.PlayerRaceDetails),
            Drive(track, rival, upgrades, details.OpponentRaceDetails));
    }

    private float Drive(TrackSettings track, CarBalance car, RaceCarUpgradeParams upgrades, CarRaceDetails actions)
    {
        if (!request.Core.Setup.Cars.TryGetValue(car.AssetName, out var description)) throw new RefusedException($"Nothing is known of how a {car.AssetName} drives.");
        return DragRaceLogic.RunRace(RaceCarFactory.CreateCar(description, track.IsWetAsphalt, upgrades), track, actions);
    }

    /// <summary>Track and rival of the race that he has chosen, whatever he names.</summary>
    private (TrackSettings, CarBalance, RaceCarUpgradeParams) GetRival()
    {
        var place = request.Game.PlayerState.CampaignProgress.CurrentRace;
        var race = Balance.CampaignRaces.First(race => new CampaignRace(race) == place);
        var tuning = Balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(race.Opponent.Car.CarClass);
        return (GetTrack(race.RaceTrack, race.HasBurnout), race.Opponent.Car, RaceCarUpgradeParams.Create(tuning, race.Opponent));
    }

    private (TrackSettings, CarBalance, RaceCarUpgradeParams) GetBot(OpenRace race, string? carId, CarState own)
    {
        var band = Ladder.Find(request.Game, carId)?.Band ?? throw new RefusedException("There is no season.");
        var bot = Array.Find(Balance.Cars, car => car.AssetName == details.OpponentCarAssetName && car.CarClass == own.Balance.CarClass)
            ?? throw new RefusedException("The opponent's car is of another class.");
        var upgrades = new CarUpgradesRandomizer(bot, details.DivisionsDetails.RandomSeed).Randomize(own.UpgradesState, Balance.GetBotDifficulty(RaceMode.Divisions, band));
        return (GetTrack(band.RaceTrack, Balance.RaceModes.First(mode => mode.Name == race.Details.RaceBalanceName).HasBurnout), bot, upgrades);
    }

    private static TrackSettings GetTrack(RaceTrackBalance track, bool hasBurnout) => new(hasBurnout, track.IsWet, track.Distance.ToValue());
}
