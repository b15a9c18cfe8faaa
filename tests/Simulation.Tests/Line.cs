using System.Net;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Local;
using QVX.UI;

namespace QVX.Simulation;

/// <summary>What happens to a call or an event on its way.</summary>
internal enum Delivery
{
    Normal,
    Lost,

    /// <summary>The call is processed, but its response is lost.</summary>
    ResponseLost,

    /// <summary>It arrives after messages that were sent later.</summary>
    Delayed,

    Duplicated,
}

/// <summary>
/// A player's connection to the running back end, as over a network. The back end identifies the player by this connection alone. It is
/// the link to a back end in a cloud, or carries what the game's own link sends to a server: see <see cref="Connect"/>.
/// </summary>
internal sealed partial class Line(SimulatedWorld world, string client) : IBackEndLink, IFunctionInvoker
{
    private static readonly TimeSpan Latency = TimeSpan.FromMilliseconds(30), ExtraDelay = TimeSpan.FromSeconds(2), LongestDelay = TimeSpan.FromSeconds(6);

    /// <summary>After this time, events that were lost have been sent again.</summary>
    private static readonly TimeSpan EventRetryTime = TimeSpan.FromSeconds(40);

    /// <summary>After this time, a client has given up a connection that has died unnoticed.</summary>
    private static readonly TimeSpan SilenceLimit = IBackEndLink.DefaultTimeLimit + LongestDelay;

    /// <summary>On another machine, so that calls have the usual time limit.</summary>
    private static readonly Uri ServerAddress = new("http://192.0.2.1/");

    private readonly Dictionary<string, IMessageQueue> _queues = [];
    private InProcessLink? _link;
    private LocalLambdaService? _service;
    private BackEndCore? _subscribedTo;

    /// <summary>Purchases that were answered since the player last pressed something.</summary>
    private readonly HashSet<string> _purchases = [];

    /// <summary>Whether the call that was processed last has cost the player something, and whether that was the entry stake of a duel.</summary>
    private (bool IsPurchase, bool IsEntryStake) _payment;

    private TimeSpan _callsHeldUntil, _answersHeldUntil, _eventsLostUntil = -EventRetryTime;

    /// <summary>Whether the player with screens was asked whether to leave the current duel.</summary>
    private bool _mayLeaveDuel;

    /// <summary>Whether the running back end can send events to the player. An embedded one always can.</summary>
    public bool CanReceiveEvents => world.IsBackEndEmbedded || _subscribedTo == world.Core;

    /// <summary>Calls that the back end has refused since the last check.</summary>
    public List<string> Refusals { get; } = [];

    /// <summary>
    /// Purchases that were ordered again, although the player had pressed nothing since the first was answered, or by the second click of
    /// a double click.
    /// </summary>
    public List<string> AccidentalPurchases { get; } = [];

    /// <summary>How many more purchases may result from the latest press.</summary>
    private StrongBox<int> _press = new(int.MaxValue);

    /// <summary>Stakes that the game of a player with screens has given up without asking.</summary>
    public List<string> UnaskedForfeits { get; } = [];

    /// <summary>The client id under which the back end knows this connection.</summary>
    public string Client => client;

    public Version AppVersion => CurrentLink.AppVersion;
    public IReadOnlyList<string> RaceServerRegions => CurrentLink.RaceServerRegions;
    public bool ChecksRaces => CurrentLink.ChecksRaces;
    public Uri? SignInPage => CurrentLink.SignInPage;
    public IFunctionInvoker Functions => this;

    private InProcessLink CurrentLink
    {
        get
        {
            if (_link?.Core == world.Core) return _link;
            _queues.Clear();
            _service = new(_ => new Server(this), "");
            return _link = new(world.Core, isInline: true, client);
        }
    }

    /// <summary>Connects a game to the back end.</summary>
    public async Task<IBackEndLink> Connect(TimeProvider time) => world.HasLocalServer ? await LocalLink.Connect(ServerAddress, time: time, network: new Network(this)) : this;

