using System.Collections;
using System.Numerics;

namespace QVX.Net.Packets;

/// <summary>Serializes further types in messages.</summary>
public static class Extensions
{
    /// <summary>Writes the matrix in row-major order.</summary>
    public static void Write(this PacketWriter writer, Matrix4x4 value)
    {
        for (int row = 0; row < 4; row++)
        {
            for (int column = 0; column < 4; column++) writer.Write(value[row, column]);
        }
    }

    public static Matrix4x4 ReadMatrix4x4(this ref PacketReader reader)
    {
        var value = default(Matrix4x4);
        for (int row = 0; row < 4; row++)
        {
            for (int column = 0; column < 4; column++) value[row, column] = reader.ReadSingle();
        }
        return value;
    }

    public static void Write(this PacketWriter writer, Vector3 value)
    {
        writer.Write(value.X);
        writer.Write(value.Y);
        writer.Write(value.Z);
    }

    public static Vector3 ReadVector3(this ref PacketReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());

    public static void Write(this PacketWriter writer, BitArray value)
    {
        var bytes = new byte[(value.Length + 7) / 8];
        value.CopyTo(bytes, 0);
        writer.WriteArray(bytes);
    }

    /// <summary>Reads whole bytes, so the result may be longer than the array that was written.</summary>
    public static BitArray ReadBitArray(this ref PacketReader reader) => new(reader.ReadByteArray());
}
