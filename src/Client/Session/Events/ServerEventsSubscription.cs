using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using Vantra;

namespace QVX;

/// <summary>Receives a player's events from the back end, and passes them to journals, listeners and waiting callers.</summary>
/// <param name="sessionId">The id of this session.</param>
/// <param name="signInAgain">See <see cref="MessagePoll"/>.</param>
/// <param name="resumed">See <see cref="MessagePoll"/>.</param>
public sealed class ServerEventsSubscription(IBackEndLink link, TimeProvider time, string sessionId, Func<Task<bool>>? signInAgain = null, Action? resumed = null)
    : IAggregateEventSubscription
{
    /// <summary>How many events are kept for duels that have no journal yet.</summary>
    private const int MaxKept = 64;

    private readonly Dictionary<string, IServerEventHandler> _journals = [];
    private readonly Dictionary<string, MessagePoll> _polls = [];
    private readonly List<(AggregateEventEnvelop Envelop, IAggregateEvent Event)> _kept = [];
    private readonly EventWaiters _waiters = new();
    private string? _channelId;
    private long _lastKnown;

    /// <summary>Raised for each new event, in the order of arrival.</summary>
    public event EventHandler<IAggregateEvent>? OnServerEvent;

    public event EventHandler? OnAnotherSessionStarted;

    /// <summary>Events from before this time belong to an earlier session, and are ignored.</summary>
    public DateTime Since { get; set; } = DateTime.MinValue;

    /// <summary>The time since the back end last answered a request for events.</summary>
    public TimeSpan Silence => _channelId is { } player ? _polls[player].Silence : TimeSpan.Zero;

    /// <summary>Opens a queue, so that no event is missed from now on. <see cref="StartListening"/> then delivers them.</summary>
    public void InitPoll(string channelId) => _polls.TryAdd(channelId, new(link.OpenQueue(channelId), Take, time, signInAgain, resumed));

    /// <param name="channelId">The player's address.</param>
    public Task StartListening(string channelId)
    {
        if (_channelId == channelId) return Task.CompletedTask;
        InitPoll(channelId);
        _channelId = channelId;
        _lastKnown = _journals.TryGetValue(channelId, out var journal) ? journal.Version : 0;
        _polls[channelId].Run().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Registers a journal for an address. Events that have already arrived for it are applied at once, in the order of their numbers.</summary>
    public void SubscribeAggregate<TAggregate>(string address, IAggregateJournal<TAggregate> journal) where TAggregate : IAggregate
    {
        if (!_journals.TryAdd(address, (IServerEventHandler)journal)) return;
        var early = _kept.Where(kept => kept.Envelop.AggregateAddress == address).OrderBy(kept => kept.Envelop.SequenceNumber).ToArray();
        _kept.RemoveAll(kept => kept.Envelop.AggregateAddress == address);
        foreach (var (envelop, evt) in early) Dispatch(envelop, evt);
    }

    public void UnsubscribeAggregate(string address) => _journals.Remove(address);

    /// <summary>Waits for the next event of exactly this type. Call it before the call that causes the event.</summary>
    /// <param name="commandId">The command that causes the event; null for any.</param>
    public Task<TEvent> WaitFor<TEvent>(string? commandId, CancellationToken cancellationToken) where TEvent : IAggregateEvent =>
        _waiters.WaitFor<TEvent>(commandId, null, cancellationToken);

    /// <summary>Waits for the first event of exactly this type that meets a condition.</summary>
    public Task<TEvent> WaitForFirst<TEvent>(Predicate<TEvent> condition, CancellationToken cancellationToken) where TEvent : IAggregateEvent =>
        _waiters.WaitFor(null, null, cancellationToken, condition);

    /// <summary>Waits for the next event of exactly this type from one aggregate: a duel that the player has left may still send events.</summary>
    public Task<TEvent> WaitForFrom<TEvent>(string address, CancellationToken cancellationToken) where TEvent : IAggregateEvent =>
        _waiters.WaitFor<TEvent>(null, address, cancellationToken);

    public void Dispose()
    {
        Stop();
        OnServerEvent = null;
        OnAnotherSessionStarted = null;
    }

    private void Stop()
    {
        foreach (var poll in _polls.Values) poll.Dispose();
        _waiters.Cancel();
    }

    private void Take(string body)
    {
        var envelop = ReadEnvelop(Convert.FromBase64String(body));
        if (envelop.Timestamp < new DateTimeOffset(Since).ToUnixTimeMilliseconds()) return;
        // A sign-in elsewhere at the same time has a higher number than this event, even if the load has included both.
        if (envelop.SessionId == sessionId && envelop.AggregateAddress == _channelId) _lastKnown = Math.Min(_lastKnown, envelop.SequenceNumber);
        if (IsDifferentSession(envelop))
        {
            Log.Error($"Different session detect: {envelop.SessionId} != {sessionId}, type: {envelop.Type}!");
            Stop();
            OnAnotherSessionStarted?.Invoke(this, EventArgs.Empty);
            return;
        }

        var evt = Read(envelop);
        Dispatch(envelop, evt);
        if (evt is null) return;
        _waiters.ReleaseWaiters(envelop.CommandId, envelop.AggregateAddress, evt);
        LogServerEvent(evt);
    }

    private static void LogServerEvent(IAggregateEvent evt) => Log.Debug($"Received event from server: {evt.GetType().Name}");

    private void Dispatch(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        if (_journals.TryGetValue(envelop.AggregateAddress ?? "", out var journal))
        {
            if (journal.Handle(envelop, evt) && evt is not null) OnServerEvent?.Invoke(this, evt);
        }
        else if (evt is not null)
        {
            if (_kept.Count == MaxKept) _kept.RemoveAt(0);
            _kept.Add((envelop, evt));
        }
    }

    /// <summary>Whether the player has signed in elsewhere since this client loaded them.</summary>
    private bool IsDifferentSession(AggregateEventEnvelop envelop) =>
        !string.IsNullOrEmpty(envelop.SessionId) && envelop.SessionId != sessionId && envelop.SessionId != SessionInfo.EmptySession
        && envelop.AggregateAddress == _channelId && envelop.SequenceNumber > _lastKnown;

    /// <summary>Reads an envelope. Back ends send it directly, or in a binary envelope that names its type, like the event inside.</summary>
    private static AggregateEventEnvelop ReadEnvelop(byte[] document)
    {
        var root = Serializer.DeserializeFromBson<object>(document);
        if (root is BinaryObjectEnvelop named) document = named.Payload ?? [];
        return root as AggregateEventEnvelop ?? Serializer.DeserializeFromBson<AggregateEventEnvelop>(document)!;
    }

    private static IAggregateEvent? Read(AggregateEventEnvelop envelop)
    {
        try
        {
            return Serializer.FromBinary<IAggregateEvent>(envelop.Payload);
        }
        catch (Exception e)
        {
            Log.Error(new InvalidDataException($"Event {envelop.SequenceNumber} ({envelop.Type}) cannot be read.", e));
            return null;
        }
    }
}
