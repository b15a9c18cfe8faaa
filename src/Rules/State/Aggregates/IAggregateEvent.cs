using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>A change of an aggregate, which is applied to every copy.</summary>
public interface IAggregateEvent : IBinarySerializable;

/// <summary>Names the aggregate that the event belongs to.</summary>
public interface IAggregateEvent<TAggregate> : IAggregateEvent;

/// <summary>Stores one aggregate and the log of its events.</summary>
public interface IAggregateJournal<TAggregate> where TAggregate : IAggregate
{
    /// <summary>Null until <see cref="Load"/>.</summary>
    TAggregate? Aggregate { get; }

    long Version { get; }

    /// <summary>Ids of the commands that were already applied here; their events are not applied again when they arrive.</summary>
    ISet<string> DirtyEvents { get; }

    Task<TAggregate> Load(string aggregateAddress, CancellationToken cancellationToken);
    Task<AggregateEventEnvelop> Save(string aggregateAddress, string commandId, IAggregateEvent<TAggregate> evt, CancellationToken cancellationToken);
    Task Delete(string aggregateAddress, CancellationToken cancellationToken);
}

/// <summary>Delivers the back end's events to the aggregates.</summary>
public interface IAggregateEventSubscription : IDisposable
{
    event EventHandler<IAggregateEvent>? OnServerEvent;

    /// <summary>Raised when the player has signed in elsewhere.</summary>
    event EventHandler? OnAnotherSessionStarted;

    Task StartListening(string channelId);
    Task<TEvent> WaitFor<TEvent>(string commandId, CancellationToken cancellationToken) where TEvent : IAggregateEvent;
    void SubscribeAggregate<TAggregate>(string address, IAggregateJournal<TAggregate> journal) where TAggregate : IAggregate;
    void UnsubscribeAggregate(string address);
}
