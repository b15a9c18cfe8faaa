namespace QVX.Net.Packets;

/// <summary>How a message type is named on the wire and which channel carries it.</summary>
public static class PacketType<T> where T : IPacket<T>, new()
{
    public static readonly ulong Id = PacketTypes.HashName(typeof(T).FullName!);

    public static readonly byte Channel = PacketTypes.ChannelOf(typeof(T));
}

public static class PacketTypes
{
    /// <summary>
    /// A type's index is its channel. "Reliable sequenced" keeps only the newest message of a channel, whatever its type, so two
    /// types in one channel would overwrite each other. Both ends must have the same order, so only append new types.
    /// </summary>
    private static readonly Type[] Channels =
    [
        typeof(SyncTimePacket), typeof(AuthPacket), typeof(ServerReadyPacket), typeof(RaceParametersPacket),
        typeof(ReadyPacket), typeof(LaunchPacket), typeof(ServerTick), typeof(ServerStateForFirstCar),
        typeof(ServerStateForSecondCar), typeof(CarControlPacket), typeof(CarBurnoutPacket), typeof(CarAccelPacket),
        typeof(StartRpmSynchronizer), typeof(StartRpmReceived), typeof(FinishPacket), typeof(RaceFinishedPacket),
    ];

    public static byte ChannelCount => (byte)Channels.Length;

    internal static byte ChannelOf(Type type)
    {
        int channel = Array.IndexOf(Channels, type);
        return channel >= 0 ? (byte)channel : throw new ArgumentException($"{type} is not a packet of the race protocol");
    }

    /// <summary>64-bit FNV-1a over the UTF-16 units of the name.</summary>
    internal static ulong HashName(string name)
    {
        ulong hash = 0xCBF29CE484222325;
        foreach (char unit in name) hash = (hash ^ unit) * 0x100000001B3;
        return hash;
    }
}
