using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX;

internal static class EventEnvelopes
{
    /// <summary>For an event that this client made itself; the back end alone gives numbers.</summary>
    public static AggregateEventEnvelop Create(string aggregateAddress, string commandId, IAggregateEvent evt, TimeProvider time) => new()
    {
        AggregateAddress = aggregateAddress,
        CommandId = commandId,
        SequenceNumber = -1,
        Timestamp = time.GetUtcNow().ToUnixTimeMilliseconds(),
        Type = evt.GetType().FullName,
        Payload = Serializer.ToBinary(evt),
    };
}
