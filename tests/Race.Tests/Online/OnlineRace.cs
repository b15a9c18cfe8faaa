using Plugins.Vyro.Common.Models;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Online;

/// <summary>A race server and its clients on a single thread, stepped by the test.</summary>
public sealed class OnlineRace
{
    public const string Key = "shared key";
    private const int Port = 5004;
    private const float EighthMile = 201.168f;

    private readonly VirtualNetwork _network;
    private readonly List<RaceClient> _clients = [];
    private readonly List<SteppedLoop> _loops = [];

    public OnlineRace(bool isBurnout = false, int minLatency = 0, int maxLatency = 0, int lostPercent = 0, int seed = 1)
    {
        _network = new VirtualNetwork(Time, minLatency, maxLatency, lostPercent, seed);
        Server = new RaceServer(Port, Key, environment: Environment(clockError: 0));
        Server.Updater.DragRace.SetupRace(EighthMile, isWetAsphalt: false, isBurnout);
        Server.Run(NewLoop());
    }

    public ManualTime Time { get; } = new();

    public RaceServer Server { get; }

    public DragRaceLogic Race => Server.Updater.DragRace;

    public float[] FinishedTimes => [.. Race.Cars.Select(Race.GetFinishedTime)];

    public OnlineRace AddCar(string playerId, bool isBot = false)
    {
        Server.Updater.AddCar(playerId, "sample", TestCars.Build(), null, isBot, 0);
        return this;
    }

    /// <param name="clockError">Seconds by which the device's clock is ahead.</param>
    /// <param name="loading">Completes when the client can build its cars; null for at once.</param>
    public RaceClient Join(string playerId, string key = Key, double clockError = 0, bool isReady = true, Task? loading = null)
    {
        var client = new RaceClient(new RemoteRaceServerProvider(key, "server", Port), playerId, Environment(clockError));
        if (isReady) client.SendReady();
        client.Run(new Builder(loading ?? Task.CompletedTask), NewLoop());
        _clients.Add(client);
        return client;
    }

    /// <summary>Runs steps of 5 ms until the condition holds. The default limit is longer than any race.</summary>
    public void RunUntil(Func<bool> condition, double seconds = 170)
    {
        for (int i = 0; i < seconds * 200; i++)
        {
            if (condition()) return;
            Time.Advance(5);
            foreach (var client in _clients)
            {
                client.Poll();
                client.Loop.TimeScale = client.Updater.DragRace.TimeScale;
            }
            foreach (var loop in _loops) loop.Pass();
        }
        Assert.Fail($"Timed out after {seconds} seconds of the race");
    }

    /// <summary>Lets the clients run while the server's process is suspended.</summary>
    public void SuspendServer(double seconds)
    {
        var server = _loops[0];
        _loops.Remove(server);
        long end = Time.GetTimestamp() + TimeSpan.FromSeconds(seconds).Ticks;
        RunUntil(() => Time.GetTimestamp() >= end);
        _loops.Insert(0, server);
    }

    private SteppedLoop NewLoop()
    {
        _loops.Add(new SteppedLoop(Time));
        return _loops[^1];
    }

    private NetEnvironment Environment(double clockError) => new()
    {
        Clock = Time,
        GetTime = () => Time.GetUtcNow().UtcDateTime.AddSeconds(clockError),
        CreateHost = _network.CreateHost,
    };

    private sealed class Builder(Task loading) : IRaceCarBuilder
    {
        public async Task<CommonCar> BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt)
        {
            await loading;
            return TestCars.Build();
        }
    }
}

public static class Driving
{
    /// <summary>Holds the engine speed, shifts and uses the nitro according to what the player's own screen shows.</summary>
    public static RaceClient Drive(this RaceClient client, float shiftRpm = 7000)
    {
        var race = client.Updater.DragRace;
        long lastShift = 0;
        bool hasNitro = true;
        race.OnFixedUpdate += tick =>
        {
            var car = client.Updater.PlayerCar!;
            if (race.IsSyncRmpStarted(tick)) car.Accelerate = car.Rpm < 4300 ? 1 : 0.3f;
            if (!race.IsAutoStarted(tick - 40) || tick - lastShift < 20) return;
            if (car.Rpm > shiftRpm)
            {
                lastShift = tick;
                client.ApplyGearUp();
            }
            else if (car.PhysCar.gear == 2 && hasNitro)
            {
                hasNitro = false;
                client.ApplyNitro();
            }
        };
        return client;
    }
}
