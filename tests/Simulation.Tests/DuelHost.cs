using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Net;
using QVX.Race;
using QVX.Tests.Online;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>
/// Hosts the races of duels. For players without screens it has no cars, but every result that a race can have: won, late, cancelled,
/// or none at all. Players with screens drive on a real race server.
/// </summary>
internal sealed class DuelHost(SimulatedWorld world) : IRaceHost
{
    /// <summary>For how many seconds a race server waits for its first player.</summary>
    private const float LongestWait = 60;

    /// <summary>One for each player, until the ledger has read it.</summary>
    private readonly List<Result> _results = [];

    private readonly HashSet<string> _races = [], _cancelled = [];

    /// <summary>Players who have joined a race, and those without whom it has begun, although their lines worked.</summary>
    private readonly HashSet<(string MatchId, string PlayerId)> _joined = [], _missed = [];

    private readonly VirtualNetwork _network = new(world.Clock, minLatency: 10, maxLatency: 40);

    /// <summary>Returns the network through which a device reaches race servers.</summary>
    public NetEnvironment Connect(TimeProvider time) => new() { Clock = time, CreateHost = _network.CreateHost };

    public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
    {
        var random = new Random(world.Random.Next());
        _races.Add(race.MatchId);
        if (world.Faults.IsOn && random.Next(3) == 0)
        {
            _cancelled.Add(race.MatchId);
            throw new InvalidOperationException("No race server is available.");
        }
        if (race.Seats.Any(seat => seat.PlayerId == world.Screen?.Id)) return new RaceHost(TestContent.Cars, environment: Connect(world.ServerClock)).Start(race, outcome => End(race, outcome, ended));
        _ = Run(race, ended, random);
        return new("127.0.0.1", 5001, race.Seats.Where(static seat => !seat.IsDriver).ToDictionary(static seat => seat.PlayerId, static seat => $"key of {seat.PlayerId}"));
    }

    /// <summary>Stops the race servers, which end with the back end. A player who stops an embedded back end before hearing of the race has left it.</summary>
    public void Close()
    {
        _network.StopServers();
        _races.Clear();
        _cancelled.Clear();
    }

    /// <summary>Whether the race was cancelled: nobody has won it, and nobody has left it.</summary>
    public bool IsCancelled(string? matchId) => matchId is not null && _cancelled.Contains(matchId);

    /// <summary>Whether the race takes place, or did so, since the back end was started.</summary>
    public bool HasRace(string? matchId) => matchId is not null && _races.Contains(matchId) && !IsCancelled(matchId);

    /// <summary>Called when the game of a player without screens has received the address of a race.</summary>
    /// <returns>False if the race has begun without the player, who had done nothing wrong.</returns>
    public bool Join(string matchId, string playerId)
    {
        _joined.Add((matchId, playerId));
        return !_missed.Contains((matchId, playerId));
    }

    /// <param name="openMatch">A duel that is not settled yet. Its result is returned again the next time.</param>
    public Result[] TakeResults(string playerId, string? openMatch)
    {
        Result[] results = [.. _results.Where(result => result.PlayerId == playerId)];
        _results.RemoveAll(result => result.PlayerId == playerId && result.MatchId != openMatch);
        return results;
    }

    private async Task Run(DuelRace race, Action<DuelOutcome> ended, Random random)
    {
        var life = world.ServerLifetime;
        var players = race.Seats.Where(static seat => !seat.IsDriver).Select(seat => (race.MatchId, seat.PlayerId)).ToArray();
        for (var wait = LongestWait; wait > 0 && !Array.TrueForAll(players, _joined.Contains); wait--)
        {
            if (Array.Exists(players, _joined.Contains)) wait = Math.Min(wait, RaceTiming.AutoLaunchOnlineRaceDelaySec);
            await Task.Delay(TimeSpan.FromSeconds(1), world.Clock, life);
        }
        var hasPlayers = Array.Exists(players, _joined.Contains);
        if (hasPlayers && world.Faults.HasNetworkRecovered) _missed.UnionWith(players.Except(_joined));
        await Task.Delay(TimeSpan.FromSeconds(random.Next(6) == 0 ? 30 + random.Next(210) : 30), world.Clock, life);
        if (random.Next(12) is not (var outcome and > 0)) return;
        var winner = hasPlayers && outcome > (world.Faults.IsOn ? 7 : 2) ? race.Seats[random.Next(2)].PlayerId : null;
        End(race, new(race.MatchId, winner is null ? null : new(race.MatchId, winner, [.. race.Seats.Select(Describe)])), ended);

        PlayerRaceResultDetails Describe(DuelSeat seat) => new(seat.PlayerId, seat.PlayerId == winner ? 14 : 15, 0, "GOOD", 0, ["GOOD"], seat.CarObjectId);
    }

    private void End(DuelRace race, DuelOutcome outcome, Action<DuelOutcome> ended)
    {
        var winner = outcome.Result?.Winner;
        world.Log($"   a duel ends: {(winner is null ? "nobody wins" : $"{world.Players.Find(player => player.Id == winner)?.Name ?? winner} wins")}");
        if (winner is null) _cancelled.Add(race.MatchId);
        else _results.AddRange(race.Seats.Select(seat => new Result(race.MatchId, seat.PlayerId, seat.CarAsset, seat.PlayerId == winner)));
        ended(outcome);
    }

    /// <param name="Car">The name of its asset.</param>
    public sealed record Result(string MatchId, string PlayerId, string Car, bool IsWon);
}
