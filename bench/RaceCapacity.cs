/*
 * Runs many race servers in this process and measures for five seconds how much processor time
 * they take and how far their ticks lag. Measure starts this same program again with the argument
 * "players" and the servers' ports, which leads to Play. There, two clients per port join over the
 * loopback address and answer the servers' packets until Measure kills that process.
 */
using System.Diagnostics;
using LiteNetLib;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;

namespace Bench;

/// <summary>
/// How many online races one process can run at once in real time, and what each costs. The players are clients without a car, in a
/// process of their own.
/// </summary>
public static class RaceCapacity
{
    private const string Key = "bench";

    /// <summary>Runs a few races first, as those include JIT compilation.</summary>
    public static void WarmUp()
    {
        for (int i = 0; i < 3; i++) new HeadlessRace(402.336f, isBurnout: false, BenchCars.Build(), BenchCars.Build()).Run();
    }

    /// <summary>
    /// Needs at least one race, as the maximum over an empty list throws.
    /// </summary>
    public static void Measure(int races)
    {
        var servers = Enumerable.Range(0, races).Select(_ => StartRace()).ToList();
        // The servers must exist first, because their ports are known only then. A separate
        // process keeps the clients' work out of the processor time measured here.
        using var players = Process.Start(Environment.ProcessPath!, ["players", .. servers.Select(server => server.Server.LocalPort.ToString())]);

        while (!servers.TrueForAll(server => server.Updater.StartingCarsWereSync)) Thread.Sleep(100);
        // Measuring begins once the starting cars of every race are in sync, so connecting is not
        // counted.
        var process = Process.GetCurrentProcess();
        var (watch, processor) = (Stopwatch.StartNew(), process.TotalProcessorTime);
        double latest = 0;
        // Keeps the largest gap between elapsed and simulated time over all servers and samples.
        for (; watch.Elapsed < TimeSpan.FromSeconds(5); Thread.Sleep(1))
            latest = Math.Max(latest, servers.Max(server => server.Loop.TimeSinceStartSec - server.Loop.FixedTimeSinceStartSec));
        // Discards what the Process object has cached, so that the second reading is current.
        process.Refresh();
        // 1.5 s of processor time within 5 s are 0.30 cores; with 10 races, that is 30 ms per race
        // and second.
        double cores = (process.TotalProcessorTime - processor) / watch.Elapsed;
        Console.WriteLine($"{races,4} races: {cores:0.00} cores, {1000 * cores / races:0.0} ms of processor time per race and second, latest tick {1000 * latest - 20:0} ms late");

        players.Kill();
        Task.WaitAll(servers.Select(server => server.Stop()));
    }

    public static void Play(IEnumerable<int> ports)
    {
        var players = ports.SelectMany(port => new[] { Join(port, "0"), Join(port, "1") }).ToList();
        // Never returns; one thread polls all clients in turn.
        for (; ; Thread.Sleep(5)) players.ForEach(player => player.PollEvents());
    }

    private static RaceServer StartRace()
    {
        var server = new RaceServer(port: 0, Key, loopbackOnly: true);
        server.Updater.DragRace.SetupRace(1609.344f, isWetAsphalt: false, isBurnout: false);
        // The ids "0" and "1" must match those that Play passes to Join.
        for (int i = 0; i < 2; i++) server.Updater.AddCar(i.ToString(), "car", BenchCars.Build(), null, enableAI: false, 0);
        server.Run();
        return server;
    }

    private static NetClient Join(int port, string id)
    {
        var client = new NetClient(new NetEnvironment { CreateHost = () => new LiteNetHost(isClientPolled: true) });
        // The start is a chain of replies: ready server, authentication; race parameters, ready;
        // launch, a pedal packet that carries the launch's start tick.
        client.Subscribe<ServerReadyPacket>((_, _) => client.SendPacket(new AuthPacket(id, false), DeliveryMethod.ReliableSequenced));
        client.Subscribe<RaceParametersPacket>((_, _) => client.SendPacket(new ReadyPacket(), DeliveryMethod.ReliableSequenced));
        client.Subscribe<AuthPacket>((_, _) => { });
        client.Subscribe<LaunchPacket>((launch, _) =>
        {
            var pedal = new StartRpmSynchronizer(RaceTiming.StartTicks) { Tick = launch.StartTick };
            client.SendPacket(pedal, DeliveryMethod.ReliableSequenced);
        });
        client.Subscribe<StartRpmReceived>((_, _) => { });
        client.Subscribe<CarAccelPacket>((_, _) => { });
        client.Subscribe<CarControlPacket>((_, _) => { });
        client.Subscribe<ServerStateForFirstCar>((_, _) => { });
        client.Subscribe<ServerStateForSecondCar>((_, _) => { });
        client.Subscribe<ServerTick>((tick, _) =>
        {
            // Asks for a higher gear 25 ticks ahead: tick 200 sends one for tick 225. Tick 0 is
            // left out, although it divides by 100 too.
            if (tick.Tick > 0 && tick.Tick % 100 == 0) client.SendPacket(new CarControlPacket(tick.Tick + 25, 0, CarControl.GearUp), DeliveryMethod.ReliableOrdered);
        });
        client.Connect("127.0.0.1", Key, port);
        return client;
    }
}
