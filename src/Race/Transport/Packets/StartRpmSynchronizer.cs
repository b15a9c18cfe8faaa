namespace QVX.Net.Packets;

/// <summary>
/// The accelerator pedal while a car holds its revs on the line: one sample a tick, position 0 being the tick at which the cars
/// move to the start. A client fills it and sends what the server has not acknowledged; the server merges what arrives.
/// </summary>
public sealed class StartRpmSynchronizer : IPacket<StartRpmSynchronizer>
{
    public const int MaxAccelSend = 128;

    private readonly long[] _acceleration;

    public StartRpmSynchronizer() : this(0) { }

    public StartRpmSynchronizer(int size) : this(new long[size]) { }

    private StartRpmSynchronizer(long[] acceleration) => _acceleration = acceleration;

    /// <summary>The tick of the newest sample; 0 while there is none.</summary>
    public long Tick { get; set; }

    /// <summary>The first position that still has to be sent; in a received part, its first position.</summary>
    public int StartIndex { get; private set; }

    /// <summary>The end of the written positions, exclusive.</summary>
    public int EndIndex { get; private set; }

    public int Count => _acceleration.Length;

    public int CountActive => _acceleration.Count(value => value != 0);

    public void SetAccel(long tick, long value)
    {
        if (tick < 0 || tick >= Count) return;
        _acceleration[tick] = value;
        EndIndex = Math.Max(EndIndex, (int)tick + 1);
    }

    public long? GetAccel(long tick) => tick >= 0 && tick < Count ? _acceleration[tick] : null;

    /// <summary>Merges a received part. A part that is older than the latest one is ignored, because it must not overwrite newer samples.</summary>
    public void Merge(StartRpmSynchronizer part)
    {
        if (part.Tick <= Tick) return;
        Tick = part.Tick;
        EndIndex = part.EndIndex;
        for (int i = 0; i < part.Count; i++)
        {
            long position = (long)part.StartIndex + i;
            if (position >= 0 && position < Count) _acceleration[position] = part._acceleration[i];
        }
    }

    /// <summary>Marks all samples before <paramref name="packetReceivedIndex"/> as received by the server.</summary>
    public void ReceivedIndex(int packetReceivedIndex) => StartIndex = packetReceivedIndex;

    public override string ToString() => $"Accels [{string.Join(", ", _acceleration)}]";

    public void Write(PacketWriter writer)
    {
        int count = Math.Clamp(EndIndex - StartIndex, 0, MaxAccelSend);
        writer.Write(Tick);
        writer.Write(StartIndex);
        writer.Write(count);
        writer.Write(_acceleration.AsSpan(StartIndex, count));
    }

    public static StartRpmSynchronizer Read(ref PacketReader reader)
    {
        long tick = reader.ReadInt64();
        int start = reader.ReadInt32();
        int count = reader.ReadCount(sizeof(long));
        if (count > MaxAccelSend || start < 0 || start > int.MaxValue - MaxAccelSend)
            throw new MalformedPacketException($"{count} start samples at position {start} are out of range");
        return new StartRpmSynchronizer(reader.ReadInt64s(count)) { Tick = tick, StartIndex = start, EndIndex = start + count };
    }
}

/// <summary>The server has merged the samples before <paramref name="ReceivedIndex"/>.</summary>
public record struct StartRpmReceived(int ReceivedIndex) : IPacket<StartRpmReceived>
{
    public readonly void Write(PacketWriter writer) => writer.Write(ReceivedIndex);

    public static StartRpmReceived Read(ref PacketReader reader) => new(reader.ReadInt32());
}
