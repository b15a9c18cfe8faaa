using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>What surrounds the players: a back end with its disk, a clock for all, the faults, and the log.</summary>
internal sealed class Town : IDisposable
{
    /// <summary>Simulated time between two frames, for all games.</summary>
    private const double FrameSeconds = .1;

    private static readonly string[] PlayerNames = ["Ann", "Ben", "Cat", "Dan", "Eve"];

    private readonly int _seed;
    private CancellationTokenSource _serverLifetime = new();

    public Town(int seed)
    {
        (_seed, Luck) = (seed, new(seed));
        Clock = new(new DateTime(2026, 1, 7, 18, 0, 0, DateTimeKind.Utc) + TimeSpan.FromMinutes(Luck.Next(60 * 24 * 40)));
        (Harm, Strip) = (new(this), new(this));
        IsInsideTheGame = Luck.Next(6) == 0;
        StartServer();
        var playerCount = IsInsideTheGame ? 0 : 3 + Luck.Next(3);
        foreach (var name in PlayerNames[..playerCount]) Players.Add(new(this, name, hasPhone: Luck.Next(4) == 0));
        if (Luck.Next(3) == 0)
        {
            Players.Add(Screen = new(this));
            Pool.ServeWhoWaits();
        }
        else if (IsInsideTheGame) Players.Add(new(this, PlayerNames[0], hasPhone: false));
    }

    /// <summary>Replaced for each step, so that a step can be left out without changing the others.</summary>
    public Random Luck { get; set; }

    /// <summary>Whether the log also contains what the players' games log.</summary>
    public bool TellsLogs { get; init; }

    public Clock Clock { get; }
    public Disk Disk { get; } = new();
    public Harm Harm { get; }
    public Strip Strip { get; }
    public Publisher Publisher { get; } = new();
    public Traffic Calls { get; } = new();
    public int CallsOnTheirWay { get; set; }
    public List<Player> Players { get; } = [];

    /// <summary>The player who uses the game's real screens; null in most runs.</summary>
    public ScreenPlayer? Screen { get; }

    public BackEndCore Core { get; private set; } = null!;

    /// <summary>Whether the back end runs inside the only player's game instead of on a server. It then starts and ends with the game.</summary>
    public bool IsInsideTheGame { get; }

    /// <summary>The clock of the running server process.</summary>
    public Lifetime Life { get; private set; } = null!;

    /// <summary>Cancelled when the running server stops.</summary>
    public CancellationToken CoreLife => _serverLifetime.Token;

    /// <summary>Time since the run began.</summary>
    public TimeSpan Time => TimeSpan.FromTicks(Clock.GetTimestamp());

    /// <summary>Writes a line to the log.</summary>
    public void Note(string what) => Console.WriteLine($"{Clock.Now:dd HH:mm:ss}  {what}");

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

    /// <param name="meanwhile">Called while the server is stopped.</param>
    public void RestartServer(Action? meanwhile = null)
    {
        var isCrash = Disk.IsDead || Luck.Next(3) == 0;
        Note($"the {(IsInsideTheGame ? "game" : "server")} {(isCrash ? "crashes" : "stops")}, and restarts");
        Harm.Note();
        if (IsInsideTheGame) Players[0].Device.Stop();
        if (!isCrash) Core.Dispose();
        Life.End();
        _serverLifetime.Cancel();
        Strip.Close();
        Pool.Run();
        meanwhile?.Invoke();
        StartServer();
        if (IsInsideTheGame) Players[0].Begin();
    }

    public void Dispose()
    {
        foreach (var player in Players) player.Dispose();
        Core.Dispose();
    }

    private void Step(double frame)
    {
        Clock.Advance(TimeSpan.FromSeconds(frame));
        Pool.Run();
        foreach (var player in Players) player.Step(frame);
        if (Disk.IsDead) RestartServer();
    }

    private void StartServer()
    {
        Disk.Life = null;
        _serverLifetime = new();
        Life = new(Clock);
        Core = new(new()
        {
            Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars,
            Files = Disk, Time = Life, Random = new(_seed), AllowsAdminCommands = true, EndsWithTheGame = IsInsideTheGame,
            RaceHost = Strip, ChecksRaces = !IsInsideTheGame && _seed % 4 == 0,
            Publisher = IsInsideTheGame ? null : Publisher, Identities = Publisher,
        });
    }
}
