using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>A journal that applies events from the back end.</summary>
internal interface IServerEventHandler
{
    /// <summary>The number of the last event that was loaded.</summary>
    long Version { get; }

    /// <summary>Applies an event. Returns whether it is new to listeners.</summary>
    /// <param name="evt">Null for one that cannot be read.</param>
    bool Handle(AggregateEventEnvelop envelop, IAggregateEvent? evt);
}
