namespace QVX.Serialization;

/// <summary>A record that can be sent in a <see cref="BinaryObjectEnvelop"/>, which tells the receiver its type.</summary>
public interface IBinarySerializable;
