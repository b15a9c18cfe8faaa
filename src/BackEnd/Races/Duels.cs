using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Calls.Race;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>
/// Runs searches for opponents, and duels from the first stake to the last payment. The lock is held only for work in memory;
/// players are changed by jobs that run after it is released.
/// </summary>
internal sealed partial class Duels(BackEndCore core)
{
    private static readonly TimeSpan PlayerSearchTimeout = TimeSpan.FromSeconds(15);

    /// <summary>
    /// A client that has not polled for events for this long counts as offline, like one that does not show that it knows of its duel. If a
    /// connection dies unnoticed, the next request for events comes after six seconds, and a call is repeated after ten.
    /// </summary>
    private static readonly TimeSpan OfflineAfter = TimeSpan.FromSeconds(12);

    /// <summary>How long an event may take to reach a player.</summary>
    private static readonly TimeSpan DeliveryTime = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan ServerStartTime = TimeSpan.FromSeconds(2);

    /// <summary>
    /// How often, and for how long, players are sent the race server's address: as long as it waits for its first player. Their queue
    /// delivers a lost event again only after half a minute, when the race has begun without them.
    /// </summary>
    private static readonly TimeSpan AddressInterval = TimeSpan.FromSeconds(5), AddressTime = TimeSpan.FromMinutes(2);

    /// <summary>A race server that takes longer has failed. Covers a minute's wait for players, burnout, race, and a minute for the slower car.</summary>
    private static readonly TimeSpan RaceTimeout = TimeSpan.FromMinutes(5);

    private readonly Lock _lock = new();
    private readonly List<DuelSearch> _searches = [];

    /// <summary>The number of each player's latest search, by player id. Calls and events of earlier ones may arrive late.</summary>
    private readonly Dictionary<string, long> _searchNumbers = [];

    private readonly Dictionary<string, Duel> _duels = [];

    /// <summary>The players of each duel that is being created, by match id.</summary>
    private readonly Dictionary<string, string[]> _beginning = [];

    /// <summary>Players who have left while their duel was being created.</summary>
    private readonly HashSet<string> _leavers = [];

    /// <summary>Settles duels that players have ended. The next tick does so even if saving the request that ended the duel fails.</summary>
    private readonly List<Action> _endings = [];

    private readonly Dictionary<string, CarStateObject> _driversCars = [];
    private readonly Opponents _opponents = new(core);

    private GameBalance Balance => core.Setup.Balance.Get<GameBalance>();

    /// <summary>Starts a search for an opponent. Its outcome is always sent as an event.</summary>
    /// <param name="number">Increases with each search of a client; 0 from an older client.</param>
    public void Search(PlayerRequest request, PlayerRaceDetails? details, string? modeName, bool forDriver, long number)
    {
        // Ignores earlier clients: the player's current one would not know of the opponent, and the stake would be lost.
        if (!core.Clients.IsPlaying(request.Context.Client, request.PlayerId))
        {
            request.AnnounceSession();
            return;
        }
        var isForStakes = modeName?.Contains("stakes", StringComparison.OrdinalIgnoreCase) == true;
        var mode = Array.Find(Balance.RaceModes, mode => mode.Mode == (isForStakes ? RaceMode.PvPAnte : RaceMode.PvP));
        lock (_lock)
        {
            // A retry, which may arrive after the player has cancelled the search. The events of the first call are sent in any case.
            if (number > 0 && number == _searchNumbers.GetValueOrDefault(request.PlayerId) || IsOutdated(request.PlayerId, number)) return;
            _searchNumbers[request.PlayerId] = number;
            if (IsBeginning(request.PlayerId)) return; // an event will announce that duel
            _searches.RemoveAll(search => search.PlayerId == request.PlayerId); // a retry of an older client
            if (FindDuel(request.PlayerId) is { Phase: DuelPhase.Betting } duel && duel.Mode == mode && duel.Betting?.HasBet(request.PlayerId) != true)
            {
                TellBeginning(duel, duel.Find(request.PlayerId)!); // the announcement was lost, too
                return;
            }
        }
        if (IsInDuel(request.PlayerId) || request.Record.Match is not null)
        {
            TellFailed(request.PlayerId, PvpInitializedEvent.LastDuelRuns);
            return;
        }
        if (mode is null || details?.PlayerId != request.PlayerId || DuelEntry.FindCar(request, mode, details.CarObjectId) is not { } car)
        {
            TellFailed(request.PlayerId, "The player cannot enter this kind of duel with this car now.");
            return;
        }
        if (!forDriver && !core.IsAnotherPlayerOnline(request.PlayerId))
        {
            TellFailed(request.PlayerId, "No other player is online.");
            return;
        }

        var wait = forDriver ? TimeSpan.FromSeconds(2 + 2 * core.Setup.Random.NextDouble()) : PlayerSearchTimeout;
        lock (_lock) _searches.Add(new DuelSearch(request.PlayerId, car.Id, car.State.Balance.CarClass, mode, forDriver, request.Now, request.Now + wait));
        request.Afterwards(() => Tick(core.Now));
    }

