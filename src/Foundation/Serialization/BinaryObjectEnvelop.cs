namespace QVX.Serialization;

/// <summary>A record together with the name of its type, for receivers that do not know the type in advance.</summary>
[Record(RecordModule.Serialization)]
public struct BinaryObjectEnvelop
{
    public string? Type { get; set; }
    public byte[]? Payload { get; set; }
}
