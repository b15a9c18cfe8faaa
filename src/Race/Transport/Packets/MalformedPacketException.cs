namespace QVX.Net.Packets;

/// <summary>Received bytes are no message of the race protocol.</summary>
public sealed class MalformedPacketException(string message) : Exception(message);
