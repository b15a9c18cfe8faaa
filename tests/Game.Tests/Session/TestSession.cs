using Newtonsoft.Json.Linq;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using Vantra;
using YK.Auth.Google;

namespace QVX.Tests.Session;

/// <summary>
/// Somebody who plays, with a real back end in memory:
/// <code>
/// using var game = TestSession.With(cars: ["velletto_sparra"], soft: 5000);
/// game.Run(Services.User.Execute(new PlayerSelectCarCommand(id)));
/// game.AssertSame();
/// </code>
/// A test with screens makes its stage first; the session then plays in the same game.
/// </summary>
internal sealed class TestSession : IDisposable
{
    private const double Frame = 1 / 60.0;
    private const int LongestRun = 60 * 60;

    private readonly GameLoop? _loop;
    private readonly TestPlatform? _platform;
    private readonly IPublisher? _publisher;
    private readonly IRaceHost? _raceHost;
    private readonly TestSession? _host;
    private readonly bool _checksRaces;

    private TestSession(FailingFolder files, TestPlatform? platform = null, IPublisher? publisher = null, IRaceHost? raceHost = null, ManualTime? time = null, TestSession? host = null, bool checksRaces = false)
    {
        _ = TestContent.Balance;
        _loop = GameLoop.IsGameThread ? null : new();
        (_platform, _publisher, _raceHost, _host, _checksRaces) = (platform, publisher, raceHost, host, checksRaces);
        Time = host?.Time ?? time ?? new();
        Files = files;
        Core = null!;
        Link = null!;
        Start();
    }

    public ManualTime Time { get; }
    public FailingFolder Files { get; }
    public BackEndCore Core { get; private set; }
    public FaultyLink Link { get; private set; }

    /// <summary>What it remembers. Another one counts from the next start on.</summary>
    public Preferences Device { get; set; } = NewDevice();

    /// <summary>How far the device's clock is behind that of the back end. It is set with the next start.</summary>
    public TimeSpan Lateness { get; set; }

    /// <summary>What the player was told.</summary>
    public List<Exception> Errors { get; } = [];

    /// <summary>Signed in, with what he is to have.</summary>
    /// <param name="cars">Names of their models; he sits in the first one.</param>
    /// <param name="raceHost">As in <see cref="Empty"/>.</param>
    /// <param name="host">Another player, whose back end this one plays on, too.</param>
    public static TestSession With(string[]? cars = null, decimal soft = 0, IRaceHost? raceHost = null, ManualTime? time = null, TestSession? host = null)
    {
        var session = new TestSession(host?.Files ?? new(), raceHost: raceHost, time: time, host: host);
        try
        {
            session.SignIn();
            session.Give(cars ?? [], soft);
            return session;
        }
        catch
        {
            session.Dispose(); // or the tests behind it would find a game on their thread
            throw;
        }
    }

    /// <summary>The game has started, and nobody has signed in yet.</summary>
    /// <param name="platform">Whom one can sign in with.</param>
    /// <param name="publisher">Who keeps accounts outside the game.</param>
    /// <param name="raceHost">Its servers live in real time. Without one, duels are called off when the race should begin.</param>
    /// <param name="checksRaces">As a server does.</param>
    public static TestSession Empty(TestPlatform? platform = null, IPublisher? publisher = null, IRaceHost? raceHost = null, bool checksRaces = false) =>
        new(new(), platform, publisher, raceHost, checksRaces: checksRaces);

    public void SignIn() => Run(Services.Server.AuthUser.WaitAuthorization());

    /// <summary>Kills the game at this moment and starts it anew with what was saved.</summary>
    /// <param name="onNewDevice">The back end is the same, but the device has never seen the player.</param>
    public void Restart(bool onNewDevice = false)
    {
        if (onNewDevice) Device = NewDevice();
        Services.User.Dispose();
        Core.Dispose();
        Start();
    }

    public void Step()
    {
        Time.Advance(TimeSpan.FromSeconds(Frame));
        GameLoop.Current.Step(Frame, draws: false);
    }

