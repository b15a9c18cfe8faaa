using Balance;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Helpers;
using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Careers;

/// <summary>Simulates a player from the first car to the last race of the campaign, on a back end of its own.</summary>
internal sealed partial class Career : IDisposable
{
    /// <summary>A player who needs more races is stuck.</summary>
    private const int MostRaces = 5000;

    /// <summary>Standard deviation of a run's time, in seconds; twice as much for a beginner.</summary>
    private const double TimeDeviation = .09;

    // Including everything around a race, and around a visit to the garage.
    private static readonly TimeSpan RaceTime = TimeSpan.FromSeconds(80), GarageTime = TimeSpan.FromSeconds(15);

    private readonly SimulatedTime _time = new(new DateTime(2026, 1, 5, 18, 0, 0, DateTimeKind.Utc));
    private readonly string _id = Guid.NewGuid().ToString();
    private readonly PlayerType _player;
    private readonly RaceTimes _times;
    private readonly Random _random;
    private readonly BackEndCore _core;
    private readonly GameBalance _balance;
    private readonly CareerStatistics _statistics;

    public Career(PlayerType person, BalanceDatabase balance, CityContent city, RaceTimes times, int seed)
    {
        (_player, _times, _random, _balance) = (person, times, new Random(seed), balance.Get<GameBalance>());
        _core = new BackEndCore(new BackEndSetup { Balance = balance, City = city, Files = new MemoryFolder(), Time = _time, Random = _random });
        _statistics = new CareerStatistics(_balance.CampaignClasses.Length);
    }

    private double Mistakes => _player.GetMistakes(_statistics.Races);
    private double UsualDeviation => TimeDeviation * (1 + Math.Max(0, Mistakes));

    public void Dispose() => _core.Dispose();

    public CareerStatistics Play()
    {
        Begin();
        while (!_statistics.HasReachedTheEnd && _statistics.Races < MostRaces) PlayDay(_player.RacesADay);
        return _statistics;
    }

    private void Begin() => With(request =>
    {
        NewGame.Begin(request);
        return true;
    });

    private void PlayDay(int races, Func<bool>? isOver = null)
    {
        var day = _time.Now.Date;
        With(StartGame);
        for (var race = 0; race < races && !(isOver?.Invoke() ?? _statistics.HasReachedTheEnd); race++)
        {
            VisitGarage();
            Spend(With(request => Earn(request, () => Race(request))), RaceTime);
        }
        With(ClaimMissions); // they expire at midnight
        _statistics.EndDay();
        _time.Now = day.AddHours(24 + 18);
    }

    private T With<T>(Func<PlayerRequest, T> work) => _core.RunForPlayer(_id, new CallContext(), work);

    private static bool StartGame(PlayerRequest request)
    {
        new Missions(request).Count(MissionTriggerType.LaunchGame);
        return true;
    }

    private void Spend(int carClass, TimeSpan time)
    {
        _statistics.Played[carClass] += time;
        _time.Now += time;
    }

    /// <summary>Repairs and upgrades until there is nothing left to do.</summary>
    private void VisitGarage()
    {
        while (With(WorkInGarage) is var (carClass, wait))
        {
            Spend(carClass, GarageTime);
            _statistics.NoteWait(carClass, wait);
            _time.Now += wait;
        }
    }

    private (int Class, TimeSpan Wait)? WorkInGarage(PlayerRequest request)
    {
        var (garage, next) = (new Garage(request, _times, _statistics), GetNext(request));
        ClaimMissions(request);
        if (_strategy == Strategy.Ahead) BuyBestCar(request, garage);
        else if (garage.FindCar(next.CampaignChapter.CampaignClass.AllowedCarClass) is null) garage.BuyCar(next.CampaignChapter.CampaignClass.AllowedCarClass);
        if (_statistics.WantsNewLook && _balance.GetLatestPassedRace(request.Game.PlayerState.CampaignProgress) is { } last)
            garage.BuyLook(last.RecurringReward.GetRewardDescription().GuaranteedRewards.Items.GetAmount(_balance.ItemMapping.SoftCurrencyItem));
        return garage.Work(request.Game.CurrentCar!, isSaving: _strategy == Strategy.Ahead, isChoosy: _player.Saves) is { } wait ? (GetClass(next), wait) : null;
    }

