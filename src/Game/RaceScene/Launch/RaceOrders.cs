using Q2Z.Extensions;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Race;

/// <summary>Puts the settings of races together. Who chooses the rival also gives the scene.</summary>
internal static class RaceOrders
{
    private static GameBalance Balance => Services.User.Game.GameBalance;

    /// <summary>The player's side.</summary>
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

    /// <summary>Any car of the city as it was built, over half a mile of wet road.</summary>
    public static string DrawRival(RaceSettings race)
    {
        var cars = Array.FindAll(Balance.Cars, car => !car.Hide);
        race.OpponentCar = cars.Random()!.AssetName;
        (race.RaceDistance, race.RaceSurface) = (Distance.Distance12, Surface.WET_ASPHALT);
        return "RaceDownTownDay";
    }

    public static string SetRival(RaceSettings race, CampaignRaceBalance campaignRace)
    {
        var opponent = campaignRace.Opponent;
        (race.CampaignRace, race.HasBurnout, race.TrafficLightBalance) = (campaignRace, campaignRace.HasBurnout, campaignRace.TrafficLight);
        (race.OpponentCar, race.OpponentName) = (opponent.Car.AssetName, opponent.Name);
        race.OpponentUpgrades = RaceCarUpgradeParams.Create(Balance.GetTuningByCarClass<CarPowerTractionTuningBalance>(opponent.Car.CarClass), opponent);
        return SetTrack(race, campaignRace.RaceTrack);
    }

    public static string SetSubdivision(RaceSettings race, SubdivisionBalance subdivision)
    {
        race.Subdivision = subdivision;
        return SetTrack(race, subdivision.RaceTrack);
    }

    /// <summary>What only the race's id tells: who drives, and in a division also what.</summary>
    public static void DrawRival(RaceSettings race, string raceId)
    {
        race.UpgradesRandomSeed = RaceRival.GetSeed(raceId);
        if (race.Subdivision is null) return;
        var (car, upgrades) = RaceRival.DrawBot(Balance, Services.User.CurrentCar!.State, race.Subdivision, race.UpgradesRandomSeed);
        (race.OpponentCar, race.OpponentUpgrades) = (car.AssetName, upgrades);
    }

    /// <summary>A player somewhere else; his car comes from the race server.</summary>
    public static void SetRival(RaceSettings race, PvpInitializedEvent match)
    {
        var rival = match.MatchedPlayerIds?.FirstOrDefault(static found => found.PlayerId != Services.User.Id);
        race.OpponentName = rival?.PlayerName ?? "Bot";
        if (rival is null) return;
        race.OpponentCar = Array.Find(Balance.Cars, car => car.Id == rival.ExternalCarId)?.AssetName;
        (race.OpponentEloRating, race.OpponentGearscore) = (rival.EloRating, rival.GearScore);
    }

    private static string SetTrack(RaceSettings race, RaceTrackBalance track)
    {
        (race.RaceDistance, race.RaceSurface) = (track.Distance, track.IsWet ? Surface.WET_ASPHALT : Surface.ASPHALT);
        return track.SceneName;
    }
}