    public void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    /// <summary>
    /// Steps frames until the task is done: 60 s of game time at most, and as long as other threads may still be loading
    /// something for it. Fails as the task does.
    /// </summary>
    public void Run(Task task)
    {
        for (var i = 0; i < LongestRun && !task.IsCompleted; i++) Step();
        Patience.Until(() => task.IsCompleted, static () => GameLoop.Current.Step(Frame, draws: false));
        task.GetAwaiter().GetResult();
    }

    public T Run<T>(Task<T> task)
    {
        Run((Task)task);
        return task.Result;
    }

    /// <summary>After a moment of quiet, client and back end hold the same player, times aside.</summary>
    public void AssertSame()
    {
        Run(2);
        Run(Services.User.AsyncExecutionQueue.Emptied);
        Assert.Empty(Services.User.Journal!.DirtyEvents);
        var query = new AggregateLoadQuery<GameAggregate> { AggregateAddress = Services.User.Aggregate!.Address };
        var answer = Core.Call(BackEndFunction.Aggregate, new CallContext { Client = Core.Owner }, System.Text.Encoding.UTF8.GetBytes(Serializer.SerializeToJson(query)));
        var stored = Serializer.DeserializeFromJson<AggregateStateSnapshot>(System.Text.Encoding.UTF8.GetString(answer.Payload))!;
        Assert.Equal(Comparable(stored.State), Comparable(Services.User.Game.StateSnapshot));
    }

    public void Dispose()
    {
        Files.WritesLeft = int.MaxValue; // the back end saves the last of it
        Services.User.Dispose();
        if (_host is null) Core.Dispose();
        _loop?.Dispose();
    }

    private static Preferences NewDevice() => new(Path.Combine(Path.GetTempPath(), Path.GetRandomFileName()));

    private void Start()
    {
        Core = _host?.Core ?? new(new()
        {
            Balance = TestContent.Balance,
            City = TestContent.City,
            Cars = TestContent.Cars,
            Files = Files,
            Time = Time,
            Random = new(1),
            EndsWithTheGame = true,
            ChecksRaces = _checksRaces,
            AllowsAdminCommands = true,
            RaceHost = _raceHost,
            Identities = _platform,
            Publisher = _publisher,
        });
        Link = new(new InProcessLink(Core, isInline: true));
        TimeProvider device = Lateness == default ? Time : new LateTime(Time, Lateness);
        Services.Set(new UserData(device));
        if (_platform is not null) Services.Set<IPlayGames>(_platform);
        Services.Set(new ServerData(
            () => Task.FromResult<IBackEndLink>(Link), device, new(static drain => drain().Forget()), Guid.NewGuid().ToString(), Device)
        {
            Report = Errors.Add,
        });
        Services.Set(new PlayersData());
    }

    private void Give(string[] cars, decimal soft)
    {
        var balance = TestContent.Balance.Get<GameBalance>();
        foreach (var asset in cars)
            Run(Services.User.AggregateClient.Execute(
                Services.User.CreateEnvelop(new AdminGrantOrvaneItemCommand(balance.Cars.First(car => car.AssetName == asset).Id, ""))));
        if (cars is not []) Run(Services.User.ReloadState());
        if (Services.User.Game.Cars is [var first, ..]) Run(Services.User.Execute(new PlayerSelectCarCommand(first.Id)));

        var coins = balance.Items.First(item => item.Name == "soft");
        var missing = soft - Services.User.Game.Inventory.GetAmount(coins);
        if (soft > 0) Run(Services.User.Execute(new AdminAdjustCurrencyCommand(new ItemAmount(coins, missing), "")));
    }

    private static string Comparable(object? state)
    {
        var document = JToken.Parse(Serializer.SerializeToJson(state));
        var times = document.SelectTokens("$..*").OfType<JValue>()
            .Where(value => value.Type == JTokenType.Integer && (long)value > TimeSpan.TicksPerDay * 365 * 100);
        foreach (var value in times.ToList()) value.Value = "a time";
        return document.ToString();
    }

    private sealed class LateTime(TimeProvider right, TimeSpan lateness) : TimeProvider
    {
        public override long TimestampFrequency => right.TimestampFrequency;
        public override DateTimeOffset GetUtcNow() => right.GetUtcNow() - lateness;
        public override long GetTimestamp() => right.GetTimestamp();
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => right.CreateTimer(callback, state, dueTime, period);
    }
}
