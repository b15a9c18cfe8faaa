using Balance;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Remote;
using Vantra;

namespace QVX;

/// <summary>
/// Keeps the player's game as the back end has it, and fetches it anew wherever the two may have parted. Belongs to the game's
/// thread.
/// </summary>
/// <param name="time">For waits; the game itself goes by the back end's clock.</param>
public sealed class GameAggregateJournal(IAggregateRemoteClient remoteClient, BalanceDatabase balance, ClientServerTimeProvider clock, TimeProvider time)
    : IAggregateJournal<GameAggregate>, IServerEventTaker
{
    /// <summary>An event that has not come by then is lost.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan FirstPause = TimeSpan.FromSeconds(1), LongestPause = TimeSpan.FromSeconds(30);

    private readonly PlayerCopy _copy = new(state => new GameContext(state, balance, clock));
    private readonly List<(long Number, TaskCompletionSource<bool> Taken)> _waiting = [];
    private Task<GameAggregate>? _load, _nextLoad;
    private TaskCompletionSource<bool> _pause = new();
    private bool _isMending, _isOver;

    /// <summary>A state from the back end has taken the place of the one before.</summary>
    public event Action? Loaded;

    public IAggregateRemoteClient RemoteClient { get; } = remoteClient;
    public GameAggregate? Aggregate => _copy.Game;
    public long Version => _copy.Version;
    public ISet<string> DirtyEvents => _copy.Unanswered;

    /// <summary>A load that has not begun yet serves every further wish.</summary>
    public Task<GameAggregate> Load(string aggregateAddress, CancellationToken cancellationToken = default)
    {
        if (_nextLoad is not null) return _nextLoad;
        if (_load is { IsCompleted: false }) return _nextLoad = LoadAfter(_load, aggregateAddress);
        return _load = LoadNow(aggregateAddress);
    }

    /// <summary>Call it before the event is applied: it may have to be applied again, as it is now.</summary>
    public Task<AggregateEventEnvelop> Save(
        string aggregateAddress, string commandId, IAggregateEvent<GameAggregate> evt, CancellationToken cancellationToken = default)
    {
        var saved = EventEnvelopes.Create(aggregateAddress, commandId, evt, time);
        _copy.NoteOwn(commandId, saved.Payload!);
        return Task.FromResult(saved);
    }

    public Task Delete(string aggregateAddress, CancellationToken cancellationToken = default) =>
        Task.FromException(new NotSupportedException("A client deletes no player."));

    /// <summary>Takes back a command that the back end did not execute. Completes when the state is as if it had never been.</summary>
    public async Task Refuse(string commandId)
    {
        _copy.Refuse(commandId);
        if (_copy.IsDoubtful) await Load(Aggregate!.Address!);
    }

    /// <summary>Something may have happened that no event will tell of.</summary>
    public void Doubt()
    {
        if (Aggregate is null) return;
        _copy.IsDoubtful = true;
        AfterChange();
    }

    /// <summary>Somebody else plays.</summary>
    public void End() => _isOver = true;

    public bool Take(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        // Or a job that has ended there still runs here. What a load has brought already may be from before that clock was put right.
        if (envelop.SequenceNumber > _copy.Applied) clock.MoveTo(DateTimeOffset.FromUnixTimeMilliseconds(envelop.Timestamp).UtcDateTime);
        var isChanged = _copy.Take(envelop, evt);
        AfterChange();
        return isChanged;
    }

    /// <summary>Completes when the player's events up to a number are contained, if need be by a load.</summary>
    public async Task AwaitEvents(long number)
    {
        _pause.TrySetResult(true); // the back end answers again
        if (_copy.Applied >= number) return;
        var taken = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        _waiting.Add((number, taken));
        if (await Await(taken, Patience) || _copy.Applied >= number || _isOver) return;
        Log.Warning($"Event {number} has not come, fetching fresh state");
        // The call itself was done: it does not fail with this one.
        if (!(await Load(Aggregate!.Address!).TryExecute()).IsSuccess) Doubt();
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
        if (_copy.IsDoubtful && !_isMending) Mend().Forget();
    }

    /// <summary>Loads until nothing is in doubt any more. A load that is on its way already may do.</summary>
    private async Task Mend()
    {
        _isMending = true;
        var pause = FirstPause;
        while (_copy.IsDoubtful && !_isOver)
        {
            var load = await (_load is { IsCompleted: false } ? _load : Load(Aggregate!.Address!)).TryExecute();
            if (load.IsSuccess) continue;
            await Await(_pause = new(TaskCreationOptions.RunContinuationsAsynchronously), pause);
            pause = pause * 2 < LongestPause ? pause * 2 : LongestPause;
        }
        _isMending = false;
    }

    /// <summary>False when the time is over.</summary>
    private async Task<bool> Await(TaskCompletionSource<bool> source, TimeSpan limit)
    {
        using var end = time.CreateTimer(_ => source.TrySetResult(false), null, limit, Timeout.InfiniteTimeSpan);
        return await source.Task;
    }
}
