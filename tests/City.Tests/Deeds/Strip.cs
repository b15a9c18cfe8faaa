using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Net;
using QVX.Tests.Online;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>
/// Where duels are raced. For players without screens it has no cars, but all ends that a race can have: won, late, called off, or none
/// at all. Whoever has screens drives, on a race server.
/// </summary>
internal sealed class Strip(Town town) : IRaceHost
{
    /// <summary>For each player, until the ledger has seen it.</summary>
    private readonly List<Result> _results = [];

    private readonly HashSet<string> _calledOff = [];

    private readonly VirtualNetwork _roads = new(town.Clock, minLatency: 10, maxLatency: 40);

    /// <summary>By which a machine reaches race servers.</summary>
    public NetEnvironment Connect(TimeProvider time) => new() { Clock = time, CreateHost = _roads.CreateHost };

    public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
    {
        var luck = new Random(town.Luck.Next());
        if (town.Harm.IsOn && luck.Next(3) == 0)
        {
            _calledOff.Add(race.MatchId);
            throw new InvalidOperationException("There is no server to be had.");
        }
        if (race.Seats.Any(seat => seat.PlayerId == town.Screen?.Id)) return new RaceHost(TestContent.Cars, environment: Connect(town.Life)).Start(race, outcome => End(race, outcome, ended));
        _ = Run(race, ended, luck);
        return new("127.0.0.1", 5001, race.Seats.Where(static seat => !seat.IsDriver).ToDictionary(static seat => seat.PlayerId, static seat => $"key of {seat.PlayerId}"));
    }

    /// <summary>Race servers end with the back end. Whoever ends that before he has heard of his race has left it.</summary>
    public void Close()
    {
        _roads.StopServers();
        _calledOff.Clear();
    }

    /// <summary>Nobody has won it, and nobody has left it.</summary>
    public bool IsCalledOff(string? matchId) => matchId is not null && _calledOff.Contains(matchId);

    /// <param name="openMatch">The duel that is not settled yet: its result comes again.</param>
    public Result[] TakeResults(string playerId, string? openMatch)
    {
        Result[] results = [.. _results.Where(result => result.PlayerId == playerId)];
        _results.RemoveAll(result => result.PlayerId == playerId && result.MatchId != openMatch);
        return results;
    }

    private async Task Run(DuelRace race, Action<DuelOutcome> ended, Random luck)
    {
        var life = town.CoreLife;
        await Task.Delay(TimeSpan.FromSeconds(luck.Next(6) == 0 ? 45 + luck.Next(210) : 45), town.Clock, life); // nobody has lost before the news of his race had time to come twice
        if (luck.Next(12) is not (var end and > 0)) return;
        var winner = end > (town.Harm.IsOn ? 7 : 2) ? race.Seats[luck.Next(2)].PlayerId : null;
        End(race, new(race.MatchId, winner is null ? null : new(race.MatchId, winner, [.. race.Seats.Select(Describe)])), ended);

        PlayerRaceResultDetails Describe(DuelSeat seat) => new(seat.PlayerId, seat.PlayerId == winner ? 14 : 15, 0, "GOOD", 0, ["GOOD"], seat.CarObjectId);
    }

    private void End(DuelRace race, DuelOutcome outcome, Action<DuelOutcome> ended)
    {
        var winner = outcome.Result?.Winner;
        town.Note($"   a duel ends: {(winner is null ? "nobody came" : $"{town.Players.Find(player => player.Id == winner)?.Name ?? winner} wins")}");
        if (winner is null) _calledOff.Add(race.MatchId);
        else _results.AddRange(race.Seats.Select(seat => new Result(race.MatchId, seat.PlayerId, seat.CarAsset, seat.PlayerId == winner)));
        ended(outcome);
    }

    /// <param name="Car">Its asset.</param>
    public sealed record Result(string MatchId, string PlayerId, string Car, bool IsWon);
}
