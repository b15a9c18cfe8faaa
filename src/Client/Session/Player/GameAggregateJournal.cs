using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

/// <summary>
/// Keeps the player's game in sync with the back end, and reloads it whenever the two may differ. For the game's thread only.
/// </summary>
/// <param name="time">Used for timeouts; the game itself follows the back end's clock.</param>
public sealed class GameAggregateJournal(IAggregateRemoteClient remoteClient, BalanceDatabase balance, ClientServerTimeProvider clock, TimeProvider time)
    : IAggregateJournal<GameAggregate>, IServerEventHandler
{
    /// <summary>An event that has not arrived within this time counts as lost.</summary>
    private static readonly TimeSpan EventTimeout = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan FirstPause = TimeSpan.FromSeconds(1), LongestPause = TimeSpan.FromSeconds(30);

    private readonly PlayerCopy _copy = new(state => new GameContext(state, balance, clock));
    private readonly List<(long Number, TaskCompletionSource<bool> Taken)> _waiting = [];
    private Task<GameAggregate>? _load, _nextLoad;
    private TaskCompletionSource<bool> _pause = new();
    private bool _isResyncing, _isOver;

    /// <summary>Raised when a state from the back end has replaced the one before.</summary>
    public event Action? Loaded;

    public IAggregateRemoteClient RemoteClient { get; } = remoteClient;
    public GameAggregate? Aggregate => _copy.Game;
    public long Version => _copy.Version;
    public ISet<string> DirtyEvents => _copy.PendingCommandIds;

    /// <summary>Loads the state. Calls made during a load share one further load, which begins after it.</summary>
    public Task<GameAggregate> Load(string aggregateAddress, CancellationToken cancellationToken = default)
    {
        if (_nextLoad is not null) return _nextLoad;
        if (_load is { IsCompleted: false }) return _nextLoad = LoadAfter(_load, aggregateAddress);
        return _load = LoadNow(aggregateAddress);
    }

    /// <summary>Records an event. Call it before the event is applied, because after a reload it is applied again as it was then.</summary>
    public Task<AggregateEventEnvelop> Save(
        string aggregateAddress, string commandId, IAggregateEvent<GameAggregate> evt, CancellationToken cancellationToken = default)
    {
        var saved = EventEnvelopes.Create(aggregateAddress, commandId, evt, time);
        _copy.AddPending(commandId, saved.Payload!);
        return Task.FromResult(saved);
    }

    public Task Delete(string aggregateAddress, CancellationToken cancellationToken = default) =>
        Task.FromException(new NotSupportedException("Clients cannot delete players."));

    /// <summary>Rolls back a command that the back end has refused. Completes when the state no longer contains it.</summary>
    public async Task RollBack(string commandId)
    {
        _copy.Refuse(commandId);
        if (_copy.IsStale) await Load(Aggregate!.Address!);
    }

    /// <summary>Marks the state as stale, because something may have changed without an event.</summary>
    public void MarkStale()
    {
        if (Aggregate is null) return;
        _copy.IsStale = true;
        AfterChange();
    }

    /// <summary>Stops syncing, because another player signs in or the game ends.</summary>
    public void End() => _isOver = true;

    public bool Handle(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        // Otherwise a job that has ended there would still run here. Events that a load already contained may predate a clock correction.
        if (envelop.SequenceNumber > _copy.Applied) clock.MoveTo(DateTimeOffset.FromUnixTimeMilliseconds(envelop.Timestamp).UtcDateTime);
        var isChanged = _copy.Take(envelop, evt);
        AfterChange();
        return isChanged;
    }

    /// <summary>Waits until the state contains the player's events up to a number. If they do not arrive, reloads it.</summary>
    public async Task AwaitEvents(long number)
    {
        _pause.TrySetResult(true); // the back end answers again, so a pending reload need not wait
        if (_copy.Applied >= number) return;
        var taken = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        _waiting.Add((number, taken));
        if (await Await(taken, EventTimeout) || _copy.Applied >= number || _isOver) return;
        Log.Warning($"Event {number} has not come, fetching fresh state");
        // The call that waits for this has succeeded, so it must not fail here.
        if (!(await Load(Aggregate!.Address!).TryExecute()).IsSuccess) MarkStale();
    }

    private async Task<GameAggregate> LoadAfter(Task load, string address)
    {
        await load.TryExecute();
        _nextLoad = null;
        return await (_load = LoadNow(address));
    }

    private async Task<GameAggregate> LoadNow(string address)
    {
        _copy.BeginLoad();
        try
        {
            _copy.Replace(await RemoteClient.Load(address));
        }
        finally
        {
            _copy.EndLoad();
        }
        Loaded?.Invoke();
        AfterChange();
        return Aggregate!;
    }

    private void AfterChange()
    {
        foreach (var (_, taken) in _waiting.Where(entry => entry.Number <= _copy.Applied)) taken.TrySetResult(true);
        _waiting.RemoveAll(entry => entry.Taken.Task.IsCompleted);
        if (_copy.IsStale && !_isResyncing) Resync().Forget();
    }

    /// <summary>Reloads until the state is no longer stale. A load that is already running may be enough.</summary>
    private async Task Resync()
    {
        _isResyncing = true;
        var pause = FirstPause;
        while (_copy.IsStale && !_isOver)
        {
            var load = await (_load is { IsCompleted: false } ? _load : Load(Aggregate!.Address!)).TryExecute();
            if (load.IsSuccess) continue;
            await Await(_pause = new(TaskCreationOptions.RunContinuationsAsynchronously), pause);
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
        _isResyncing = false;
    }

    /// <summary>Returns false after a timeout.</summary>
    private async Task<bool> Await(TaskCompletionSource<bool> source, TimeSpan limit)
    {
        using var end = time.CreateTimer(_ => source.TrySetResult(false), null, limit, Timeout.InfiniteTimeSpan);
        return await source.Task;
    }
}
