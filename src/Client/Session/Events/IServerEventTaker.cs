using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>A journal that takes the back end's events.</summary>
internal interface IServerEventTaker
{
    /// <summary>The number of the last event that was loaded.</summary>
    long Version { get; }

    /// <summary>Whether the event is news to those who listen.</summary>
    /// <param name="evt">Null for one that cannot be read.</param>
    bool Take(AggregateEventEnvelop envelop, IAggregateEvent? evt);
}
