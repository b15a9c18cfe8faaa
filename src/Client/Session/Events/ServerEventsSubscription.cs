using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using Vantra;

namespace QVX;

/// <summary>What the back end tells one player by itself: brought to the journals, to listeners, and to whoever waits for it.</summary>
/// <param name="sessionId">Of this run of the game.</param>
/// <param name="signInAgain">See <see cref="MessagePoll"/>.</param>
/// <param name="resumed">See <see cref="MessagePoll"/>.</param>
public sealed class ServerEventsSubscription(IBackEndLink link, TimeProvider time, string sessionId, Func<Task<bool>>? signInAgain = null, Action? resumed = null)
    : IAggregateEventSubscription
{
    /// <summary>Events of duels that nobody follows yet.</summary>
    private const int MaxKept = 64;

    private readonly Dictionary<string, IServerEventTaker> _journals = [];
    private readonly Dictionary<string, MessagePoll> _polls = [];
    private readonly List<(AggregateEventEnvelop Envelop, IAggregateEvent Event)> _kept = [];
    private readonly EventWaiters _waiters = new();
    private string? _channelId;
    private long _lastKnown;

    /// <summary>Each that is news, in the order in which they came.</summary>
    public event EventHandler<IAggregateEvent>? OnServerEvent;

    public event EventHandler? OnAnotherSessionStarted;

    /// <summary>Messages from before belong to an earlier run.</summary>
    public DateTime Since { get; set; } = DateTime.MinValue;

    /// <summary>From now on nothing is missed; <see cref="StartListening"/> brings it.</summary>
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

    /// <summary>What has come for the address already is taken at once, in the order in which it happened.</summary>
    public void SubscribeAggregate<TAggregate>(string address, IAggregateJournal<TAggregate> journal) where TAggregate : IAggregate
    {
        if (!_journals.TryAdd(address, (IServerEventTaker)journal)) return;
        var early = _kept.Where(kept => kept.Envelop.AggregateAddress == address).OrderBy(kept => kept.Envelop.SequenceNumber).ToArray();
        _kept.RemoveAll(kept => kept.Envelop.AggregateAddress == address);
        foreach (var (envelop, evt) in early) Bring(envelop, evt);
    }

    public void UnsubscribeAggregate(string address) => _journals.Remove(address);

    /// <summary>The next event of exactly this type. Begin to wait before you ask for what causes it.</summary>
    /// <param name="commandId">Of the command that it answers; null for any.</param>
    public Task<TEvent> WaitFor<TEvent>(string? commandId, CancellationToken cancellationToken) where TEvent : IAggregateEvent =>
        _waiters.WaitFor<TEvent>(commandId, null, cancellationToken);

    /// <summary>The next event of exactly this type that one aggregate tells: a duel that was given up may still tell something.</summary>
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
        // Whoever signs in elsewhere at the same moment comes behind this, also when the load has brought both.
        if (envelop.SessionId == sessionId && envelop.AggregateAddress == _channelId) _lastKnown = Math.Min(_lastKnown, envelop.SequenceNumber);
        if (IsDifferentSession(envelop))
        {
            Log.Error($"Different session detect: {envelop.SessionId} != {sessionId}, type: {envelop.Type}!");
            Stop();
            OnAnotherSessionStarted?.Invoke(this, EventArgs.Empty);
            return;
        }

        var evt = Read(envelop);
        Bring(envelop, evt);
        if (evt is null) return;
        _waiters.ReleaseWaiters(envelop.CommandId, envelop.AggregateAddress, evt);
        LogServerEvent(evt);
    }

    private static void LogServerEvent(IAggregateEvent evt) => Log.Debug($"Received event from server: {evt.GetType().Name}");

    private void Bring(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        if (_journals.TryGetValue(envelop.AggregateAddress ?? "", out var journal))
        {
            if (journal.Take(envelop, evt) && evt is not null) OnServerEvent?.Invoke(this, evt);
        }
        else if (evt is not null)
        {
            if (_kept.Count == MaxKept) _kept.RemoveAt(0);
            _kept.Add((envelop, evt));
        }
    }

    /// <summary>Whether the player has signed in elsewhere since this game loaded him.</summary>
    private bool IsDifferentSession(AggregateEventEnvelop envelop) =>
        !string.IsNullOrEmpty(envelop.SessionId) && envelop.SessionId != sessionId && envelop.SessionId != SessionInfo.EmptySession
        && envelop.AggregateAddress == _channelId && envelop.SequenceNumber > _lastKnown;

    /// <summary>Back ends send it as it is, or in a binary envelope that names its type, like the event inside.</summary>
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
