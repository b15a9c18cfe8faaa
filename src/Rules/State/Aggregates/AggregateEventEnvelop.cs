using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>An event on its way from the back end.</summary>
[Record]
public sealed class AggregateEventEnvelop : IBinarySerializable
{
    public string? Id { get; set; }
    public string? AggregateAddress { get; set; }

    /// <summary>The session that caused the event.</summary>
    public string? SessionId { get; set; }

    /// <summary>The position of the event in the log of its aggregate.</summary>
    public long SequenceNumber { get; set; }

    /// <summary>For logs only.</summary>
    public string? Type { get; set; }

    /// <summary>Unix milliseconds.</summary>
    public long Timestamp { get; set; }

    public string? CommandId { get; set; }

    /// <summary>As <see cref="Serializer.ToBinary"/> writes it.</summary>
    public byte[]? Payload { get; set; }
}

/// <summary>The current state of an aggregate in the back end.</summary>
[Record]
public sealed class AggregateStateSnapshot
{
    public string? AggregateAddress { get; set; }
    public long Version { get; set; }
    public object? State { get; set; }
}

/// <summary>Requests an <see cref="AggregateStateSnapshot"/>.</summary>
[Record]
public class AggregateLoadQuery
{
    public string? AggregateAddress { get; set; }
}

public sealed class AggregateLoadQuery<TAggregate> : AggregateLoadQuery;
