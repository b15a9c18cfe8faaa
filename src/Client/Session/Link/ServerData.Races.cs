using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Stakes;
using QVX.SerializationData.Leaderboard;
using Server.Remote.Calls.RaceValidation;
using Vantra;

namespace QVX;

// Races, opponents and leaderboards.
public sealed partial class ServerData
{
    private static readonly TimeSpan ServerStartLimit = TimeSpan.FromSeconds(120);

    /// <summary>Seconds between attempts of a call that must reach the back end. The connection itself has retried before.</summary>
    private const double RaceRetryDelay = 10;

    private readonly Dictionary<string, string> _carPlayerMap = [];
    private int _startedRaces;

    /// <summary>The id of the player who started the last race. Needed because no player is signed in while the game restarts.</summary>
    private string _racer = "";

    /// <summary>When the calls about the last race that have failed are repeated, in unscaled game time.</summary>
    private double _nextAttempt;
    private CancellationTokenSource _matching = new();

    /// <summary>The number of the latest search: its monotonic timestamp, or the next number if the clock has not advanced since the one before.</summary>
    private long _searchNumber;

    /// <summary>Raised when a search for an opponent begins, with the race mode.</summary>
    public event Action<string>? OnStartMatching;

    /// <summary>Raised when a search has ended, successfully or not, with the race mode and the duration in seconds.</summary>
    public event Action<PvpInitializedEvent, string, float>? OnMatchingSuccess;

    /// <summary>The players whose cars take part in the race, by the ids of the cars.</summary>
    public IReadOnlyDictionary<string, string> CarPlayerMap => _carPlayerMap;

    /// <summary>The journal of the latest duel.</summary>
    public IAggregateJournal<PvpAggregate>? Journal { get; private set; }

    /// <summary>Pays for a race on this device. The answer contains its id.</summary>
    public async Task<StartLocalRaceCallResult> StartRace(string raceName, RaceMode raceMode)
    {
        await AutoInitContext();
        // The back end must know the selected race and car. Commands already sent arrive before this call, but those queued here do not.
        await Services.User.AsyncExecutionQueue.Emptied;
        Log.Debug("Start local race...");
        var car = Services.User.Game.CurrentCar!;
        _carPlayerMap.Clear();
        _carPlayerMap[car.Id] = PlayerId;
        (_startedRaces, _racer) = (_startedRaces + 1, PlayerId);
        var requestId = RandomSource.NewId();
        try
        {
            var result = await MethodExecutor.StartLocalRace(new(requestId, raceName, RaceType.Local, raceMode, [new(PlayerId, car.Id)], null));
            Log.Debug($"Local race started id: {result.RaceId}, time: {result.StartTime:u}, result: {result.Success}");
            return result;
        }
        catch
        {
            CallOffRace(requestId).Forget(); // only the response may have been lost, and the ticket may have been the last one
            throw;
        }
    }

    /// <summary>Reports that a race has begun. The ticket of a race that never begins is refunded.</summary>
    public async Task BeginRace(string raceId)
    {
        await AutoInitContext();
        if (Link.RefundsUnstartedRaces) await MethodExecutor.Ask(_racer, new BeginLocalRaceCall(raceId));
    }

    /// <summary>Cancels a race. Only before <see cref="BeginRace"/>.</summary>
    /// <param name="raceId">The race's id, or that of the request for it.</param>
    public async Task CallOffRace(string raceId)
    {
        await AutoInitContext();
        if (Link.RefundsUnstartedRaces) await AskUntilAnswered(new CallOffLocalRaceCall(raceId));
    }

    /// <summary>Asks the back end, which simulates the race again, for its official outcome.</summary>
    public async Task<ValidateRaceCallResult> ValidateRace(string raceId, RaceMode mode, RaceValidationDetails details)
    {
        await AutoInitContext();
        return await AskUntilAnswered(new ValidateRaceCall { RaceId = raceId, RaceMode = mode, Details = details });
    }

