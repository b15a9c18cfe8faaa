using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>The client's copy of a duel. It begins empty and is built entirely from events.</summary>
public sealed class PvpClientAggregateJournal(TimeProvider time) : IAggregateJournal<PvpAggregate>, IServerEventHandler
{
    public PvpAggregate? Aggregate { get; private set; }
    public long Version => 0;
    public ISet<string> DirtyEvents { get; } = new HashSet<string>();

    /// <param name="aggregateAddress">Ignored: the first event names the duel.</param>
    public Task<PvpAggregate> Load(string aggregateAddress, CancellationToken cancellationToken = default) => Task.FromResult(Aggregate = new());

    public Task<AggregateEventEnvelop> Save(
        string aggregateAddress, string commandId, IAggregateEvent<PvpAggregate> evt, CancellationToken cancellationToken = default)
    {
        DirtyEvents.Add(commandId);
        return Task.FromResult(EventEnvelopes.Create(aggregateAddress, commandId, evt, time));
    }

    public Task Delete(string aggregateAddress, CancellationToken cancellationToken = default) =>
        Task.FromException(new NotSupportedException("Clients cannot delete duels."));

    public bool Handle(AggregateEventEnvelop envelop, IAggregateEvent? evt)
    {
        if (evt is not IAggregateEvent<PvpAggregate> change || DirtyEvents.Remove(envelop.CommandId ?? "")) return false;
        Aggregate!.Apply(change);
        return true;
    }
}
