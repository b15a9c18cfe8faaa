using System.Security.Cryptography;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.GameServer.Services;
using QVX.Net;
using QVX.Race;

namespace QVX.BackEnd;

/// <summary>Runs each duel on a race server of its own, on a free port of this machine.</summary>
/// <param name="cars">The physics of the cars, by asset name.</param>
/// <param name="address">The address at which players reach this machine. Unless it is loopback, the servers accept connections from outside.</param>
public sealed class RaceHost(IReadOnlyDictionary<string, FullCarDesc> cars, string address = "127.0.0.1", NetEnvironment? environment = null) : IRaceHost
{
    private const string Loopback = "127.0.0.1";

    /// <summary>How long to wait for the first player, and for the slower car once the other has finished.</summary>
    private static readonly TimeSpan WaitLimit = TimeSpan.FromSeconds(60);

    public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
    {
        if (race.Seats.FirstOrDefault(seat => !cars.ContainsKey(seat.CarAsset)) is { } unknown)
            throw new InvalidOperationException($"The car \"{unknown.CarAsset}\" has no physics description.");

        var server = new RaceServer(port: 0, NewKey(), new Cars(race, cars), loopbackOnly: address == Loopback, environment);
        var keys = race.Seats.Where(seat => !seat.IsDriver).ToDictionary(seat => seat.PlayerId, _ => NewKey());
        foreach (var (playerId, key) in keys) server.Server.BindKey(key, playerId);
        Watch(server, race, ended);
        server.Run();
        return new RaceAddress(address, server.Server.LocalPort, keys);
    }

    private static string NewKey() => RandomNumberGenerator.GetHexString(32);

    private static void Watch(RaceServer server, DuelRace race, Action<DuelOutcome> ended)
    {
        var waitTicks = (long)(WaitLimit.TotalSeconds / DragRaceLogic.FixedDeltaTimeSec);
        var firstFinish = long.MaxValue - waitTicks;
        var logic = server.Updater.DragRace;
        logic.OnCarFinished += (tick, _, _) => firstFinish = Math.Min(firstFinish, tick);
        server.Updater.OnFixedUpdate += tick =>
        {
            if (tick > firstFinish + waitTicks) logic.GiveUp(tick);
            if (tick > waitTicks && !server.IsStarted) logic.ForceFinished(); // no player has joined
        };
        logic.OnRaceEnd += _ =>
        {
            var result = Judge(logic, race);
            Task.Run(async () =>
            {
                try
                {
                    ended(new DuelOutcome(race.MatchId, result)); // first: the players wait for the result, and the server for the players to leave
                }
                finally
                {
                    await server.Stop();
                }
            });
        };
    }

    /// <summary>Returns the result; null when there is no winner, and so no loser.</summary>
    private static RaceResult? Judge(DragRaceLogic logic, DuelRace race) => logic.GetWinner() is >= 0 and var winner
        ? new RaceResult(race.MatchId, race.Seats[winner].PlayerId,
            [.. race.Seats.Zip(logic.Cars, (seat, car) => logic.GetRaceStats(car).ToPlayerRaceResultDetails(seat.PlayerId, logic.GetFinishedTime(car), seat.CarObjectId))])
        : null;

    private sealed class Cars(DuelRace race, IReadOnlyDictionary<string, FullCarDesc> cars) : IServerInitializer
    {
        public Task InitializeRace(RaceServerUpdater serverRace)
        {
            serverRace.DragRace.SetupRace(race.Distance, race.IsWet, race.HasBurnout);
            foreach (var seat in race.Seats)
                serverRace.AddCar(seat.PlayerId, seat.CarAsset, RaceCarFactory.CreateCar(cars[seat.CarAsset], race.IsWet, seat.Upgrades), seat.CarObjectId, seat.IsDriver, seat.RandState);
            return Task.CompletedTask;
        }
    }
}