    public async Task<ApplyLocalRaceResultCallResult> FinishRace(string raceId, float finishedTime, CarRaceStats raceStats, bool win)
    {
        await AutoInitContext();
        Log.Debug($"Finish local race id: {raceId}...");
        var details = raceStats.ToPlayerRaceResultDetails(_racer, finishedTime, "");
        return await AskUntilAnswered(new ApplyLocalRaceResultCall(new(raceId, win ? _racer : "", [details])));
    }

    /// <summary>Repeats the calls about the last race that have failed at once.</summary>
    public void RetryRaceCalls() => _nextAttempt = 0;

    /// <summary>
    /// Repeats an idempotent call about the last race until the back end answers, so that the race also counts after a long break of the
    /// connection. Gives up when the player starts another race: the back end then knows only that one.
    /// </summary>
    private async Task<T> AskUntilAnswered<T>(ICall<T> call)
    {
        var (player, race) = (_racer, _startedRaces);
        while (true)
        {
            try
            {
                return await MethodExecutor.Ask(player, call);
            }
            catch (Exception e) when (e is HttpRequestException or TimeoutException && race == _startedRaces)
            {
                _nextAttempt = GameTime.UnscaledNow + RaceRetryDelay;
                await Wait.Until(() => GameTime.UnscaledNow >= _nextAttempt);
                if (race != _startedRaces) throw;
            }
        }
    }

    public async Task<FetchCarStateCallResult> GetCarState(string playerId, string carObjectId)
    {
        await AutoInitContext();
        Log.Debug($"Fetch car state id: {carObjectId}...");
        _carPlayerMap.TryAdd(carObjectId, playerId);
        return await MethodExecutor.FetchCarState(playerId, carObjectId);
    }

    /// <summary>Looks for an opponent until one is found, the search fails, or <see cref="CancelMatching"/> ends it.</summary>
    public async Task<PvpInitializedEvent> StartMatching(string playerId, string carId, string mode, bool isBotRace)
    {
        await AutoInitContext();
        var user = Services.User;
        var car = user.GameContext?.Cars.Find(car => car.Id == carId);
        Log.Debug($"Start matching, player id: {playerId}, car: {car?.State.ExternalId}({carId}), mode: {mode}, with bot: {isBotRace}...");

        _matching.Cancel(); // whatever the back end has answered: the previous search would also receive this one's opponent
        var matching = _matching = new();
        var begun = _searchNumber = Math.Max(_searchNumber + 1, Connection.Time.GetTimestamp());
        OnStartMatching.TryInvoke(mode);
        // Before the call, because the event may arrive before the answer. That of an earlier search may also arrive now.
        var found = user.Server.WaitForFirst<PvpInitializedEvent>(result => result.SearchNumber == begun || result.SearchNumber == 0, matching.Token);
        var call = MethodExecutor.StartMatchMaking(new(playerId, carId), mode, isBotRace, begun);
        // An opponent may be found before the response arrives, which may be late or lost. Their turn to bet has then begun.
        if (await Task.WhenAny(call, found) == call)
        {
            try
            {
                await call;
            }
            catch
            {
                matching.Cancel();
                throw;
            }
            _begunMatching = matching;
        }
        else
        {
            call.TryExecute().Forget();
        }
        Log.Debug("Waiting start matching...");
        PvpInitializedEvent match;
        try
        {
            match = await found;
        }
        catch (OperationCanceledException)
        {
            return PvpInitializedEvent.Failed(null, "The search was cancelled.");
        }
        Log.Debug($"Process start matching: {match.MatchId}...");
        _begunMatching = null;
        OnMatchingSuccess.TryInvoke(match, mode, (float)Connection.Time.GetElapsedTime(begun).TotalSeconds);
        if (match.Success) await Follow(match, user);
        else Log.Debug($"Start matching fail: {match.ErrorMessage}");
        return match;
    }

