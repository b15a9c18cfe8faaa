using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Remote.Local;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>What surrounds the players: a back end with its disk, a clock for all, the faults, and the log.</summary>
internal sealed class SimulatedWorld : IDisposable
{
    /// <summary>Simulated time between two frames, for all games.</summary>
    private const double FrameSeconds = .1;

    private static readonly string[] PlayerNames = ["Ann", "Ben", "Cat", "Dan", "Eve"];

    private readonly int _seed;
    private CancellationTokenSource _serverLifetime = new();

    public SimulatedWorld(int seed)
    {
        (_seed, Random) = (seed, new(seed));
        Clock = new(new DateTime(2026, 1, 7, 18, 0, 0, DateTimeKind.Utc) + TimeSpan.FromMinutes(Random.Next(60 * 24 * 40)));
        (Faults, DuelHost) = (new(this), new(this));
        IsBackEndEmbedded = Random.Next(6) == 0;
        StartServer();
        var playerCount = IsBackEndEmbedded ? 0 : 3 + Random.Next(3);
        foreach (var name in PlayerNames[..playerCount]) Players.Add(new(this, name, hasPhone: Random.Next(4) == 0));
        if (Random.Next(3) == 0)
        {
            Players.Add(Screen = new(this));
            DeterministicThreadPool.RunQueuedWorkWhenBlocked();
        }
        else if (IsBackEndEmbedded) Players.Add(new(this, PlayerNames[0], hasPhone: false));
    }

    /// <summary>Replaced for each step, so that a step can be left out without changing the others.</summary>
    public Random Random { get; set; }

    /// <summary>Whether the log also contains what the players' games log.</summary>
    public bool IncludesGameLogs { get; init; }

    public Clock Clock { get; }
    public Disk Disk { get; } = new();
    public FaultInjector Faults { get; }
    public DuelHost DuelHost { get; }
    public Publisher Publisher { get; } = new();
    public Coverage Calls { get; } = new();
    public OfferedStakes OfferedStakes { get; } = new();
    public int CallsInProgress { get; set; }
    public List<Player> Players { get; } = [];

    /// <summary>The player who uses the game's real screens; null in most runs.</summary>
    public ScreenPlayer? Screen { get; }

    public BackEndCore Core { get; private set; } = null!;

    /// <summary>Whether the back end runs inside the only player's game instead of on a server. It then starts and ends with the game.</summary>
    public bool IsBackEndEmbedded { get; }

    /// <summary>Whether the back end is a server that the games reach through a <see cref="LocalLink"/>. If not, it behaves as in a cloud, whose events may be lost, late or duplicated.</summary>
    public bool HasLocalServer => !IsBackEndEmbedded && _seed % 3 > 0;

    /// <summary>The clock of the running server process.</summary>
    public ProcessClock ServerClock { get; private set; } = null!;

    /// <summary>Cancelled when the running server stops.</summary>
    public CancellationToken ServerLifetime => _serverLifetime.Token;

    /// <summary>Time since the run began.</summary>
    public TimeSpan Time => TimeSpan.FromTicks(Clock.GetTimestamp());

    /// <summary>Returns the player's data as stored now.</summary>
    public DataWrapper ReadStored(Player player) => new LocalStateFileStorage(Disk, Clock).Load(player.Id, static stored => stored)!;

    /// <summary>Writes a line to the log.</summary>
    public void Log(string what) => Console.WriteLine($"{Clock.Now:dd HH:mm:ss}  {what}");

    /// <param name="frame">Simulated seconds for each frame; longer ones save time while nobody does anything.</param>
    public void Run(double seconds, double frame = FrameSeconds)
    {
        for (var passed = 0.0; passed < seconds; passed += frame) Step(frame);
    }

    /// <returns>False when the condition did not become true in that time.</returns>
    public bool RunUntil(Func<bool> condition, double seconds)
    {
        for (var passed = 0.0; !condition(); passed += FrameSeconds)
        {
            if (passed > seconds) return false;
            Step(FrameSeconds);
        }
        return true;
    }

    /// <summary>Waits for the effect of an event. One that is lost is sent again after 30 s, and may be lost several times.</summary>
    /// <inheritdoc cref="RunUntil"/>
    public bool WaitForEvent(Func<bool> condition) => RunUntil(condition, 100);

    /// <summary>Sets the clock of the back end's machine while it runs. The back end must not go back in time. The next start finds the clock correct again.</summary>
    public void SetServerClock(TimeSpan offset)
    {
        ServerClock.Offset = offset;
        if (IsBackEndEmbedded) Players[0].Device.SetClock(offset);
    }

    /// <param name="meanwhile">Called while the server is stopped.</param>
    public void RestartServer(Action? meanwhile = null)
    {
        var isCrash = Disk.HasCrashed || Random.Next(3) == 0;
        Log($"the {(IsBackEndEmbedded ? "game" : "server")} {(isCrash ? "crashes" : "stops")}, and restarts");
        Faults.RecordFault();
        SetServerClock(default);
        if (IsBackEndEmbedded) Players[0].Device.Stop();
        if (!isCrash) Core.Dispose();
        ServerClock.End();
        _serverLifetime.Cancel();
        DuelHost.Close();
        DeterministicThreadPool.Run();
        meanwhile?.Invoke();
        StartServer();
        if (IsBackEndEmbedded) Players[0].StartGame();
    }

    public void Dispose()
    {
        foreach (var player in Players) player.Dispose();
        Core.Dispose();
    }

    private void Step(double frame)
    {
        Clock.Advance(TimeSpan.FromSeconds(frame));
        DeterministicThreadPool.Run();
        foreach (var player in Players) player.Step(frame);
        if (Disk.HasCrashed) RestartServer();
    }

    private void StartServer()
    {
        Disk.OperationsUntilCrash = null;
        _serverLifetime = new();
        ServerClock = new(Clock);
        Core = new(new()
        {
            Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars,
            Files = Disk, Time = ServerClock, Random = new(_seed), AllowsAdminCommands = true, RunsInsideGame = IsBackEndEmbedded,
            RaceHost = DuelHost, ChecksRaces = !IsBackEndEmbedded && _seed % 4 == 0,
            Publisher = IsBackEndEmbedded ? null : Publisher, Identities = Publisher,
        });
    }
}
