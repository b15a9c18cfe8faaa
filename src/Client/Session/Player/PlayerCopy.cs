using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;

namespace QVX;

/// <summary>
/// The client's copy of a player. The player's own commands change it at once, the back end's events in the order of their numbers.
/// If the back end has applied them in another order, the copy is stale and needs a new snapshot.
/// </summary>
/// <param name="bind">Creates a game from a stored state.</param>
internal sealed class PlayerCopy(Func<StateSnapshot, GameContext> bind)
{
    /// <summary>The player's commands, in the order in which they were applied here, whose events have not arrived yet.</summary>
    private readonly List<PendingCommand> _pending = [];

    /// <summary>Events that have arrived since a snapshot was requested: the snapshot may be older than they are.</summary>
    private readonly SortedList<long, KeptEvent> _kept = [];

    private long _lastPending, _lastPendingBeforeLoad;
    private bool _isLoading;

    private sealed record PendingCommand(long Number, string Id, byte[] Event);

    /// <param name="WasHeard">Whether listeners were notified when it arrived.</param>
    private sealed record KeptEvent(AggregateEventEnvelop Envelop, bool WasHeard);

    /// <summary>Null before the first snapshot.</summary>
    public GameAggregate? Game { get; private set; }

    /// <summary>The version of the latest snapshot.</summary>
    public long Version { get; private set; } = -1;

    /// <summary>The number of the last event that the copy contains.</summary>
    public long Applied { get; private set; } = -1;

    /// <summary>Whether the copy may differ from the back end's until the next snapshot.</summary>
    public bool IsStale { get; set; }

    /// <summary>Ids of the commands whose events have not arrived yet.</summary>
    public HashSet<string> PendingCommandIds { get; } = [];

    /// <summary>Records a command that is applied here before the back end has confirmed it.</summary>
    /// <param name="evt">The event as it was before it was applied, since it may have to be applied again.</param>
    public void AddPending(string commandId, byte[] evt)
    {
        if (PendingCommandIds.Add(commandId)) _pending.Add(new(++_lastPending, commandId, evt));
    }

    /// <summary>Marks the copy as stale, because the back end has refused the command.</summary>
    public void Refuse(string commandId)
    {
        if (RemovePending(commandId)) IsStale = true;
    }

    /// <summary>Call it when a snapshot is requested: it will contain all commands up to now that were not refused.</summary>
    public void BeginLoad()
    {
        (_isLoading, _lastPendingBeforeLoad) = (true, _lastPending);
        _kept.Clear();
    }

    /// <summary>Call it when the request has ended, even without a snapshot.</summary>
    public void EndLoad() => _isLoading = false;

    /// <summary>Applies an event. Returns whether it is new to listeners.</summary>
    /// <param name="evt">Null for one that cannot be read.</param>
    public bool Take(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        var isOwn = RemovePending(envelop.CommandId);
        // A snapshot contains it already, but does not notify listeners, for example of a kick from the club. Events of commands are
        // skipped: their results are only known where they are applied.
        if (envelop.SequenceNumber <= Applied) return !isOwn && evt is not (null or GameCommandExecutedEvent);
        var isNext = envelop.SequenceNumber == Applied + 1;
        IsStale |= !isNext || evt is null;
        // Applied even if events before it are missing and the state is reloaded: callers may be waiting for exactly this one.
        var isHeard = !isOwn && evt is not null && Apply(evt);
        if (isNext) Applied++;
        if (_isLoading) _kept[envelop.SequenceNumber] = new(envelop, isHeard || isOwn);
        // The back end has applied it before the pending commands, this copy after them.
        IsStale |= isHeard && _pending.Count > 0;
        return isHeard;
    }

    /// <summary>
    /// Replaces the state by a snapshot, and applies again what it cannot contain yet: events that have arrived since, then the
    /// player's own commands that were sent after it was requested.
    /// </summary>
    public void Replace(AggregateStateSnapshot snapshot)
    {
        _isLoading = IsStale = false;
        Version = Applied = snapshot.Version;
        // Assigned only once it is complete.
        var game = new GameAggregate { Address = snapshot.AggregateAddress };
        if (snapshot.State is StateSnapshot state) game.State = bind(state);
        // Test drives are known only here.
        foreach (var car in game.State?.Cars ?? [])
            if (Game?.State?.Cars.Find(former => former.Id == car.Id) is { } former) car.State.ContinueTestsOf(former.State);
        Game = game;

        foreach (var own in _pending.Where(own => own.Number <= _lastPendingBeforeLoad)) PendingCommandIds.Remove(own.Id);
        _pending.RemoveAll(own => own.Number <= _lastPendingBeforeLoad);
        foreach (var (number, kept) in _kept) Repeat(number, kept);
        _kept.Clear();
        foreach (var own in _pending.ToArray())
            if (!Apply(Serializer.FromBinary<IAggregateEvent<GameAggregate>>(own.Event)!, isQuiet: true)) RemovePending(own.Id);
    }

    private void Repeat(long number, KeptEvent kept)
    {
        if (number <= Applied) return;
        if (number != Applied + 1 || !TryRead(kept.Envelop, out var evt))
        {
            IsStale = true;
            return;
        }
        Applied++;
        Apply(evt!, kept.WasHeard);
    }

    /// <summary>Applies an event. Returns false after an error; the copy may then contain half of the change.</summary>
    private bool Apply(IAggregateEvent evt, bool isQuiet = false)
    {
        IsStale |= evt is GameContextInitialized; // changed without a command that could be repeated here
        if (Game?.State is not { } state || evt is not IAggregateEvent<GameAggregate> change) return false;
        state.SuppressEvents = isQuiet;
        try
        {
            state.TimeManager.Update();
            Game.Apply(change);
            return true;
        }
        catch (Exception e)
        {
            Log.Warning($"Failed to apply server event {evt.GetType().FullName}, fetching fresh state: {e.InnerException?.Message ?? e.Message}");
            IsStale = true;
            return false;
        }
        finally
        {
            state.SuppressEvents = false;
        }
    }

    private bool RemovePending(string? commandId)
    {
        if (commandId is null || !PendingCommandIds.Remove(commandId)) return false;
        _pending.RemoveAll(own => own.Id == commandId);
        return true;
    }

    private static bool TryRead(AggregateEventEnvelop envelop, out IAggregateEvent? evt)
    {
        try
        {
            evt = Serializer.FromBinary<IAggregateEvent>(envelop.Payload);
            return evt is not null;
        }
        catch (Exception e)
        {
            Log.Error(e);
            evt = null;
            return false;
        }
    }
}