    /// <summary>Waits for the race server of a duel and returns its address. Cancelled after two minutes.</summary>
    public async Task<PvpServerStartedEvent> WaitForServerToStart(string matchId)
    {
        await AutoInitContext();
        Log.Debug($"Waiting for server to start: {matchId}... ");
        using var limit = new CancellationTokenSource(ServerStartLimit, Connection.Time);
        var address = PvpAggregate.GetAddress(matchId);
        var state = Services.User.JournalRegistry.GetRegistered<PvpAggregate>(address).Aggregate?.State;
        Log.Debug($"Register pvp aggregate ip: {state?.Ip}, port: {state?.Port}...");
        if (state is { Ip.Length: > 0, Port.Length: > 0, ClientKey.Length: > 0 }) return new(state.Ip, state.Port, state.ClientKey);

        Log.Debug("Waiting pvp event of server to start... ");
        var started = await Services.User.Server.WaitForFrom<PvpServerStartedEvent>(address, limit.Token);
        Log.Debug($"Received  Error:{string.IsNullOrEmpty(started.Ip)}, ip: {started.Ip}");
        return started;
    }

    /// <param name="isSearching">Whether the player knows of no opponent yet, and so does not forfeit the duel if there is one.</param>
    /// <param name="searchNumber">The search that has found the duel to leave; null for the latest.</param>
    public async Task<StopMatchMakingCallResult> CancelMatching(string playerId, bool isSearching = false, long? searchNumber = null)
    {
        var number = searchNumber ?? _searchNumber;
        await AutoInitContext();
        Log.Debug($"Try cancel matching, player id: {playerId}...");
        var result = await MethodExecutor.StopMatchMaking(playerId, isSearching, number);
        Log.Debug($"Cancel matching: {result.Success}, error: {result.ErrorMessage}");
        if (result.Success && number == _searchNumber) _matching.Cancel(); // the player may have begun the next search meanwhile
        return result;
    }

    public async Task<List<LeaderboardItem>> GetLeaderboard(string playerId, string leaderboardName, int seasonNumber) =>
        (await MethodExecutor.GetLeaderboard(playerId, leaderboardName, seasonNumber)).Items ?? [];

    /// <summary>Returns the player's own row.</summary>
    public async Task<LeaderboardItem?> GetLeaderboardRank(string playerId, string leaderboardName, int seasonNumber) =>
        (await MethodExecutor.GetLeaderboardCurrentRank(playerId, leaderboardName, seasonNumber)).Item;

    public async Task<List<LeaderboardRewardsBalance>> GetLeaderboardReward(string playerId, string leaderboardName) =>
        (await MethodExecutor.GetLeaderboardReward(playerId, leaderboardName)).Rewards ?? [];

    /// <summary>The number of the current season, from the latest schedule; 0 before the first.</summary>
    public int RunningSeason { get; private set; }

    /// <summary>Returns when the next season starts; null when the back end does not know.</summary>
    public async Task<DateTimeOffset?> GetLeaderboardNextSeasonSchedule(string playerId)
    {
        if (await MethodExecutor.GetLeaderboardNextSeasonSchedule(playerId) is not { IsSuccess: true } schedule) return null;
        RunningSeason = schedule.SeasonNumber;
        return schedule.NextRunDate;
    }

    /// <summary>Creates a journal for a duel, which receives its later events. Those of the former duel end: a late error would cancel this one's race.</summary>
    private async Task Follow(PvpInitializedEvent match, UserData user)
    {
        var journal = new PvpClientAggregateJournal(Connection.Time);
        var duel = await journal.Load("dummy");
        duel.Apply(match);
        if (Journal?.Aggregate?.Address is { } former) user.Server.UnsubscribeAggregate(former);
        Journal = journal;
        user.JournalRegistry.Register(duel.Address!, journal);
        user.Server.SubscribeAggregate(duel.Address!, journal);

        var players = match.MatchedPlayerIds ?? [];
        _carPlayerMap.Clear();
        foreach (var player in players) _carPlayerMap[player.CarId ?? ""] = player.PlayerId ?? "";
        // This call shows the back end that the client knows of the duel. It cancels duels of which a player does not know.
        if (Array.Find(players, player => player.PlayerId != PlayerId) is { } rival) GetCarState(rival.PlayerId ?? "", rival.CarId ?? "").Forget();
        Log.Debug($"Matching: {match.Success}, players: [{string.Join(',', players.Select(player => player.PlayerId))}], error: {match.ErrorMessage}");
        Log.Debug($"ELO: [{string.Join(',', players.Select(player => player.EloRating))}], Gear: [{string.Join(',', players.Select(player => player.GearScore))}]");
    }
}
