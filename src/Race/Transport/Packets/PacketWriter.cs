using System.Buffers;
using System.Buffers.Binary;
using System.Text;
using FixMath;

namespace QVX.Net.Packets;

/// <summary>Writes race messages into a reusable buffer.</summary>
public sealed class PacketWriter
{
    private readonly ArrayBufferWriter<byte> _buffer = new(1024);

    public ReadOnlySpan<byte> Written => _buffer.WrittenSpan;

    /// <summary>Writes the hash of the message type's name, then the message's fields.</summary>
    public void WritePacket<T>(T packet) where T : IPacket<T>, new()
    {
        Write(PacketType<T>.Id);
        packet.Write(this);
    }

    public void Clear() => _buffer.ResetWrittenCount();

    public void Write(bool value) => Next(1)[0] = value ? (byte)1 : (byte)0;

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Next(sizeof(int)), value);

    public void Write(long value) => BinaryPrimitives.WriteInt64LittleEndian(Next(sizeof(long)), value);

    public void Write(ulong value) => BinaryPrimitives.WriteUInt64LittleEndian(Next(sizeof(ulong)), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Next(sizeof(float)), value);

    public void Write(Fix64 value) => Write(value.RawValue);

    public void Write(DateTime value) => Write(value.Ticks);

    public void Write(string? value)
    {
        int length = value is null ? 0 : Encoding.UTF8.GetByteCount(value);
        // 0 stands for an absent string, and also for one that is empty or too long to send. Other lengths are sent plus one.
        if (length is 0 or >= ushort.MaxValue)
        {
            WriteUInt16(0);
            return;
        }
        WriteUInt16((ushort)(length + 1));
        Encoding.UTF8.GetBytes(value, Next(length));
    }

    public void WriteArray(long[]? values)
    {
        WriteUInt16(checked((ushort)(values?.Length ?? 0)));
        Write(values.AsSpan());
    }

    public void Write(ReadOnlySpan<long> values)
    {
        foreach (long value in values) Write(value);
    }

    /// <summary>Writes the length, then the bytes.</summary>
    public void WriteArray(ReadOnlySpan<byte> values)
    {
        WriteUInt16(checked((ushort)values.Length));
        values.CopyTo(Next(values.Length));
    }

    private void WriteUInt16(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Next(sizeof(ushort)), value);

    private Span<byte> Next(int length)
    {
        var span = _buffer.GetSpan(length)[..length];
        _buffer.Advance(length);
        return span;
    }
}
