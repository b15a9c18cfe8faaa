using QVX.Cloud.Shared.Aggregates;
using QVX.Serialization;

namespace QVX;

internal static class EventEnvelopes
{
    /// <summary>Creates the envelope of an event from this client. It has no number, since only the back end assigns them.</summary>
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
