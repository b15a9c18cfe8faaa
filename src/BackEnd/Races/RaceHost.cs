using System.Security.Cryptography;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Data;
using QVX.GameServer.Services;
using QVX.Net;
using QVX.Race;

namespace QVX.BackEnd;

/// <summary>Runs each duel on a race server of its own, on a free port of this machine.</summary>
/// <param name="cars">By their assets.</param>
/// <param name="address">Where players reach this machine; other than loopback, anybody can try.</param>
public sealed class RaceHost(IReadOnlyDictionary<string, FullCarDesc> cars, string address = "127.0.0.1", NetEnvironment? environment = null) : IRaceHost
{
    private const string Loopback = "127.0.0.1";

    /// <summary>For the first player, and for whoever is behind when the other has finished.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    public RaceAddress Start(DuelRace race, Action<DuelOutcome> ended)
    {
        if (race.Seats.FirstOrDefault(seat => !cars.ContainsKey(seat.CarAsset)) is { } unknown)
            throw new InvalidOperationException($"Nothing is known of how a {unknown.CarAsset} drives.");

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
        var patience = (long)(Patience.TotalSeconds / DragRaceLogic.FixedDeltaTimeSec);
        var firstFinish = long.MaxValue - patience;
        var logic = server.Updater.DragRace;
        logic.OnCarFinished += (tick, _, _) => firstFinish = Math.Min(firstFinish, tick);
        server.Updater.OnFixedUpdate += tick =>
        {
            if (tick > firstFinish + patience) logic.GiveUp(tick);
            if (tick > patience && !server.IsStarted) logic.ForceFinished(); // nobody came
        };
        logic.OnRaceEnd += _ =>
        {
            var result = Judge(logic, race);
            Task.Run(async () =>
            {
                try
                {
                    ended(new DuelOutcome(race.MatchId, result)); // the players wait for it; the server waits for them to leave
                }
                finally
                {
                    await server.Stop();
                }
            });
        };
    }

    /// <summary>Null when nobody has won: then nobody has lost either.</summary>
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
