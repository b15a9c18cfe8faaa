using System.Collections.Concurrent;
using System.Diagnostics;
using QVX.BackEnd;
using QVX.Net;
using QVX.Race;
using QVX.Tests.Session;
using Vantra;

namespace QVX.Tests;

/// <summary>
/// Two games on one back end, with real race servers. Each game needs a thread of its own. They run frame by frame in step, together
/// with all clocks.
/// </summary>
internal sealed class TwoGames : IDisposable
{
    private const double Frame = 1 / 30.0;

    /// <summary>Sockets and other threads need real time, so the simulated clocks run at most this many times faster.</summary>
    private const double Fastest = 10;

    /// <summary>In a frame that begins while a server is still busy with the previous one, it does not poll.</summary>
    private static readonly TimeSpan LongestPoll = TimeSpan.FromMilliseconds(100);

    private readonly ManualTime _time = new();
    private readonly ConcurrentBag<Server> _servers = [];

    public TwoGames()
    {
        NetEnvironment network = new() { Clock = _time };
        Ann = new(() => new(raceHost: new RaceHost(TestContent.Cars, environment: network with { CreateHost = CreateServer }), time: _time), network);
        var host = Ann.Do(() => Ann.Visit.Game);
        Ben = new(() => new(host: host), network);
    }

    public Player Ann { get; }
    public Player Ben { get; }

    /// <summary>Steps both games until each condition is true. The conditions may also act, once per frame.</summary>
    public void Until(Func<bool> ofAnn, Func<bool> ofBen)
    {
        for (var patience = new TestWait(); ;)
        {
            var frame = Stopwatch.GetTimestamp();
            foreach (var server in _servers) server.HasPolled = false;
            _time.Advance(TimeSpan.FromSeconds(Frame));
            // Otherwise, the clocks would run ahead of a server that gets no processor time, and its players would seem to be gone.
            foreach (var server in _servers) SpinWait.SpinUntil(() => server.HasPolled || !server.IsRunning, LongestPoll);
            Task<bool>[] games = [Ann.Begin(() => Step(ofAnn)), Ben.Begin(() => Step(ofBen))];
            if (Task.WhenAll(games).GetAwaiter().GetResult().All(isTrue => isTrue)) return;
            if (patience.IsOver()) Assert.Fail($"Timed out.\nAnn: {Ann.Do(Ann.Describe)}\nBen: {Ben.Do(Ben.Describe)}");
            while (Stopwatch.GetElapsedTime(frame).TotalSeconds < Frame / Fastest) Thread.Sleep(1);
        }
    }

    public void Until(Func<bool> ofBoth) => Until(ofBoth, ofBoth);

    /// <summary>While set, race servers neither receive nor send messages.</summary>
    public bool AreServersSilent { set { foreach (var server in _servers) server.IsSilent = value; } }

    /// <summary>Disconnects all players from the race servers.</summary>
    public void CutLines()
    {
        foreach (var peer in _servers.SelectMany(server => server.Peers)) peer.Disconnect();
    }

    public void Dispose()
    {
        Ben.Dispose();
        Ann.Dispose();
    }

    private Server CreateServer()
    {
        var server = new Server(NetEnvironment.Default.CreateHost());
        _servers.Add(server);
        return server;
    }

    private static bool Step(Func<bool> condition)
    {
        if (!GameLoop.IsGameThread) return true; // this game has ended
        GameLoop.Current.Step(Frame, draws: false);
        return condition();
    }

    private sealed class Server(IPeerHost host) : IPeerHost
    {
        public volatile bool IsSilent, HasPolled;

        public bool IsRunning => host.IsRunning;
        public int LocalPort => host.LocalPort;
        public IReadOnlyCollection<IRacePeer> Peers => host.Peers;
        public string Statistics => host.Statistics;
        public void Listen(IPeerEvents events, int port, Predicate<string> isKey, bool loopbackOnly) => host.Listen(events, port, isKey, loopbackOnly);
        public void Connect(IPeerEvents events, string server, int port, string key) => host.Connect(events, server, port, key);
        public void Stop() => host.Stop();

        public void Poll()
        {
            if (!IsSilent) host.Poll();
            HasPolled = true;
        }
    }

    internal sealed class Player : IDisposable
    {
        private readonly BlockingCollection<Action> _work = [];

        public Player(Func<SocialVisit> visit, NetEnvironment network)
        {
            new Thread(Work) { IsBackground = true }.Start();
            Visit = Do(() =>
            {
                var player = visit();
                RaceDependencies.Current.Network = network;
                return player;
            });
        }

        public SocialVisit Visit { get; }

        public T Do<T>(Func<T> work) => Begin(work).GetAwaiter().GetResult();

        public Task<T> Begin<T>(Func<T> work)
        {
            TaskCompletionSource<T> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
            _work.Add(() =>
            {
                try
                {
                    done.SetResult(work());
                }
                catch (Exception e)
                {
                    done.SetException(e);
                }
            });
            return done.Task;
        }

        private void Work()
        {
            foreach (var action in _work.GetConsumingEnumerable()) action();
        }

        public string Describe() => GameLoop.IsGameThread ? $"{string.Join(", ", QVX.UI.Screens.Stack)}\n{string.Join('\n', Visit.Errors)}" : "gone";

        /// <summary>Closes the window.</summary>
        public void Leave() => Do(() =>
        {
            if (GameLoop.IsGameThread) Visit.Dispose();
            return true;
        });

        public void Dispose()
        {
            Leave();
            _work.CompleteAdding();
        }
    }
}
