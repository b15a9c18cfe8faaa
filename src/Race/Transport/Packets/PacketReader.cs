using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;
using FixMath;

namespace QVX.Net.Packets;

/// <summary>
/// Reads race messages from received bytes. Every length is checked against the bytes
/// left, so that a forged length cannot allocate memory.
/// </summary>
public ref struct PacketReader(ReadOnlySpan<byte> data)
{
    private ReadOnlySpan<byte> _rest = data;

    public readonly int BytesLeft => _rest.Length;

    public bool ReadBoolean() => Take(1)[0] == 1;

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));

    public long ReadInt64() => BinaryPrimitives.ReadInt64LittleEndian(Take(sizeof(long)));

    public ulong ReadUInt64() => BinaryPrimitives.ReadUInt64LittleEndian(Take(sizeof(ulong)));

    public float ReadSingle() => BinaryPrimitives.ReadSingleLittleEndian(Take(sizeof(float)));

    public Fix64 ReadFix64() => Fix64.FromRaw(ReadInt64());

    public DateTime ReadDateTime()
    {
        long ticks = ReadInt64();
        if (ticks < 0 || ticks > DateTime.MaxValue.Ticks) throw new MalformedPacketException($"{ticks} ticks are outside the range of dates");
        return new DateTime(ticks, DateTimeKind.Utc);
    }

    /// <summary>Reads a string. Its length is sent plus one; 0 stands for an absent string, which is read as an empty one.</summary>
    public string ReadString()
    {
        int length = BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)));
        return length == 0 ? "" : Encoding.UTF8.GetString(Take(length - 1));
    }

    public long[] ReadInt64Array() => ReadInt64s(BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort))));

    public byte[] ReadByteArray() => Take(BinaryPrimitives.ReadUInt16LittleEndian(Take(sizeof(ushort)))).ToArray();

    public long[] ReadInt64s(int count)
    {
        RequireItems(count, sizeof(long));
        var values = new long[count];
        var bytes = Take(count * sizeof(long));
        if (BitConverter.IsLittleEndian) bytes.CopyTo(MemoryMarshal.AsBytes(values.AsSpan()));
        else for (int i = 0; i < count; i++) values[i] = BinaryPrimitives.ReadInt64LittleEndian(bytes[(i * sizeof(long))..]);
        return values;
    }

    /// <summary>Reads the length of a list whose items take at least <paramref name="smallestItem"/> bytes each.</summary>
    public int ReadCount(int smallestItem)
    {
        int count = ReadInt32();
        RequireItems(count, smallestItem);
        return count;
    }

    private readonly void RequireItems(int count, int smallestItem)
    {
        if (count < 0 || count > _rest.Length / smallestItem)
            throw new MalformedPacketException($"{count} items do not fit into the remaining {_rest.Length} bytes");
    }

    private ReadOnlySpan<byte> Take(int length)
    {
        if (length > _rest.Length) throw new MalformedPacketException($"expected {length} bytes, but only {_rest.Length} are left");
        var taken = _rest[..length];
        _rest = _rest[length..];
        return taken;
    }
}
