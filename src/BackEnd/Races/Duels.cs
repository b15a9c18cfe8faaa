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
/// Searches for opponents, and duels from the first stake to the last payment. Its lock is held for work in memory only: what
/// concerns a player is done by a job of his own, after it.
/// </summary>
internal sealed partial class Duels(BackEndCore core)
{
    private static readonly TimeSpan PatienceForPlayers = TimeSpan.FromSeconds(15);

    /// <summary>A game that has asked for no events for so long was closed, or would not hear of a rival in time.</summary>
    private static readonly TimeSpan Absence = TimeSpan.FromSeconds(3);

    /// <summary>On its way to a player.</summary>
    private static readonly TimeSpan News = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan ServerStarts = TimeSpan.FromSeconds(2);

    /// <summary>A minute for the first player, a burnout, a race, and a minute for whoever is behind are less. A server that says nothing by then has failed.</summary>
    private static readonly TimeSpan LongestRace = TimeSpan.FromMinutes(5);

    private readonly Lock _lock = new();
    private readonly List<DuelSearch> _searches = [];
    private readonly Dictionary<string, Duel> _duels = [];

    /// <summary>Those of each duel that is just being made.</summary>
    private readonly Dictionary<string, string[]> _beginning = [];

    /// <summary>Who has given up in that moment.</summary>
    private readonly HashSet<string> _leavers = [];

    private readonly Dictionary<string, CarStateObject> _driversCars = [];
    private readonly Opponents _opponents = new(core);

    private GameBalance Balance => core.Setup.Balance.Get<GameBalance>();