    private bool ClaimMissions(PlayerRequest request) => Earn(request, () =>
    {
        new Garage(request, _times, _statistics).ClaimMissions();
        return true;
    });

    /// <returns>The player's class.</returns>
    private int Race(PlayerRequest request)
    {
        var (next, car) = (GetNext(request), request.Game.CurrentCar!);
        var place = GetClass(next);
        if (FollowStrategy(request, car)) return place;
        if (car.State.Balance.CarClass == next.CampaignChapter.CampaignClass.AllowedCarClass && TakesOn(car.State, next)) RaceInCampaign(request, car, next);
        else if (_random.Next(3) < 2 && CanRace(request, car, RaceMode.Divisions)) RaceInDivision(request, car);
        else if (CanRace(request, car, RaceMode.PvP)) RaceDuel(request, car);
        else RaceInCampaign(request, car, FindOldRace(request, car.State.Balance.CarClass) ?? next);
        return place;
    }

    private void RaceInCampaign(PlayerRequest request, CarStateObject car, CampaignRaceBalance race)
    {
        var progress = request.Game.PlayerState.CampaignProgress;
        var before = progress.LatestPassedRace;
        request.Run(new StartCampaignRaceCommand(new CampaignRace(race)));
        var time = Drive(car.State, race.RaceTrack.Distance, race.HasBurnout);
        var isWon = RaceHere(request, car, RaceMode.Campaign, time, _random.GetItems(_times.GetRival(race), 1)[0]);
        request.Run(new FinishCampaignRaceCommand(isWon));

        if (progress.LatestPassedRace != before)
        {
            _statistics.NoteFirstVictory(race);
            if (race == _balance.CampaignRaces.Last(other => other.CampaignChapter.CampaignClass == race.CampaignChapter.CampaignClass)) FinishClass(request, GetClass(race));
        }
        _statistics.NoteRace(RaceMode.Campaign, isWon);
    }

    private void FinishClass(PlayerRequest request, int carClass)
    {
        new Garage(request, _times, _statistics).ClaimMissions();
        _statistics.Coins[carClass] = request.Game.Inventory.GetAmount(_balance.ItemMapping.SoftCurrencyItem);
        _statistics.Gems[carClass] = request.Game.Inventory.GetAmount(_balance.ItemMapping.HardCurrencyItem);
        _statistics.HasReachedTheEnd = carClass == _balance.CampaignClasses.Length - 1;
    }

    private void RaceInDivision(PlayerRequest request, CarStateObject car)
    {
        var (band, finished) = (DivisionStanding.Find(request.Game, car.Id)!.Band, request.Game.PlayerState.FinishedSubdivisions);
        var levels = finished.Count;
        var bots = _balance.GetCarsByClass(car.State.Balance.CarClass);
        var bot = _times.DrawBot(bots[_random.Next(bots.Length)], CarTimes.GetShares(car.State), band.RaceTrack.Distance,
            _balance.GetBotDifficulty(RaceMode.Divisions, band), _random.NextDouble(), hasDays: true, _random);
        var isWon = RaceHere(request, car, RaceMode.Divisions, Drive(car.State, band.RaceTrack.Distance, hasBurnout: false), bot);
        if (finished.Count > levels) _statistics.RecordProgress();
        _statistics.NoteRace(RaceMode.Divisions, isWon);
    }

    /// <summary>Settles a duel as a race server would, where it takes place in real time.</summary>
    private void RaceDuel(PlayerRequest request, CarStateObject car)
    {
        var mode = _balance.GetRaceByMode(RaceMode.PvP);
        new LocalRaces(request).Pay(mode, car);
        RaceDriver(request, car, mode, _balance.GetCurrentRotation(request.Now).Track.Distance);
    }

