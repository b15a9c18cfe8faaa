using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>Passes each message in a datagram to its handler.</summary>
public sealed class PacketDispatcher
{
    private delegate void Handler(ref PacketReader reader, IRacePeer peer);

    private readonly Dictionary<ulong, Handler> _handlers = [];

    public void Subscribe<T>(Action<T, IRacePeer> handler) where T : IPacket<T>, new() =>
        _handlers[PacketType<T>.Id] = (ref PacketReader reader, IRacePeer peer) => handler(T.Read(ref reader), peer);

    public void Unsubscribe<T>() where T : IPacket<T>, new() => _handlers.Remove(PacketType<T>.Id);

    public void Dispatch(ReadOnlySpan<byte> data, IRacePeer peer)
    {
        var reader = new PacketReader(data);
        while (reader.BytesLeft > 0)
        {
            ulong id = reader.ReadUInt64();
            if (!_handlers.TryGetValue(id, out var handler)) throw new MalformedPacketException($"unknown packet type {id:x16}");
            handler(ref reader, peer);
        }
    }
}
