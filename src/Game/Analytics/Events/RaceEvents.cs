using System.Globalization;
using Lanternfold.EventTracker;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;

namespace QVX;

public sealed class AnalyticsRaceStart : AnalyticEvent
{
    public AnalyticsRaceStart()
    {
        var races = Services.RaceEvents;
        On<string, string, RaceSettings>(handler => races.RaceStarted += handler, handler => races.RaceStarted -= handler, OnRaceStarted);
    }

    public override string EventName => "race_start";

    private void OnRaceStarted(string raceId, string raceLocation, RaceSettings settings)
    {
        if (RaceDescription.Of(raceId, settings) is not { } race) return;
        if (race.IsLesson)
        {
            Track(EventName, new EventAttributes
            {
                { "race_uid", raceId },
                { "game_mode", RaceDescription.Lesson },
                { "race_type", race.Type },
                { "distance", race.Distance },
                { "tier", race.Tier },
                { "durability", race.Durability },
                { "car_id", race.CarId },
            });
            return;
        }
        var attributes = race.Describe();
        attributes.Add("opponent_car_id", settings.OpponentCar);
        attributes.Add("opponent_id", race.OpponentId);
        attributes.Add("opponent_rating", settings.OpponentEloRating);
        attributes.Add("opponent_gearscore", settings.OpponentGearscore);
        Track(EventName, attributes);
    }
}

public sealed class AnalyticsRaceEnd : AnalyticEvent
{
    private float _gripBonus;

    public AnalyticsRaceEnd()
    {
        On<float>(static handler => HudBurnoutModel.OnGripCalculated += handler, static handler => HudBurnoutModel.OnGripCalculated -= handler, grip => _gripBonus = grip);
        var races = Services.RaceEvents;
        On<RaceEndEssentials>(handler => races.RaceEnd += handler, handler => races.RaceEnd -= handler, OnRaceEnd);
    }

    public override string EventName => "race_end";

    private void OnRaceEnd(RaceEndEssentials end)
    {
        var burnout = (_gripBonus * 100).ToString("0.00", CultureInfo.InvariantCulture);
        _gripBonus = 0;
        if (RaceDescription.Of(end.RaceId, end.Settings) is not { } race) return;

        var attributes = race.IsLesson
            ? new EventAttributes
            {
                { "race_uid", end.RaceId },
                { "game_mode", RaceDescription.Lesson },
                { "distance", race.Distance },
                { "tier", race.Tier },
                { "durability", race.Durability },
                { "car_id", race.CarId },
            }
            : race.Describe();
        attributes.Add("result", end.IsWin ? "win" : "lose");
        attributes.Add("player_time", end.PlayerTime);
        attributes.Add("burnout_result", burnout);
        if (!race.IsLesson)
        {
            attributes.Add("opponent_time", end.OpponentTime);
            attributes.Add("opponent_car_id", end.Settings.OpponentCar);
            attributes.Add("opponent_id", race.OpponentId);
            attributes.Add("opponent_rating", end.Settings.OpponentEloRating);
            attributes.Add("opponent_gearscore", end.Settings.OpponentGearscore);
        }
        Track(EventName, attributes);
    }
}

/// <summary>What start and end of a race have in common.</summary>
internal sealed class RaceDescription
{
    public const string Lesson = "tutorial";

    private readonly string _raceId;
    private readonly RaceSettings _settings;
    private readonly CarState? _car;

    private RaceDescription(string raceId, RaceSettings settings, CarState? car, CarBalance model)
    {
        (_raceId, _settings, _car) = (raceId, settings, car);
        (Tier, CarId) = (model.CarClass.TitleId, car is null ? model.Id : car.ExternalId);
    }

    public bool IsLesson => _car is null;
    public string Type => _settings.CampaignRace?.Name ?? "";
    public string Distance => _settings.RaceDistance.ToString();
    public string Tier { get; }
    public double Durability => _car?.DurabilityState.DurabilityPercentage ?? 1;
    public string? CarId { get; }

    /// <summary>Name of a driver of the simulated city. The names of other players are private, and not sent.</summary>
    public string? OpponentId => _settings.CampaignRace?.Opponent?.Name is { Length: > 0 } name ? name
        : _settings.RaceBalance?.IsOnline == true ? null : _settings.OpponentName;

    /// <summary>Returns null if the player has no car.</summary>
    public static RaceDescription? Of(string raceId, RaceSettings settings)
    {
        if (Services.Tutorial.IsRunningRace) return new(raceId, settings, null, Services.Tutorial.TutorialRaceCar);
        return Services.User.CurrentCar?.State is { } car ? new(raceId, settings, car, car.Balance) : null;
    }

    public EventAttributes Describe() => new()
    {
        { "race_uid", _raceId },
        { "game_mode", _settings.RaceBalance?.Mode.ToString() },
        { "race_type", Type },
        { "distance", Distance },
        { "tier", Tier },
        { "durability", Durability },
        { "car_id", CarId },
        { "car_specs", CountUpgrades() },
    };

    private Dictionary<string, int> CountUpgrades() => Enum.GetValues<UpgradeType>()
        .Select(type => (Name: type.ToString(), Count: _car!.UpgradesState.CountInstalled(type, includePending: false)))
        .Where(upgrades => upgrades.Count > 0)
        .ToDictionary(upgrades => upgrades.Name, upgrades => upgrades.Count);
}

public sealed class AnalyticsMatchingStarted : AnalyticEvent
{
    public AnalyticsMatchingStarted()
    {
        var server = Services.Server;
        On<string>(handler => server.OnStartMatching += handler, handler => server.OnStartMatching -= handler, mode =>
            Track(EventName, new EventAttributes { { "game_mode", mode }, { "car_id", Services.User.CurrentCar?.State.ExternalId } }));
    }

    public override string EventName => "matching_started";
}

public sealed class AnalyticsMatchingFinished : AnalyticEvent
{
    public AnalyticsMatchingFinished()
    {
        var server = Services.Server;
        On<PvpInitializedEvent, string, float>(handler => server.OnMatchingSuccess += handler, handler => server.OnMatchingSuccess -= handler, OnMatchingFinished);
    }

    public override string EventName => "matching_finished";

    private void OnMatchingFinished(PvpInitializedEvent result, string mode, float seconds)
    {
        var opponent = result.MatchedPlayerIds?.FirstOrDefault(player => player.PlayerId != Services.User.Id);
        Track(EventName, new EventAttributes
        {
            { "result", result.Success },
            { "seconds", seconds },
            { "game_mode", mode },
            { "car_id", Services.User.CurrentCar?.State.ExternalId },
            { "opponent_car_id", opponent?.ExternalCarId },
            { "opponent_id", opponent?.PlayerId },
            { "opponent_rating", opponent?.EloRating },
            { "opponent_gearscore", opponent?.GearScore },
        });
    }
}