    /// <returns>Whether the player has won.</returns>
    private bool RaceDriver(PlayerRequest request, CarStateObject car, RaceModeBalance mode, Distance distance)
    {
        var match = Guid.NewGuid().ToString();
        var rival = new Opponents(_core).FindNext(match, car.State.Balance.CarClass.Name, request.Game.PlayerState.EloRating, request.Record.LastRivals)!;
        var bot = _times.DrawBot(_balance.Cars.First(own => own.Name == rival.Car), CarTimes.GetShares(car.State), distance,
            _balance.GetBotDifficulty(RaceMode.PvP), rival.Skill, hasDays: false, _random);
        var time = Drive(car.State, distance, hasBurnout: false);
        var isWon = time < bot;

        request.Run(new InboxRaceEndCommand(Describe(mode, car) with { RaceResult = Result(match, car, time, isWon) }, false, null, null));
        request.Run(new InboxAdjustPlayerEloRating(Opponents.GetRating(rival), isWon, null, null));
        new Missions(request).Count(MissionTriggerType.CompletePvpDuels);
        if (isWon) new LocalRaces(request).CountVictory();
        _statistics.NoteRace(RaceMode.PvP, isWon);
        return isWon;
    }

    /// <returns>Whether the player has won.</returns>
    private bool RaceHere(PlayerRequest request, CarStateObject car, RaceMode mode, float time, float rivalsTime)
    {
        var races = new LocalRaces(request);
        var id = races.Start(Describe(_balance.GetRaceByMode(mode), car))
            ?? throw new InvalidOperationException($"The simulated player {_player.Name} cannot start a race in the mode {mode} after {_statistics.Races} races.");
        races.Finish(Result(id, car, time, time < rivalsTime));
        return time < rivalsTime;
    }

    private RaceDetails Describe(RaceModeBalance mode, CarStateObject car) => new(null, mode.Name, RaceType.Local, mode.Mode, [new PlayerRaceDetails(_id, car.Id)], null);

    private RaceResult Result(string race, CarStateObject car, float time, bool isWon)
    {
        return new(race, isWon ? _id : "", [new PlayerRaceResultDetails(_id, time, 0, Grade(), 0, [Grade(), Grade(), Grade(), Grade()], car.Id)]);

        string Grade() => _random.NextDouble() > .4 + Mistakes / 2 ? "PERFECT" : "GOOD";
    }

    private float Drive(CarState car, Distance distance, bool hasBurnout) => GetUsualTime(car, distance, hasBurnout) + DrawDeviation();

    private float GetUsualTime(CarState car, Distance distance, bool hasBurnout) =>
        _times.GetPlayer(car.Balance, CarTimes.GetShares(car), distance, hasBurnout, Mistakes);

    private float DrawDeviation() => (float)(UsualDeviation * Math.Sqrt(-2 * Math.Log(1 - _random.NextDouble())) * Math.Cos(2 * Math.PI * _random.NextDouble()));

    /// <summary>Whether the player takes on a race. With all upgrades installed, there is nothing to wait for.</summary>
    private bool TakesOn(CarState car, CampaignRaceBalance race) => !car.AllAvailableToInstallUpgrades.Any() || GetChance(car, race) >= _player.LeastChance;

    /// <summary>
    /// Returns the chance to win, averaged over the rival's daily form. The logistic curve approximates the normal distribution to
    /// within 0.01.
    /// </summary>
    private double GetChance(CarState car, CampaignRaceBalance race)
    {
        var usual = GetUsualTime(car, race.RaceTrack.Distance, race.HasBurnout);
        return _times.GetRival(race).Average(rival => 1 / (1 + Math.Exp(1.702 * (usual - rival) / UsualDeviation)));
    }

    private bool CanRace(PlayerRequest request, CarStateObject car, RaceMode kind)
    {
        var mode = _balance.GetRaceByMode(kind);
        return Unlocks.IsUnlocked(request.Game, mode.UnlockRequired) && request.Game.Inventory.ContainsItemAmount(RaceHelper.GetRaceCost(car.State.Balance, mode));
    }

    private CampaignRaceBalance GetNext(PlayerRequest request) => _balance.GetLatestUnlockedCampaignRace(request.Game.PlayerState.CampaignProgress)!;

    /// <summary>Returns the latest race that the player has won with this class of car.</summary>
    private CampaignRaceBalance? FindOldRace(PlayerRequest request, CarClassBalance carClass) => _balance.CampaignRaces.LastOrDefault(race =>
        race.CampaignChapter.CampaignClass.AllowedCarClass == carClass && new CampaignRace(race) <= request.Game.PlayerState.CampaignProgress.LatestPassedRace);

    private static int GetClass(CampaignRaceBalance race) => race.CampaignChapter.CampaignClass.Order - 1;
}
