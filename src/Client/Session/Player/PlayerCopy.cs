using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;

namespace QVX;

/// <summary>
/// The client's copy of a player. His own commands change it at once, the back end's events in the order of their numbers.
/// Where both met in another order there than here, only a new snapshot helps.
/// </summary>
/// <param name="bind">Brings a stored state to life.</param>
internal sealed class PlayerCopy(Func<StateSnapshot, GameContext> bind)
{
    /// <summary>Applied here, in this order; the back end's events for them have not come yet.</summary>
    private readonly List<OwnCommand> _own = [];

    /// <summary>What has come since a snapshot was asked for: it may be older than they are.</summary>
    private readonly SortedList<long, KeptEvent> _kept = [];

    private long _lastOwn, _lastOwnBeforeLoad;
    private bool _isLoading;

    private sealed record OwnCommand(long Number, string Id, byte[] Event);

    /// <param name="WasHeard">Who listens to the rules was told when it came.</param>
    private sealed record KeptEvent(AggregateEventEnvelop Envelop, bool WasHeard);

    /// <summary>Null before the first snapshot.</summary>
    public GameAggregate? Game { get; private set; }

    /// <summary>Of the last snapshot.</summary>
    public long Version { get; private set; } = -1;

    /// <summary>The number of the last event that the copy contains.</summary>
    public long Applied { get; private set; } = -1;

    /// <summary>It may differ from the back end's until the next snapshot.</summary>
    public bool IsDoubtful { get; set; }

    /// <summary>Ids of the commands whose events are still to come.</summary>
    public HashSet<string> Unanswered { get; } = [];

    /// <summary>Notes a command that is applied here on the player's word.</summary>
    /// <param name="evt">As it was before it was applied: it may have to be applied again.</param>
    public void NoteOwn(string commandId, byte[] evt)
    {
        if (Unanswered.Add(commandId)) _own.Add(new(++_lastOwn, commandId, evt));
    }

    /// <summary>The back end did not execute it.</summary>
    public void Refuse(string commandId)
    {
        if (TakeOwn(commandId)) IsDoubtful = true;
    }

    /// <summary>A snapshot is asked for now: commands up to here are in it, or were refused.</summary>
    public void BeginLoad()
    {
        (_isLoading, _lastOwnBeforeLoad) = (true, _lastOwn);
        _kept.Clear();
    }

    /// <summary>No snapshot came.</summary>
    public void EndLoad() => _isLoading = false;

    /// <summary>Whether the event is news to those who listen.</summary>
    /// <param name="evt">Null for one that cannot be read.</param>
    public bool Take(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        var isOwn = TakeOwn(envelop.CommandId);
        // A snapshot has brought it, but tells nobody that he was sent away from his club. What a command has done is known only where it is applied.
        if (envelop.SequenceNumber <= Applied) return !isOwn && evt is not (null or GameCommandExecutedEvent);
        var isNext = envelop.SequenceNumber == Applied + 1;
        IsDoubtful |= !isNext || evt is null;
        // Also before its turn, though the state is fetched anew then: whoever waits for just this one would wait in vain.
        var isHeard = !isOwn && evt is not null && Apply(evt);
        if (isNext) Applied++;
        if (_isLoading) _kept[envelop.SequenceNumber] = new(envelop, isHeard || isOwn);
        // It stands before them there, and behind them here.
        IsDoubtful |= isHeard && _own.Count > 0;
        return isHeard;
    }

    /// <summary>
    /// Begins anew from a snapshot, and repeats what it cannot contain yet: events that came meanwhile, then the player's
    /// own commands that were sent after it was asked for.
    /// </summary>
    public void Replace(AggregateStateSnapshot snapshot)
    {
        _isLoading = IsDoubtful = false;
        Version = Applied = snapshot.Version;
        // Complete before anybody sees it.
        var game = new GameAggregate { Address = snapshot.AggregateAddress };
        if (snapshot.State is StateSnapshot state) game.State = bind(state);
        Game = game;

        foreach (var own in _own.Where(own => own.Number <= _lastOwnBeforeLoad)) Unanswered.Remove(own.Id);
        _own.RemoveAll(own => own.Number <= _lastOwnBeforeLoad);
        foreach (var (number, kept) in _kept) Repeat(number, kept);
        _kept.Clear();
        foreach (var own in _own.ToArray())
            if (!Apply(Serializer.FromBinary<IAggregateEvent<GameAggregate>>(own.Event)!, isQuiet: true)) TakeOwn(own.Id);
    }

    private void Repeat(long number, KeptEvent kept)
    {
        if (number <= Applied) return;
        if (number != Applied + 1 || !TryRead(kept.Envelop, out var evt))
        {
            IsDoubtful = true;
            return;
        }
        Applied++;
        Apply(evt!, kept.WasHeard);
    }

    /// <summary>False when it cannot be applied. The copy may hold half of it then.</summary>
    private bool Apply(IAggregateEvent evt, bool isQuiet = false)
    {
        IsDoubtful |= evt is GameContextInitialized; // changed without a command that could be repeated here
        if (Game?.State is not { } state || evt is not IAggregateEvent<GameAggregate> change) return false;
        state.IsQuiet = isQuiet;
        try
        {
            state.TimeManager.Update();
            Game.Apply(change);
            return true;
        }
        catch (Exception e)
        {
            Log.Warning($"Failed to apply server event {evt.GetType().FullName}, fetching fresh state: {e.InnerException?.Message ?? e.Message}");
            IsDoubtful = true;
            return false;
        }
        finally
        {
            state.IsQuiet = false;
        }
    }

    private bool TakeOwn(string? commandId)
    {
        if (commandId is null || !Unanswered.Remove(commandId)) return false;
        _own.RemoveAll(own => own.Id == commandId);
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
