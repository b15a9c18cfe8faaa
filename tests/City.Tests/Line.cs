using System.Net;
using QVX.BackEnd;
using QVX.Cloud.Shared;

namespace QVX.Evenings;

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
internal sealed class Line(Town town, string client) : IBackEndLink, IFunctionInvoker
{
    private static readonly TimeSpan Way = TimeSpan.FromMilliseconds(30), Delay = TimeSpan.FromSeconds(2);

    private readonly Dictionary<string, IMessageQueue> _queues = [];
    private InProcessLink? _inner;
    private BackEndCore? _heard;

    /// <summary>What the present back end tells the player reaches him, as it always does inside the game.</summary>
    public bool IsHeard => town.IsInsideTheGame || _heard == town.Core;

    /// <summary>What the back end has turned down since somebody last looked.</summary>
    public List<string> Refusals { get; } = [];

    /// <summary>Whom the back end takes this connection for.</summary>
    public string Client => client;

    public Version AppVersion => Inner.AppVersion;
    public IReadOnlyList<string> RaceServerRegions => Inner.RaceServerRegions;
    public bool ChecksRaces => Inner.ChecksRaces;
    public Uri? SignInPage => Inner.SignInPage;
    public IFunctionInvoker Functions => this;

    private InProcessLink Inner
    {
        get
        {
            if (_inner?.Core == town.Core) return _inner;
            _queues.Clear();
            return _inner = new(town.Core, isInline: true, client);
        }
    }

    public IMessageQueue OpenQueue(string name) => new Queue(this, name);

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        town.CallsOnTheirWay++;
        try
        {
            var fate = town.Harm.DrawForCall();
            await Pass(fate == Fate.IsLate ? Delay : Way).ConfigureAwait(false);
            if (fate == Fate.IsLost) throw Broken(HttpRequestError.ConnectionError);
            var answer = await Ask().ConfigureAwait(false);
            await Pass(Way).ConfigureAwait(false);
            return fate == Fate.AnswerIsLost ? throw Broken(town.Harm.DrawHowAnswersBreak()) : answer;
        }
        finally
        {
            town.CallsOnTheirWay--;
        }

        async Task<FunctionAnswer> Ask()
        {
            var core = town.Core;
            if (town.Disk.IsDead) throw Broken();
            town.Calls.Note(payload);
            var answer = await Inner.Functions.Invoke(function, context, payload, cancellation).ConfigureAwait(false);
            if (Traffic.FindRefusal(payload, answer) is { } refusal) Refusals.Add(refusal);
            return town.Disk.IsDead || core != town.Core ? throw Broken(town.Harm.DrawHowAnswersBreak()) : answer;
        }
    }

    /// <summary>What is held on its way arrives when the line is free again, also when nobody waits for it any more.</summary>
    private async Task Pass(TimeSpan time)
    {
        await Task.Delay(time, town.Clock).ConfigureAwait(false);
        while (town.Harm.HeldUntil - town.Time is { Ticks: > 0 } rest) await Task.Delay(rest, town.Clock).ConfigureAwait(false);
    }

    private static HttpRequestException Broken(HttpRequestError how = HttpRequestError.Unknown) => new(how, "The connection broke.");

    /// <summary>The server opens one with the first word to it, and keeps it for this client until its own end.</summary>
    private IMessageQueue OpenOnServer(string name)
    {
        var server = Inner;
        if (Guid.TryParse(name, out _)) _heard = server.Core; // his own, not one of a chat
        return _queues.TryGetValue(name, out var known) ? known : _queues[name] = server.OpenQueue(name);
    }

    private sealed class Queue(Line line, string name) : IMessageQueue
    {
        private readonly List<(QueuedMessage Message, DateTime Due)> _late = [];
        private IMessageQueue? _source;

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            await line.Pass(Way).ConfigureAwait(false);
            var messages = Messages;
            if (messages != _source) _late.Clear(); // what a server has not told yet ends with it
            _source = messages;
            using var end = CancellationTokenSource.CreateLinkedTokenSource(cancellation, line.Town.CoreLife);
            IReadOnlyList<QueuedMessage> taken;
            try
            {
                taken = await messages.Receive(end.Token).ConfigureAwait(false);
            }
            catch (OperationCanceledException) when (!cancellation.IsCancellationRequested)
            {
                throw Broken();
            }
            var now = line.Town.Clock.GetTimestamp();
            var received = new List<QueuedMessage>();
            foreach (var message in taken)
                switch (line.Town.Harm.DrawForEvent())
                {
                    case Fate.IsLost or Fate.AnswerIsLost: break;
                    case Fate.IsDoubled: received.AddRange([message, message]); break;
                    case Fate.IsLate: _late.Add((message, new DateTime(now) + Delay)); break;
                    default: received.Add(message); break;
                }
            received.AddRange(_late.Where(late => late.Due.Ticks <= now).Select(static late => late.Message));
            _late.RemoveAll(late => late.Due.Ticks <= now);
            return received;
        }

        public async Task Delete(QueuedMessage message)
        {
            await line.Pass(Way).ConfigureAwait(false);
            await Messages.Delete(message).ConfigureAwait(false);
        }

        private IMessageQueue Messages
        {
            get
            {
                if (line.Town.Disk.IsDead) throw Broken();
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

    private Town Town => town;
}

/// <summary>To the back end that a player has in his game. Nothing goes astray there.</summary>
internal sealed class InnerLine(Town town) : InProcessLink(town.Core)
{
    public override Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        town.Calls.Note(payload);
        return base.Invoke(function, context, payload, cancellation);
    }
}
