using System.Net;
using QVX.BackEnd;
using QVX.Cloud.Shared;

namespace QVX.Simulation;

/// <summary>What becomes of a call, or of an event.</summary>
internal enum Fate
{
    Arrives,
    IsLost,

    /// <summary>Done, but nobody hears of it.</summary>
    AnswerIsLost,

    /// <summary>Later than what comes behind it.</summary>
    IsLate,

    IsDoubled,
}

/// <summary>A player's way to whatever back end runs now, as over a network. It knows him by his connection, and by no more.</summary>
internal sealed class Line(Town world, string client) : IBackEndLink, IFunctionInvoker
{
    private static readonly TimeSpan Latency = TimeSpan.FromMilliseconds(30), ExtraDelay = TimeSpan.FromSeconds(2);

    private readonly Dictionary<string, IMessageQueue> _queues = [];
    private InProcessLink? _link;
    private BackEndCore? _subscribedTo;

    /// <summary>What the present back end tells the player reaches him, as it always does inside the game.</summary>
    public bool IsHeard => world.IsInsideTheGame || _subscribedTo == world.Core;

    /// <summary>What the back end has turned down since somebody last looked.</summary>
    public List<string> Refusals { get; } = [];

    /// <summary>Whom the back end takes this connection for.</summary>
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
            return _link = new(world.Core, isInline: true, client);
        }
    }

    public IMessageQueue OpenQueue(string name) => new Queue(this, name);

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        world.CallsOnTheirWay++;
        try
        {
            var delivery = world.Harm.DrawForCall();
            await Transfer(delivery == Fate.IsLate ? ExtraDelay : Latency).ConfigureAwait(false);
            if (delivery == Fate.IsLost) throw CreateError(HttpRequestError.ConnectionError);
            var answer = await Ask().ConfigureAwait(false);
            await Transfer(Latency).ConfigureAwait(false);
            return delivery == Fate.AnswerIsLost ? throw CreateError(world.Harm.DrawHowAnswersBreak()) : answer;
        }
        finally
        {
            world.CallsOnTheirWay--;
        }

        async Task<FunctionAnswer> Ask()
        {
            var core = world.Core;
            if (world.Disk.IsDead) throw CreateError();
            world.Calls.Note(payload);
            var answer = await CurrentLink.Functions.Invoke(function, context, payload, cancellation).ConfigureAwait(false);
            if (Traffic.FindRefusal(payload, answer) is { } refusal) Refusals.Add(refusal);
            return world.Disk.IsDead || core != world.Core ? throw CreateError(world.Harm.DrawHowAnswersBreak()) : answer;
        }
    }

    /// <summary>What is held on its way arrives when the line is free again, also when nobody waits for it any more.</summary>
    private async Task Transfer(TimeSpan time)
    {
        await Task.Delay(time, world.Clock).ConfigureAwait(false);
        while (world.Harm.HeldUntil - world.Time is { Ticks: > 0 } rest) await Task.Delay(rest, world.Clock).ConfigureAwait(false);
    }

    private static HttpRequestException CreateError(HttpRequestError error = HttpRequestError.Unknown) => new(error, "The connection broke.");

    /// <summary>The server opens one with the first word to it, and keeps it for this client until its own end.</summary>
    private IMessageQueue OpenOnServer(string name)
    {
        var server = CurrentLink;
        if (Guid.TryParse(name, out _)) _subscribedTo = server.Core; // his own, not one of a chat
        return _queues.TryGetValue(name, out var queue) ? queue : _queues[name] = server.OpenQueue(name);
    }

    private sealed class Queue(Line line, string name) : IMessageQueue
    {
        private readonly List<(QueuedMessage Message, DateTime Due)> _delayed = [];
        private IMessageQueue? _source;

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            await line.Transfer(Latency).ConfigureAwait(false);
            var source = Messages;
            if (source != _source) _delayed.Clear(); // what a server has not told yet ends with it
            _source = source;
            using var stopped = CancellationTokenSource.CreateLinkedTokenSource(cancellation, line.World.CoreLife);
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
                switch (line.World.Harm.DrawForEvent())
                {
                    case Fate.IsLost or Fate.AnswerIsLost: break;
                    case Fate.IsDoubled: received.AddRange([message, message]); break;
                    case Fate.IsLate: _delayed.Add((message, new DateTime(now) + ExtraDelay)); break;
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
                if (line.World.Disk.IsDead) throw CreateError();
                try
                {
                    return line.OpenOnServer(name);
                }
                catch (UnauthorizedAccessException e)
                {
                    throw new HttpRequestException(e.Message, e, HttpStatusCode.Forbidden); // as a server says it
                }
            }
        }
    }

    private Town World => world;
}

/// <summary>To the back end that a player has in his game. Nothing goes astray there.</summary>
internal sealed class InnerLine(Town world) : InProcessLink(world.Core)
{
    public override Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        world.Calls.Note(payload);
        return base.Invoke(function, context, payload, cancellation);
    }
}
