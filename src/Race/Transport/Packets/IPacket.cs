namespace QVX.Net.Packets;

/// <summary>A message of the race protocol: its fields in wire order. A message without fields leaves both operations as they are.</summary>
public interface IPacket<TSelf> where TSelf : IPacket<TSelf>, new()
{
    void Write(PacketWriter writer) { }

    static virtual TSelf Read(ref PacketReader reader) => new();
}
