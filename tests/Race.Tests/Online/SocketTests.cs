using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.GameServer.Services;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Online;

/// <summary>Uses real sockets on loopback, with the loss and latency of a real network.</summary>
public class SocketTests
{
    private readonly FastTime _time = new();
    private readonly NetEnvironment _environment;

    public SocketTests() => _environment = new() { Clock = _time };

    [Fact]
    public async Task TwoPlayersRaceOverSockets()
    {
        var server = new RaceServer(port: 0, "key", new Initializer("ann", "ben"), loopbackOnly: true, _environment);
        server.Run();
        // Stops as soon as the race has ended, like a host for a single race: the players must still be told the result.
        Task? stopping = null;
        server.Updater.DragRace.OnRaceEnd += _ => stopping = server.Stop();

        var clients = new[] { "ann", "ben" }.Select((id, i) =>
        {
            var client = new RaceClient(new RemoteRaceServerProvider("key", "127.0.0.1", server.Server.LocalPort), id, _environment);
            client.Client.SimulateLatency(5, 15, 10, seed: i);
            client.SendReady();
            client.Run(new Builder());
            return client.Drive();
        }).ToArray();

        await Waiting.Until(() =>
        {
            if (server.Updater.RaceIsLaunched) _time.Hurry();
            foreach (var client in clients) client.Poll();
            return clients.All(client => client.RaceIsFinished);
        });

        var served = server.Updater.DragRace.Cars.Select(server.Updater.DragRace.GetFinishedTime).ToList();
        Assert.All(served, time => Assert.InRange(time, 4, 8));
        Assert.All(clients, client => Assert.Equal(served, client.Updater.DragRace.Cars.Select(client.GetFinishedTimeByServer)));
        foreach (var client in clients) await client.Stop();
        await stopping!;
        Assert.False(server.Server.IsRunning);
    }

    [Fact]
    public async Task ARaceEndsIfItsCarsCannotBeCreated()
    {
        var server = new RaceServer(port: 0, "key", new Initializer("ann", "ben", "one too many"), loopbackOnly: true, _environment);
        server.Run();
        var client = new RaceClient(new RemoteRaceServerProvider("key", "127.0.0.1", server.Server.LocalPort), "ann", _environment);
        client.Run(new Builder());

        await Waiting.Until(() =>
        {
            client.Poll();
            return client.RaceIsFinished;
        });

        await client.Stop();
        await server.Stop();
    }

    /// <summary>A host may save the result first, and then stop without another message.</summary>
    [Fact]
    public async Task ARaceEndsOnceAllTimesAreKnown()
    {
        var server = new NetServer("key");
        server.OnConnected += peer =>
        {
            var car = new RaceParametersPacket.RaceCar("sample", "", HasNitro: false, Ai: false, 0);
            server.SendPacket(peer, new RaceParametersPacket(100, false, false, [car, car], 0), DeliveryMethod.ReliableOrdered);
            server.SendPacket(peer, new FinishPacket(1, 900, 7.5f), DeliveryMethod.ReliableOrdered);
        };
        server.StartServer(0, loopbackOnly: true);
        var client = new RaceClient(new RemoteRaceServerProvider("key", "127.0.0.1", server.LocalPort), "ann");
        client.Run(new Builder());

        await Poll(() => client.GetFinishedTimeByServer(client.Updater.DragRace.GetCar(1)) > 0);
        Assert.False(client.RaceIsFinished);
        server.SendPacketAll(new FinishPacket(0, 950, 8.5f), DeliveryMethod.ReliableOrdered);
        await Poll(() => client.RaceIsFinished);

        await client.Stop();
        server.Stop();

        Task Poll(Func<bool> condition) => Waiting.Until(() =>
        {
            server.PollEvents();
            client.Poll();
            return condition();
        });
    }

    [Fact]
    public async Task AServerSurvivesInvalidMessagesAndRefusesWrongKeys()
    {
        var server = new NetServer("Key");
        var heard = new List<long>();
        server.Subscribe<ServerTick>((packet, _) => heard.Add(packet.Tick));
        server.Subscribe<StartRpmSynchronizer>((packet, _) => heard.Add(packet.Count));
        server.Subscribe<ReadyPacket>((_, _) => throw new InvalidOperationException("a handler that fails"));
        server.StartServer(0, loopbackOnly: true);

        var (stranger, client) = (new NetClient(), new NetClient());
        DisconnectReason? reason = null;
        stranger.OnDisconnected += (_, why, _) => reason = why;
        stranger.Connect("127.0.0.1", "key", server.LocalPort);
        client.Connect("127.0.0.1", "Key", server.LocalPort);
        await Poll(() => reason is not null && client.Peer is { IsConnected: true });
        Assert.Equal(DisconnectReason.ConnectionRejected, reason);
        Assert.False(stranger.IsRunning);

        client.Peer!.Send([1, 2, 3], 0, DeliveryMethod.ReliableOrdered);
        client.SendPacket(new ReadyPacket(), DeliveryMethod.ReliableOrdered);
        client.SendPacket(new ServerTick(7), DeliveryMethod.ReliableOrdered);
        await Poll(() => heard.Count > 0);
        // The largest message of all.
        var samples = new StartRpmSynchronizer(250);
        samples.SetAccel(249, 1);
        client.SendPacket(samples, DeliveryMethod.ReliableSequenced);
        await Poll(() => heard.Count > 1);
        Assert.Equal([7, 128], heard);

        for (int i = 0; i < 10; i++) client.Peer!.Send([1, 2, 3], 0, DeliveryMethod.ReliableOrdered);
        await Poll(() => !client.IsRunning);
        Assert.Null(client.Peer);
        server.Stop();

        Task Poll(Func<bool> condition) => Waiting.Until(() =>
        {
            server.PollEvents();
            stranger.PollEvents();
            client.PollEvents();
            return condition();
        });
    }

    private sealed class Initializer(params string[] players) : IServerInitializer
    {
        public Task InitializeRace(RaceServerUpdater serverRace)
        {
            serverRace.DragRace.SetupRace(100.584f, isWetAsphalt: false, isBurnout: false);
            foreach (string id in players) serverRace.AddCar(id, "sample", TestCars.Build(), null, enableAI: false, upgradeRandState: 0);
            return Task.CompletedTask;
        }
    }

    private sealed class Builder : IRaceCarBuilder
    {
        public Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt) => Task.FromResult(TestCars.Build());
    }
}
