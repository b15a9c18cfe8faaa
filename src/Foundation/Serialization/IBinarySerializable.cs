namespace QVX.Serialization;

/// <summary>A record that may travel in a binary envelope, which names its type to the receiver.</summary>
public interface IBinarySerializable;