    /// <returns>Why the player cannot leave the search or duel; null if they have left.</returns>
    /// <param name="searchNumber">The search that the client means, which may have found a duel; 0 for any.</param>
    public string? Stop(PlayerRequest request, bool isSearching, long searchNumber)
    {
        // An earlier client, perhaps on a device that was asleep, must not end the duel of the player's current one.
        if (!core.Clients.IsPlaying(request.Context.Client, request.PlayerId)) return null;
        lock (_lock)
        {
            if (IsOutdated(request.PlayerId, searchNumber)) return null;
            StopSearch(request, isSearching);
            if (FindDuel(request.PlayerId) is not { } duel) return null; // none, or a retry: the first answer was lost
            if (duel.Phase != DuelPhase.Betting) return "The race is already starting.";
            End(duel, request, () => Forfeit(duel, duel.Find(request.PlayerId)!));
            return null;
        }
    }

    /// <summary>Ends the search of a player's earlier session. The numbers of the next session's searches may be lower.</summary>
    public void ForgetSearch(PlayerRequest request)
    {
        lock (_lock) _searchNumbers.Remove(request.PlayerId);
        StopSearch(request, isSearching: false);
    }

    /// <summary>Ends a player's search, also if an opponent was found of whom the player does not know yet.</summary>
    /// <param name="isSearching">Whether the client says that it is still searching.</param>
    private void StopSearch(PlayerRequest request, bool isSearching)
    {
        lock (_lock)
        {
            _searches.RemoveAll(search => search.PlayerId == request.PlayerId);
            if (IsBeginning(request.PlayerId)) _leavers.Add(request.PlayerId);
            if (FindDuel(request.PlayerId) is not { Phase: DuelPhase.Betting } duel || duel.Betting?.HasBet(request.PlayerId) == true) return;
            if (!isSearching && core.Now >= duel.CreatedAt + DeliveryTime && duel.Find(request.PlayerId)!.KnowsOfDuel) return;
            End(duel, request, () => CallOff(duel));
        }
    }

    private void End(Duel duel, PlayerRequest request, Action settle)
    {
        duel.Phase = DuelPhase.Over;
        _endings.Add(settle);
        request.Afterwards(() => Tick(core.Now));
    }

    /// <summary>Notes that a client knows of its duel: it then requests the opponent's car at once. A sent event proves nothing, as it may be lost.</summary>
    public void NoteCarRequest(string client, string? carId)
    {
        lock (_lock)
            foreach (var duel in _duels.Values.Where(duel => duel.Players.Any(player => player.Seat.CarObjectId == carId)))
                foreach (var player in duel.HumanPlayers.Where(player => player.Seat.CarObjectId != carId && core.Clients.IsPlaying(client, player.Id))) player.KnowsOfDuel = true;
    }

    /// <summary>Advances all searches and duels.</summary>
    public void Tick(DateTime now)
    {
        var jobs = new List<Action>();
        lock (_lock)
        {
            jobs.AddRange(_endings);
            _endings.Clear();
            Match(now, jobs);
            foreach (var duel in _duels.Values.ToArray()) Move(duel, now, jobs);
        }
        foreach (var job in jobs)
        {
            try
            {
                job();
            }
            catch (Exception e)
            {
                Log.Error(e);
            }
        }
    }

    public CarStateObject? FindDriversCar(string? carId)
    {
        lock (_lock) return carId is null ? null : _driversCars.GetValueOrDefault(carId);
    }

    public GetRacePlayersDetailsCallResult Describe(string? serverKey)
    {
        lock (_lock)
            return _duels.Values.FirstOrDefault(duel => serverKey is not null && duel.Address?.Keys.Values.Contains(serverKey) == true) is { } duel
                ? new(duel.Id, duel.Mode.Mode, duel.Describe(null).Players)
                : new(null, default, []);
    }

    /// <summary>Whether the duel is running; false if the back end was stopped in the middle of it.</summary>
    public bool IsRunning(string matchId)
    {
        lock (_lock) return _duels.ContainsKey(matchId) || _beginning.ContainsKey(matchId);
    }

    private bool IsInDuel(string playerId)
    {
        lock (_lock) return FindDuel(playerId) is not null;
    }

    /// <summary>Whether the player has begun another search since, so that a call about this one was delayed.</summary>
    private bool IsOutdated(string playerId, long searchNumber) => searchNumber > 0 && searchNumber < _searchNumbers.GetValueOrDefault(playerId);