    /// <summary>The outcome of a search always comes as an event.</summary>
    public void Search(PlayerRequest request, PlayerRaceDetails? details, string? modeName, bool forDriver)
    {
        if (!core.Clients.IsPlaying(request.Context.Client, request.PlayerId)) return; // his present game would not know of the rival, and the stake would be lost
        var isForStakes = modeName?.Contains("stakes", StringComparison.OrdinalIgnoreCase) == true;
        var mode = Array.Find(Balance.RaceModes, mode => mode.Mode == (isForStakes ? RaceMode.PvPAnte : RaceMode.PvP));
        lock (_lock)
        {
            if (IsBeginning(request.PlayerId)) return; // he will hear of that duel
            _searches.RemoveAll(search => search.PlayerId == request.PlayerId); // he asks again: the answer was lost
            if (FindDuel(request.PlayerId) is { Phase: DuelPhase.Betting } duel && duel.Mode == mode && duel.Betting?.HasBet(request.PlayerId) != true)
            {
                TellBeginning(duel, duel.Find(request.PlayerId)!); // and so was the news of a rival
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
            TellFailed(request.PlayerId, "The player cannot race so now.");
            return;
        }
        if (!forDriver && !core.IsAnybodyElseHere(request.PlayerId))
        {
            TellFailed(request.PlayerId, "Nobody else is here.");
            return;
        }

        var wait = forDriver ? TimeSpan.FromSeconds(2 + 2 * core.Setup.Random.NextDouble()) : PatienceForPlayers;
        lock (_lock) _searches.Add(new DuelSearch(request.PlayerId, car.Id, car.State.Balance.CarClass, mode, forDriver, request.Now + wait));
        request.Afterwards(() => Beat(core.Now));
    }

    /// <returns>Why he cannot leave search or duel; null when he is out of it.</returns>
    public string? Stop(PlayerRequest request, bool isSearching)
    {
        lock (_lock)
        {
            StopSearch(request, isSearching);
            if (FindDuel(request.PlayerId) is not { } duel) return null; // or he asks again: the answer was lost
            if (duel.Phase != DuelPhase.Betting) return "The race begins.";
            duel.Phase = DuelPhase.Over;
            request.Afterwards(() => Forfeit(duel, duel.Find(request.PlayerId)!));
            return null;
        }
    }

    /// <summary>Also when a rival was found of whom the player has not heard.</summary>
    /// <param name="isSearching">He says so himself.</param>
    public void StopSearch(PlayerRequest request, bool isSearching = false)
    {
        lock (_lock)
        {
            _searches.RemoveAll(search => search.PlayerId == request.PlayerId);
            if (IsBeginning(request.PlayerId)) _leavers.Add(request.PlayerId);
            if (FindDuel(request.PlayerId) is not { Phase: DuelPhase.Betting } duel || duel.Betting?.HasBet(request.PlayerId) == true) return;
            if (!isSearching && core.Now >= duel.Made + News && duel.Find(request.PlayerId)!.HasHeard) return;
            duel.Phase = DuelPhase.Over;
            request.Afterwards(() => CallOff(duel));
        }
    }

    /// <summary>A game that hears of a duel asks for the other car at once. That it has been told would not do: the answer may be lost.</summary>
    public void NoteInterest(string client, string? carId)
    {
        lock (_lock)
            foreach (var duel in _duels.Values.Where(duel => duel.Players.Any(player => player.Seat.CarObjectId == carId)))
                foreach (var player in duel.People.Where(player => player.Seat.CarObjectId != carId && core.Clients.IsPlaying(client, player.Id))) player.HasHeard = true;
    }

    /// <summary>Moves everything on whose time has come.</summary>
    public void Beat(DateTime now)
    {
        var jobs = new List<Action>();
        lock (_lock)
        {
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

    /// <summary>Whether the back end still knows the duel, or was stopped in the middle of it.</summary>
    public bool IsRunning(string matchId)
    {
        lock (_lock) return _duels.ContainsKey(matchId) || _beginning.ContainsKey(matchId);
    }

    private bool IsInDuel(string playerId)
    {
        lock (_lock) return FindDuel(playerId) is not null;
    }

    private bool IsBeginning(string playerId) => _beginning.Values.Any(players => players.Contains(playerId));

    private Duel? FindDuel(string playerId) => _duels.Values.FirstOrDefault(duel => duel.Phase != DuelPhase.Over && duel.Find(playerId) is not null);

    private void Match(DateTime now, List<Action> jobs)
    {
        foreach (var gone in _searches.Where(search => !search.ForDriver && !core.Events.IsListening(search.PlayerId, Absence)).ToArray())
        {
            _searches.Remove(gone);
            jobs.Add(() => TellFailed(gone.PlayerId, "The player is not there."));
        }
        foreach (var search in _searches.ToArray())
        {
            if (!_searches.Contains(search)) continue;
            // Also for whoever takes a driver: he is not there yet, and a player is better company.
            var other = _searches.Find(other => other != search && other.Mode == search.Mode && other.CarClass == search.CarClass);
            if (other is null && search.Until > now) continue;

            _searches.Remove(search);
            if (other is not null) _searches.Remove(other);
            if (other is null && !search.ForDriver)
            {
                jobs.Add(() => TellFailed(search.PlayerId, "Nobody came."));
                continue;
            }
            var id = Dice.NewId();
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
            if (betting is { IsFinished: false } && duel.Find(betting.Turn) is { Driver: { } driver } && duel.DriverActs <= now)
            {
                betting.Stake(ChooseStake(duel, driver, betting), now);
                TellBetting(duel);
            }
            else if (betting?.IsOver(now) == true)
            {
                betting.Stake(ItemAmount.None, now);
                TellBetting(duel);
            }
            if (!duel.People.All(static player => player.HasHeard))
            {
                if (now < duel.Made + Absence) return;
                duel.Phase = DuelPhase.Over; // somebody has closed his game while he was searching
                jobs.Add(() => CallOff(duel));
            }
            else if (betting is null or { IsFinished: true })
            {
                duel.Phase = DuelPhase.Starting;
                jobs.Add(() => Start(duel));
            }
        }
        else if (duel is { Phase: not DuelPhase.Over, Address: not null } && core.Setup.Time.GetElapsedTime(duel.Started) > LongestRace)
        {
            duel.Phase = DuelPhase.Over;
            jobs.Add(() => CallOff(duel));
        }
        else if (duel.Phase == DuelPhase.Starting && duel.Address is { } address && now >= duel.AddressKnown)
        {
            duel.Phase = DuelPhase.Racing;
            foreach (var player in duel.People)
                Tell(duel, player, new PvpServerStartedEvent(address.Ip, address.Port.ToString(System.Globalization.CultureInfo.InvariantCulture), address.Keys[player.Id]));
        }
    }

    private void Tell(Duel duel, DuelPlayer player, IAggregateEvent<PvpAggregate> evt, string? commandId = null) => Tell(player.Id, duel.Id, evt, ++player.Told, commandId);

    private void TellFailed(string playerId, string reason) => Tell(playerId, "", PvpInitializedEvent.Failed([], reason), 1, null);

    private void Tell(string playerId, string matchId, IAggregateEvent<PvpAggregate> evt, long number, string? commandId) => core.Events.Append(playerId, new AggregateEventEnvelop
    {
        Id = Dice.NewId(),
        AggregateAddress = PvpAggregate.GetAddress(matchId),
        SessionId = "",
        SequenceNumber = number,
        Type = evt.GetType().FullName,
        Timestamp = new DateTimeOffset(core.Now).ToUnixTimeMilliseconds(),
        CommandId = commandId ?? "",
        Payload = Serializer.ToBinary(evt),
    });
}
