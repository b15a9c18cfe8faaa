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
/// A player with a real back end in memory:
/// <code>
/// using var game = TestSession.With(cars: ["velletto_sparra"], soft: 5000);
/// game.Run(Services.User.Execute(new PlayerSelectCarCommand(id)));
/// game.AssertInSync();
/// </code>
/// If a test uses screens, create its stage first: the session then uses the same game.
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

    /// <summary>The data stored on the device. A new value applies from the next start on.</summary>
    public Preferences Device { get; set; } = NewDevice();

    /// <summary>How far the device's clock is behind that of the back end. Applies from the next start on.</summary>
    public TimeSpan ClockLag { get; set; }

    /// <summary>The version of the game and its back end. A new value applies from the next start on.</summary>
    public Version AppVersion { get; set; } = new(1, 0, 0);

    /// <summary>The errors shown to the player.</summary>
    public List<Exception> Errors { get; } = [];

    /// <summary>Signs in a player with the given cars and coins.</summary>
    /// <param name="cars">The names of their models. The first one is selected.</param>
    /// <param name="raceHost">See <see cref="Empty"/>.</param>
    /// <param name="host">The session of another player, to use the same back end.</param>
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
            session.Dispose(); // otherwise, later tests would find a game on their thread
            throw;
        }
    }

    /// <summary>Starts the game without signing in.</summary>
    /// <param name="platform">The platform that offers to sign in.</param>
    /// <param name="publisher">Manages accounts outside of the game.</param>
    /// <param name="raceHost">Its race servers run in real time. Without it, duels are cancelled when the race should start.</param>
    /// <param name="checksRaces">Whether races are verified, as on a server.</param>
    public static TestSession Empty(TestPlatform? platform = null, IPublisher? publisher = null, IRaceHost? raceHost = null, bool checksRaces = false) =>
        new(new(), platform, publisher, raceHost, checksRaces: checksRaces);

    public void SignIn() => Run(Services.Server.AuthUser.WaitAuthorization());

    /// <summary>Kills the game and starts it again with what was saved.</summary>
    /// <param name="onNewDevice">Whether the game starts on a device that does not know the player, with the same back end.</param>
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
    /// Runs frames until the task is completed, for up to 60 s of game time, and longer while other threads may still be loading
    /// something for it. Throws if the task fails.
    /// </summary>
    public void Run(Task task)
    {
        for (var i = 0; i < LongestRun && !task.IsCompleted; i++) Step();
        TestWait.Until(() => task.IsCompleted, static () => GameLoop.Current.Step(Frame, draws: false));
        task.GetAwaiter().GetResult();
    }

    public T Run<T>(Task<T> task)
    {
        Run((Task)task);
        return task.Result;
    }

    /// <summary>Waits a moment, and asserts that client and back end agree on the player, apart from times.</summary>
    public void AssertInSync()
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
        Files.WritesLeft = int.MaxValue; // allows the back end to save on its exit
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
            RunsInsideGame = true,
            AppVersion = AppVersion,
            ChecksRaces = _checksRaces,
            AllowsAdminCommands = true,
            RaceHost = _raceHost,
            Identities = _platform,
            Publisher = _publisher,
        });
        Link = new(new InProcessLink(Core, isInline: true));
        TimeProvider device = ClockLag == default ? Time : new LateTime(Time, ClockLag);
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
