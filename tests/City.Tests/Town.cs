using QVX.BackEnd;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>What stands around the players: a back end, its disk, one clock for all, and a diary.</summary>
internal sealed class Town : IDisposable
{
    /// <summary>Of all games.</summary>
    private const double Frame = .1;

    private static readonly string[] Names = ["Ann", "Ben", "Cat", "Dan", "Eve"];

    private readonly int _seed;
    private CancellationTokenSource _coreLife = new();
    private Lifetime _life = null!;

    public Town(int seed)
    {
        (_seed, Luck) = (seed, new(seed));
        Clock = new(new DateTime(2026, 1, 7, 18, 0, 0, DateTimeKind.Utc) + TimeSpan.FromMinutes(Luck.Next(60 * 24 * 40)));
        (Harm, Strip) = (new(this), new(this));
        StartServer();
        for (var i = 0; i < 3 + Luck.Next(3); i++) Players.Add(new(this, Names[i]));
    }

    /// <summary>Each step has its own, so that a step can be left out and the others stay what they were.</summary>
    public Random Luck { get; set; }

    /// <summary>Whatever the players' games log stands in the diary, too.</summary>
    public bool TellsLogs { get; init; }

    public Clock Clock { get; }
    public Disk Disk { get; } = new();
    public Harm Harm { get; }
    public Strip Strip { get; }
    public Traffic Calls { get; } = new();
    public List<Player> Players { get; } = [];
    public List<string> Diary { get; } = [];
    public BackEndCore Core { get; private set; } = null!;

    /// <summary>Ends with the server that runs now.</summary>
    public CancellationToken CoreLife => _coreLife.Token;

    /// <summary>Since the evening began.</summary>
    public TimeSpan Time => TimeSpan.FromTicks(Clock.GetTimestamp());

    public void Note(string what) => Diary.Add($"{Clock.Now:dd HH:mm:ss}  {what}");

    /// <param name="frame">Longer ones for a time in which nobody does anything.</param>
    public void Run(double seconds, double frame = Frame)
    {
        for (var passed = 0.0; passed < seconds; passed += frame) Step(frame);
    }

    /// <returns>False when it did not end in that time.</returns>
    public bool RunUntil(Func<bool> condition, double seconds)
    {
        for (var passed = 0.0; !condition(); passed += Frame)
        {
            if (passed > seconds) return false;
            Step(Frame);
            if (Disk.IsDead) RestartServer();
        }
        return true;
    }

    public void PassTime(Random luck)
    {
        var now = Clock.Now;
        var ahead = luck.Next(6) switch
        {
            0 => TimeSpan.FromSeconds(luck.Next(120)),
            1 => TimeSpan.FromMinutes(luck.Next(300)),
            2 => now.Date.AddDays(1) - now + TimeSpan.FromSeconds(luck.Next(4) - 1), // around midnight
            3 => TimeSpan.FromDays(1 + luck.Next(3)),
            4 => TimeSpan.FromDays(28), // the season ends
            _ => -TimeSpan.FromHours(luck.Next(100)),
        };
        Clock.Put(ahead);
        Note($"the clock was put {(ahead < TimeSpan.Zero ? "back" : "on")} by {ahead.Duration()}");
        if (ahead < TimeSpan.Zero) RestartServer(); // a machine whose clock is put right begins anew
        Run(3);
    }

    public void RestartServer()
    {
        Note(Disk.IsDead ? "the server is dead, and begins anew" : "the server begins anew");
        Harm.Note();
        if (!Disk.IsDead) Core.Dispose();
        _life.End();
        _coreLife.Cancel();
        Pool.Run();
        StartServer();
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
    }

    private void StartServer()
    {
        Disk.Life = null;
        _coreLife = new();
        _life = new(Clock);
        Core = new(new()
        {
            Balance = TestContent.Balance, City = TestContent.City, Cars = TestContent.Cars,
            Files = Disk, Time = _life, Random = new(_seed), AllowsAdminCommands = true, RaceHost = Strip, ChecksRaces = _seed % 4 == 0,
        });
    }
}
