using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>What stands around the players: a back end, its disk, one clock for all, and a diary.</summary>
internal sealed class Town : IDisposable
{
    /// <summary>Of all games.</summary>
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

    /// <summary>Each step has its own, so that a step can be left out and the others stay what they were.</summary>
    public Random Luck { get; set; }

    /// <summary>Whatever the players' games log stands in the diary, too.</summary>
    public bool TellsLogs { get; init; }

    public Clock Clock { get; }
    public Disk Disk { get; } = new();
    public Harm Harm { get; }
    public Strip Strip { get; }
    public Publisher Publisher { get; } = new();
    public Traffic Calls { get; } = new();
    public int CallsOnTheirWay { get; set; }
    public List<Player> Players { get; } = [];

    /// <summary>One of them has the whole game before him, in some evenings.</summary>
    public ScreenPlayer? Screen { get; }

    public BackEndCore Core { get; private set; } = null!;

    /// <summary>The back end is no server: one player has it in his game, and it ends with that.</summary>
    public bool IsInsideTheGame { get; }

    /// <summary>Of the server that runs now.</summary>
    public Lifetime Life { get; private set; } = null!;

    /// <summary>Ends with the server that runs now.</summary>
    public CancellationToken CoreLife => _serverLifetime.Token;

    /// <summary>Since the evening began.</summary>
    public TimeSpan Time => TimeSpan.FromTicks(Clock.GetTimestamp());

    /// <summary>Writes into the diary.</summary>
    public void Note(string what) => Console.WriteLine($"{Clock.Now:dd HH:mm:ss}  {what}");

    /// <param name="frame">Longer ones for a time in which nobody does anything.</param>
    public void Run(double seconds, double frame = FrameSeconds)
    {
        for (var passed = 0.0; passed < seconds; passed += frame) Step(frame);
    }

    /// <returns>False when it did not end in that time.</returns>
    public bool RunUntil(Func<bool> condition, double seconds)
    {
        for (var passed = 0.0; !condition(); passed += FrameSeconds)
        {
            if (passed > seconds) return false;
            Step(FrameSeconds);
        }
        return true;
    }

    /// <param name="meanwhile">What happens before it begins anew.</param>
    public void RestartServer(Action? meanwhile = null)
    {
        var isCrash = Disk.IsDead || Luck.Next(3) == 0;
        Note($"the {(IsInsideTheGame ? "game" : "server")} {(isCrash ? "is killed" : "ends")}, and begins anew");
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