    private bool IsBeginning(string playerId) => _beginning.Values.Any(players => players.Contains(playerId));

    private Duel? FindDuel(string playerId) => _duels.Values.FirstOrDefault(duel => duel.Phase != DuelPhase.Over && duel.Find(playerId) is not null);

    private void Match(DateTime now, List<Action> jobs)
    {
        var offline = _searches.Where(search => !search.ForDriver && search.StartedAt + OfflineAfter <= now && !core.Events.IsListening(search.PlayerId, OfflineAfter));
        foreach (var gone in offline.ToArray())
        {
            _searches.Remove(gone);
            TellFailed(gone.PlayerId, "The player is offline.");
        }
        foreach (var search in _searches.ToArray())
        {
            if (!_searches.Contains(search)) continue;
            // Players are preferred, also by those who accept an AI driver: until it joins, another player may take its place.
            var other = _searches.Find(other => other != search && other.Mode == search.Mode && other.CarClass == search.CarClass);
            if (other is null && search.Until > now) continue;

            _searches.Remove(search);
            if (other is not null) _searches.Remove(other);
            if (other is null && !search.ForDriver)
            {
                TellFailed(search.PlayerId, "No opponent was found.");
                continue;
            }
            var id = RandomSource.NewId();
            string[] playerIds = other is null ? [search.PlayerId] : [search.PlayerId, other.PlayerId];
            _beginning.Add(id, playerIds);
            jobs.Add(() => Begin(id, playerIds, search, other));
        }
    }

    private void Move(Duel duel, DateTime now, List<Action> jobs)
    {
        if (duel.Phase == DuelPhase.Betting)
        {
            var betting = duel.Betting;
            if (betting is { IsFinished: false } && duel.Find(betting.Turn) is { Driver: { } driver } && duel.DriverActsAt <= now)
            {
                betting.Stake(ChooseStake(duel, driver, betting), now);
                TellBetting(duel);
            }
            else if (betting?.IsTurnExpired(now) == true)
            {
                betting.Stake(ItemAmount.None, now);
                TellBetting(duel);
            }
            if (!duel.HumanPlayers.All(static player => player.KnowsOfDuel))
            {
                if (now < duel.CreatedAt + OfflineAfter) return;
                duel.Phase = DuelPhase.Over; // a player has closed the game while searching
                jobs.Add(() => CallOff(duel));
            }
            else if (betting is null or { IsFinished: true })
            {
                duel.Phase = DuelPhase.Starting;
                jobs.Add(() => Start(duel));
            }
        }
        else if (duel is { Phase: not DuelPhase.Over, Address: not null } && core.Setup.Time.GetElapsedTime(duel.ServerStartTimestamp) > RaceTimeout)
        {
            duel.Phase = DuelPhase.Over;
            jobs.Add(() => CallOff(duel));
        }
        else if (duel is { Phase: DuelPhase.Starting or DuelPhase.Racing, Address: { } address } && now >= duel.SendAddressAt)
        {
            duel.Phase = DuelPhase.Racing;
            duel.SendAddressAt = core.Setup.Time.GetElapsedTime(duel.ServerStartTimestamp) < AddressTime ? now + AddressInterval : DateTime.MaxValue;
            foreach (var player in duel.HumanPlayers)
                Tell(duel, player, new PvpServerStartedEvent(address.Ip, address.Port.ToString(System.Globalization.CultureInfo.InvariantCulture), address.Keys[player.Id]));
        }
    }

    private void Tell(Duel duel, DuelPlayer player, IAggregateEvent<PvpAggregate> evt, string? commandId = null) => Tell(player.Id, duel.Id, evt, ++player.LastEventNumber, commandId);

    private void TellFailed(string playerId, string reason) => Tell(playerId, "", AddSearchNumber(playerId, PvpInitializedEvent.Failed([], reason)), 1, null);

    /// <summary>Says in the result of a search which one it was, so that the client does not take it for that of the next one.</summary>
    private PvpInitializedEvent AddSearchNumber(string playerId, PvpInitializedEvent result)
    {
        lock (_lock) result.SearchNumber = _searchNumbers.GetValueOrDefault(playerId);
        return result;
    }

    private void Tell(string playerId, string matchId, IAggregateEvent<PvpAggregate> evt, long number, string? commandId) => core.Events.Append(playerId, new AggregateEventEnvelop
    {
        Id = RandomSource.NewId(),
        AggregateAddress = PvpAggregate.GetAddress(matchId),
        SessionId = "",
        SequenceNumber = number,
        Type = evt.GetType().FullName,
        Timestamp = new DateTimeOffset(core.Now).ToUnixTimeMilliseconds(),
        CommandId = commandId ?? "",
        Payload = Serializer.ToBinary(evt),
    });
}
