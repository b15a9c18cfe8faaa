using System.Collections.Concurrent;
using Newtonsoft.Json;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Content;

/// <summary>Finds the upgrades and handicaps with which rivals reach their intended strength, by simulating races, and writes them into the content.</summary>
public sealed class RivalTuner(ContentBuild build)
{
    /// <summary>The search range, as a share of all upgrades of a car: enough for the slowest and the fastest rival.</summary>
    private const float Worst = -2, Best = 1.5f;

    /// <summary>After nine bisections, the error is below a hundredth of a second.</summary>
    private const int Bisections = 9;

    /// <summary>
    /// The effects of a full handicap: seconds per shift, grip, and weight in kilograms. Most of it is in the shifts, which cost the
    /// same in all classes; grip and weight matter half as much in the fastest class.
    /// </summary>
    private const float Shift = -.65f, Grip = -.1f, Weight = -80;

    /// <summary>
    /// Added to the rival's share of all upgrades for a race's recommended rank. Gearbox and tyres raise the rank as much as the engine
    /// does, but gain less speed; players who upgrade for the rank must have a chance, too.
    /// </summary>
    private const float RankReserve = .1f;

    private readonly GameBalance _balance = build.Database.Get<GameBalance>();
    private readonly BalancingReport _report = new(build.Database.Get<GameBalance>(), build.Cars);

    /// <summary>A cache, as searches for different bots test many of the same handicaps.</summary>
    private readonly ConcurrentDictionary<float, float> _lost = [];

    public void Tune()
    {
        var table = new ContentTable();
        foreach (var (race, rival) in _balance.CampaignRaces.AsParallel().AsOrdered().Select(race => (race, FindUpgrades(race))).ToArray())
        {
            var place = build.PlaceOf(race.Opponent);
            table.Set(place, nameof(OpponentSettingsBalance.Torque), rival.EngineUpgrade, .5m);
            table.Set(place, nameof(OpponentSettingsBalance.Weight), rival.WeightUpgrade, .5m);
            table.Set(place, nameof(OpponentSettingsBalance.Grip), rival.FrictionUpgrade, .001m);
            table.Set(place, nameof(OpponentSettingsBalance.ShiftTime), rival.GearShiftTimeUpgrade, .001m);
            table.Set(place, nameof(OpponentSettingsBalance.Nitro), rival.NitroTorque, 1);
            table.Set(build.PlaceOf(race), nameof(CampaignRaceBalance.RecommendedRank), GetRating(race), 1);
        }
        var lostByDays = _report.LostByDays();
        foreach (var (bots, worst, best) in _balance.GetBotDifficulties().Where(bots => !bots.IsDefault).AsParallel().AsOrdered().Select(bots => FindHandicaps(bots, lostByDays)).ToArray())
        {
            var place = build.PlaceOf(bots);
            table.Set(place, nameof(bots.GearShiftMin), worst * Shift, .001m);
            table.Set(place, nameof(bots.GearShiftMax), best * Shift, .001m);
            table.Set(place, nameof(bots.GripMin), worst * Grip, .001m);
            table.Set(place, nameof(bots.GripMax), best * Grip, .001m);
            table.Set(place, nameof(bots.WeightMin), worst * Weight, 1);
            table.Set(place, nameof(bots.WeightMax), best * Weight, 1);
        }
        table.Save();
    }

    private RaceCarUpgradeParams FindUpgrades(CampaignRaceBalance race)
    {
        var aim = _report.PlayerTime(race, build.Goals[race]);
        // The weakest cars never reach the engine speed at which they would shift, and so never arrive.
        var share = FindWhere(aim, Worst, Best, share => _report.OpponentTime(race, Install(race.Opponent, share)) is > 0 and var time ? time : float.PositiveInfinity);
        // Varying form costs little and hardly depends on the upgrades, so extra upgrades compensate for it at the usual rate.
        var days = _report.LostByDays(race, Install(race.Opponent, share));
        return Install(race.Opponent, share + days / (_report.PlayerTime(race, Skill.Average, 0) - _report.PlayerTime(race, 1f)));
    }

    /// <param name="share">The share of all upgrades; below 0, the car is worse than stock. A rival with a nitro bottle keeps it.</param>
    private static RaceCarUpgradeParams Install(OpponentSettingsBalance rival, float share)
    {
        return RaceCarUpgradeParams.Create(kind => kind != UpgradeType.Q2Z ? share * Sum(kind) : rival.Nitro > 0 ? Bottle() + Math.Max(0, share) * (Sum(kind) - Bottle()) : 0)
            with
        { Burnout = rival.Burnout };

        float Sum(UpgradeType kind) => rival.Car.Upgrades.Where(step => step.Base.Type == kind).Sum(step => step.Value);
        float Bottle() => rival.Car.Upgrades.First(step => step is { Base.Type: UpgradeType.Q2Z, Order: 1 }).Value;
    }

    /// <summary>Returns the rating of the first car in the class with upgrades that make an average driver faster than the rival.</summary>
    private int GetRating(CampaignRaceBalance race)
    {
        var (car, share) = (_report.FirstCar(race), build.Goals[race]);
        var (stock, all) = (Rate([]), Rate(car.Upgrades));
        return (int)(stock + (share > 0 ? Math.Min(1, share + RankReserve) : 0) * (all - stock));

        int Rate(IEnumerable<CarUpgradeBalance> steps)
        {
            var state = new CarUpgradesState();
            JsonConvert.PopulateObject(JsonConvert.SerializeObject(new { _installedUpgrades = steps.Select(step => step.Name) }), state);
            state.Initialize("", car, null);
            return CarCalculator.CalculateUpgradeRating(state, build.Cars[car].CarDesc);
        }
    }

    private (BotDifficultyBalance Bots, float Worst, float Best) FindHandicaps(BotDifficultyBalance bots, float lostByDays)
    {
        var (slowest, fastest) = build.Goals[bots];
        // Bots of race servers have constant form.
        if (bots.RaceMode == RaceMode.PvP) lostByDays = 0;
        return (bots, Find(slowest), Find(fastest));

        float Find(float lost) => FindWhere(lostByDays - lost, -1, 2, handicap => -_lost.GetOrAdd(handicap, GetLost));
    }

    private float GetLost(float handicap) => _report.LostBy(
        new RaceCarUpgradeParams { GearShiftTimeUpgrade = -handicap * Shift, FrictionUpgrade = handicap * Grip, WeightUpgrade = -handicap * Weight });

    /// <returns>Where a decreasing function reaches a value.</returns>
    private static float FindWhere(float value, float low, float high, Func<float, float> get)
    {
        for (var i = 0; i < Bisections; i++)
        {
            var middle = (low + high) / 2;
            if (get(middle) > value) low = middle;
            else high = middle;
        }
        return (low + high) / 2;
    }
}