    public IMessageQueue OpenQueue(string name) => world.HasLocalServer ? OpenOnServer(name) : new Queue(this, name);

    /// <summary>Delays calls until the back end receives them.</summary>
    public void HoldCalls(TimeSpan time) => _callsHeldUntil = world.Time + time;

    /// <summary>Delays the responses to calls that the back end processes in the meantime.</summary>
    public void HoldAnswers(TimeSpan time) => _answersHeldUntil = world.Time + time;

    /// <summary>Loses the events of the next seconds, as a short break of the connection does. Does nothing if others are still lost.</summary>
    public void LoseEvents(TimeSpan time)
    {
        if (world.Time > _eventsLostUntil + EventRetryTime) _eventsLostUntil = world.Time + time;
    }

    /// <summary>Must be called for each press of a player with screens.</summary>
    /// <param name="purchases">How many purchases may result from it.</param>
    public void NotePress(int purchases = int.MaxValue)
    {
        _press = new(purchases);
        _purchases.Clear();
        _mayLeaveDuel |= Page.IsOpen<PvpDuelsExitConfirmationPopup>();
    }

    public Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default) =>
        Carry(payload, () => Process(function, context, payload));

    /// <summary>Carries a call to the back end, and its response back.</summary>
    private async Task<T> Carry<T>(ReadOnlyMemory<byte> payload, Func<Task<T>> ask)
    {
        world.CallsInProgress++;
        var (order, press) = (NewInEachCall().Replace(Encoding.UTF8.GetString(payload.Span), ""), _press);
        if (_purchases.Contains(order)) AccidentalPurchases.Add($"{world.Screen} has sent again: {order}");
        try
        {
            var delivery = world.Faults.PickCallDelivery();
            await Transfer(delivery == Delivery.Delayed ? ExtraDelay + world.Random.NextDouble() * (LongestDelay - ExtraDelay) : _callsHeldUntil > world.Time ? _callsHeldUntil - world.Time : Latency).ConfigureAwait(false);
            if (delivery == Delivery.Lost) await Break(world.Random.Next(2) == 0 ? HttpRequestError.ConnectionError : world.Faults.PickResponseError()).ConfigureAwait(false); // a client cannot always tell that the call was not received
            _payment = default;
            var answer = await ask().ConfigureAwait(false);
            var (isPurchase, isEntryStake) = _payment;
            // The first click pays an entry stake, but only after the page has changed.
            if (isPurchase && !isEntryStake && --press.Value < 0) AccidentalPurchases.Add($"{world.Screen} has paid by the second click of a double click: {order}");
            await Transfer(_answersHeldUntil > world.Time ? _answersHeldUntil - world.Time : Latency).ConfigureAwait(false);
            if (delivery == Delivery.ResponseLost) await Break(world.Faults.PickResponseError()).ConfigureAwait(false);
            if (isPurchase) _purchases.Add(order);
            return answer;
        }
        finally
        {
            world.CallsInProgress--;
        }
    }

    private async Task<FunctionAnswer> Process(string function, string context, ReadOnlyMemory<byte> payload)
    {
        var core = world.Core;
        if (world.Disk.HasCrashed) throw CreateError();
        world.Calls.Record(payload);
        world.OfferedStakes.Record(payload);
        if (world.Screen is { } screen && screen.Line == this) screen.NoteCall(payload);
        var (money, isInDuel) = ReadStored();
        var answer = await CurrentLink.Functions.Invoke(function, context, payload).ConfigureAwait(false);
        var (rest, isStillInDuel) = ReadStored();
        _payment = (rest.Zip(money).Any(static amount => amount.First < amount.Second), isStillInDuel && !isInDuel);
        if (isInDuel && !isStillInDuel && Encoding.UTF8.GetString(payload.Span).Contains(nameof(StopMatchMakingCall)))
        {
            if (!_mayLeaveDuel && rest.SequenceEqual(money) && world.Faults.HasNetworkRecovered) UnaskedForfeits.Add($"{world.Screen}'s game has left a duel");
            _mayLeaveDuel = false;
        }
        if (Coverage.FindRefusal(payload, answer) is { } refusal) Refusals.Add(refusal);
        return world.Disk.HasCrashed || core != world.Core ? throw CreateError(world.Faults.PickResponseError()) : answer;
    }

    /// <summary>Returns how many coins and gems a player with screens has, and whether they are in a duel for stakes, as stored.</summary>
    private (decimal[] Money, bool IsInDuel) ReadStored()
    {
        if (world.Screen is not { Id: not "" } player || player.Line != this) return ([], false);
        var stored = world.ReadStored(player);
        var items = stored.Player!.State.Inventory.Items.ToLookup(static item => item.ItemName, static item => item.Amount);
        return ([items["soft"].Sum(), items["hard"].Sum()], stored.Record is { Match.IsForStakes: true });
    }

    [GeneratedRegex("\"(orderId|CommandId|Timestamp)\":[^,]*,")]
    private static partial Regex NewInEachCall();

    /// <summary>Delays a message. What a stalled network holds up is delivered later, even if the caller has given up.</summary>
    private async Task Transfer(TimeSpan time)
    {
        await Task.Delay(time, world.Clock).ConfigureAwait(false);
        while (world.Faults.NetworkStallsUntil - world.Time is { Ticks: > 0 } rest) await Task.Delay(rest, world.Clock).ConfigureAwait(false);
    }

    /// <summary>Breaks the connection. That to a server may also die unnoticed, so that the client waits for its own time limit.</summary>
    private async Task Break(HttpRequestError error)
    {
        world.Faults.RecordFault();
        if (world.HasLocalServer && world.Random.Next(3) == 0) await Task.Delay(SilenceLimit, world.Clock).ConfigureAwait(false);
        throw CreateError(error);
    }

    private static HttpRequestException CreateError(HttpRequestError error = HttpRequestError.Unknown) => new(error, "The connection broke.");

    /// <summary>Opens the queue on the server with the first request, and keeps it for this client until the server stops.</summary>
    private IMessageQueue OpenOnServer(string name)
    {
        var server = CurrentLink;
        if (Guid.TryParse(name, out _)) _subscribedTo = server.Core; // the player's own queue, not that of a chat
        return _queues.TryGetValue(name, out var queue) ? queue : _queues[name] = server.OpenQueue(name);
    }

    /// <summary>
    /// Carries the requests of a <see cref="LocalLink"/> to the server. Calls are lost and delayed by <see cref="Line.Carry"/>, events here: the
    /// server repeats a response that was lost.
    /// </summary>
    private sealed class Network(Line line) : HttpMessageHandler
    {
        /// <summary>A response without events is shorter, in bytes.</summary>
        private const int ShortestEvents = 100;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            var text = await request.Content!.ReadAsStringAsync(cancellation).ConfigureAwait(false);
            var isCall = !text.Contains("\"LambdaContext\":\"\"", StringComparison.Ordinal); // functions of the transport itself have no context
            var (status, body) = await (isCall ? line.Carry((byte[])JObject.Parse(text)["Payload"]!, () => Ask(text)) : Receive(text)).WaitAsync(cancellation).ConfigureAwait(false);
            return new(status) { Content = new ByteArrayContent(body ?? []) };
        }

        private async Task<(HttpStatusCode Status, byte[]? Body)> Receive(string text)
        {
            var world = line.World;
            await line.Transfer(Latency).ConfigureAwait(false);
            if (world.Disk.HasCrashed) throw CreateError();
            var lifetime = world.ServerLifetime;
            (HttpStatusCode Status, byte[]? Body) answer;
            try
            {
                answer = await Ask(text).WaitAsync(lifetime).ConfigureAwait(false);
            }
            catch (OperationCanceledException)
            {
                throw CreateError();
            }
            var delivery = answer.Body is not { Length: >= ShortestEvents } ? Delivery.Normal : line._eventsLostUntil > world.Time ? Delivery.Lost : world.Faults.PickEventDelivery();
            await line.Transfer(delivery == Delivery.Delayed ? ExtraDelay + world.Random.NextDouble() * (LongestDelay - ExtraDelay) : Latency).ConfigureAwait(false);
            if (delivery is Delivery.Lost or Delivery.ResponseLost) await line.Break(world.Faults.PickResponseError()).ConfigureAwait(false);
            return answer;
        }

        private Task<(HttpStatusCode Status, byte[]? Body)> Ask(string text)
        {
            _ = line.CurrentLink;
            return line._service!.Answer("", text);
        }
    }

    /// <summary>The back end as its server sees it, behind the network.</summary>
    private sealed class Server(Line line) : IBackEndLink, IFunctionInvoker
    {
        public Version AppVersion => line.AppVersion;
        public IReadOnlyList<string> RaceServerRegions => line.RaceServerRegions;
        public bool ChecksRaces => line.ChecksRaces;
        public Uri? SignInPage => line.SignInPage;
        public IFunctionInvoker Functions => this;

        public IMessageQueue OpenQueue(string name) => line.OpenQueue(name);

        public Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default) =>
            line.Process(function, context, payload);
    }

    private sealed class Queue(Line line, string name) : IMessageQueue
    {
        private readonly List<(QueuedMessage Message, DateTime Due)> _delayed = [];
        private IMessageQueue? _source;

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            await line.Transfer(Latency).ConfigureAwait(false);
            var source = Messages;
            if (source != _source) _delayed.Clear(); // events that a server has not delivered are lost when it stops
            _source = source;
            using var stopped = CancellationTokenSource.CreateLinkedTokenSource(cancellation, line.World.ServerLifetime);
            IReadOnlyList<QueuedMessage> messages;
            try
            {
                messages = await source.Receive(stopped.Token).ConfigureAwait(false);
            }
            catch (OperationCanceledException) when (!cancellation.IsCancellationRequested)
            {
                throw CreateError();
            }
            var now = line.World.Clock.GetTimestamp();
            var received = new List<QueuedMessage>();
            foreach (var message in messages)
                switch (line._eventsLostUntil > line.World.Time ? Delivery.Lost : line.World.Faults.PickEventDelivery())
                {
                    case Delivery.Lost or Delivery.ResponseLost: break;
                    case Delivery.Duplicated: received.AddRange([message, message]); break;
                    case Delivery.Delayed: _delayed.Add((message, new DateTime(now) + ExtraDelay)); break;
                    default: received.Add(message); break;
                }
            received.AddRange(_delayed.Where(late => late.Due.Ticks <= now).Select(static late => late.Message));
            _delayed.RemoveAll(late => late.Due.Ticks <= now);
            return received;
        }

        public async Task Delete(QueuedMessage message)
        {
            await line.Transfer(Latency).ConfigureAwait(false);
            await Messages.Delete(message).ConfigureAwait(false);
        }

        private IMessageQueue Messages
        {
            get
            {
                if (line.World.Disk.HasCrashed) throw CreateError();
                try
                {
                    return line.OpenOnServer(name);
                }
                catch (UnauthorizedAccessException e)
                {
                    throw new HttpRequestException(e.Message, e, HttpStatusCode.Forbidden); // as a server reports it
                }
            }
        }
    }

    private SimulatedWorld World => world;
}

/// <summary>The connection to a back end that is embedded in the player's game. No message is lost there.</summary>
internal sealed class EmbeddedLink(SimulatedWorld world) : InProcessLink(world.Core)
{
    public override Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        world.Calls.Record(payload);
        world.OfferedStakes.Record(payload);
        world.Screen?.NoteCall(payload);
        return base.Invoke(function, context, payload, cancellation);
    }
}
