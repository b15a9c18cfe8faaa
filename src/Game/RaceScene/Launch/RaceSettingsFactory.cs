using Q2Z.Extensions;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Race;

/// <summary>Puts the settings of races together, and chooses rivals.</summary>
internal static class RaceSettingsFactory
{
    /// <summary>Creates settings that hold the player's side of the race.</summary>
    public static RaceSettings Create(RaceModeBalance mode)
    {
        var car = Services.User.CurrentCar!.State;
        return new()
        {
            RaceBalance = mode,
            HasBurnout = mode.HasBurnout,
            TrafficLightBalance = mode.TrafficLight,
            IsAccelerometerSlider = Services.Settings.IsThrottleSwitchSlide,
            OwnerCar = car.Balance.AssetName,
            PlayerUpgrades = RaceCarUpgradeParams.Create(car, useNitro: false),
            PlayerCustomization = car.Customization,
        };
    }

    public static RaceEssentials CreatePractice(RaceSettings race)
    {
        var (car, distance, isWet) = RaceRival.DrawPractice(Services.Balance, race.UpgradesRandomSeed);
        return new(car, RaceCarUpgradeParams.Empty, distance, "RaceDownTownDay", GetSurface(isWet));
    }

    public static RaceEssentials SetRival(RaceSettings race, CampaignRaceBalance campaignRace)
    {
        var opponent = campaignRace.Opponent;
        (race.CampaignRace, race.HasBurnout, race.TrafficLightBalance, race.OpponentName) =
            (campaignRace, campaignRace.HasBurnout, campaignRace.TrafficLight, opponent.Name);
        var tuning = Services.Balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass);
        return Create(opponent.Car, RaceCarUpgradeParams.Create(tuning, opponent), campaignRace.RaceTrack);
    }

    public static RaceEssentials SetSubdivision(RaceSettings race, SubdivisionBalance subdivision)
    {
        race.Subdivision = subdivision;
        var (car, upgrades) = RaceRival.DrawBot(Services.Balance, Services.User.CurrentCar!.State, subdivision, race.UpgradesRandomSeed);
        return Create(car, upgrades, subdivision.RaceTrack);
    }

    /// <summary>Sets another player as the rival; their car comes from the race server.</summary>
    public static void SetRival(RaceSettings race, PvpInitializedEvent match)
    {
        race.DuelId = match.MatchId;
        var rival = match.MatchedPlayerIds?.FirstOrDefault(static found => found.PlayerId != Services.User.Id);
        race.OpponentName = rival?.PlayerName ?? "Bot";
        if (rival is null) return;
        race.OpponentCar = Array.Find(Services.Balance.Cars, car => car.Id == rival.ExternalCarId)?.AssetName;
        (race.OpponentEloRating, race.OpponentGearscore) = (rival.EloRating, rival.GearScore);
    }

    private static RaceEssentials Create(CarBalance rival, RaceCarUpgradeParams upgrades, RaceTrackBalance track) =>
        new(rival, upgrades, track.Distance, track.SceneName, GetSurface(track.IsWet));

    private static Surface GetSurface(bool isWet) => isWet ? Surface.WET_ASPHALT : Surface.ASPHALT;
}
