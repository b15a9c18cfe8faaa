using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.BackEnd;

/// <summary>
/// Replays a race from the player's inputs, with the car as it was at the start. The rival is derived from the race, whatever the
/// client reports.
/// </summary>
internal sealed class RaceReplay(PlayerRequest request, RaceValidationDetails details)
{
    private GameBalance Balance => request.Balance;

    /// <summary>Returns both times in seconds; 0 for a car that did not finish.</summary>
    public (float Player, float Opponent) Run(OpenRace race)
    {
        var carId = race.Details.Players![0].CarObjectId;
        var car = race.Car ?? request.Game.PlayerContext.FindCarObjectById(carId)!.State;
        if (race.Car is not null)
        {
            car.ForgetJobsBefore(race.StartedAt); // the clock may have been set back since
            car.Initialize(carId!, request.Game.ContextInitializer);
        }
        var seed = RaceRival.GetSeed(race.Details.RaceId);
        var (track, rival, upgrades) = race.Details.RaceMode switch
        {
            RaceMode.Campaign => GetRival(race.Campaign!.Value),
            RaceMode.Divisions => GetBot(race, carId, car, seed),
            RaceMode.Trial => GetPracticeRival(race, seed),
            _ => throw new RefusedException($"Races of the mode {race.Details.RaceMode} cannot be replayed."),
        };
        var own = Build(car.Balance, RaceCarUpgradeParams.Create(car, useNitro: false), track);
        var inputs = details.PlayerRaceDetails;
        var player = DragRaceLogic.RunRace(own, track, inputs with { Burnout = track.IsBurnout ? BurnoutReplay.LimitGrip(own, inputs) : 0 });
        return (player, RaceRival.SimulateFinishTime(Build(rival, upgrades, track), track, upgrades, seed));
    }

    private CommonCar Build(CarBalance car, RaceCarUpgradeParams upgrades, TrackSettings track) =>
        request.Core.Setup.Cars.TryGetValue(car.AssetName, out var description)
            ? RaceCarFactory.CreateCar(description, track.IsWetAsphalt, upgrades)
            : throw new RefusedException($"The car \"{car.AssetName}\" has no physics description.");

    private (TrackSettings, CarBalance, RaceCarUpgradeParams) GetRival(CampaignRace place)
    {
        var race = Balance.CampaignRaces.First(race => new CampaignRace(race) == place);
        var tuning = Balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(race.Opponent.Car.CarClass);
        return (GetTrack(race.RaceTrack, race.HasBurnout), race.Opponent.Car, RaceCarUpgradeParams.Create(tuning, race.Opponent));
    }

    private (TrackSettings, CarBalance, RaceCarUpgradeParams) GetBot(OpenRace race, string? carId, CarState own, ulong seed)
    {
        // The stored subdivision counts: if a season has ended since, the player is in another one.
        var band = Array.Find(Balance.Subdivisions, band => band.Name == race.Band) ?? DivisionStanding.Find(request.Game, carId)?.Band
            ?? throw new RefusedException("No division season is running.");
        var (bot, upgrades) = RaceRival.DrawBot(Balance, own, band, seed);
        return (GetTrack(band.RaceTrack, HasBurnout(race)), bot, upgrades);
    }

    private (TrackSettings, CarBalance, RaceCarUpgradeParams) GetPracticeRival(OpenRace race, ulong seed)
    {
        var (rivalCar, distance, isWet) = RaceRival.DrawPractice(Balance, seed);
        return (new(HasBurnout(race), isWet, distance.ToValue()), rivalCar, RaceCarUpgradeParams.Empty);
    }

    private bool HasBurnout(OpenRace race) => Balance.RaceModes.First(mode => mode.Name == race.Details.RaceBalanceName).HasBurnout;

    private static TrackSettings GetTrack(RaceTrackBalance track, bool hasBurnout) => new(hasBurnout, track.IsWet, track.Distance.ToValue());
}
