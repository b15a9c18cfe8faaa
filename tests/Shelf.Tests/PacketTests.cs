using System.Collections;
using System.Numerics;
using QVX.Net.Packets;

namespace QVX.Tests;

public class PacketTests
{
    [Fact]
    public void TheBytesOfPlacesAndFlagsStayTheSame()
    {
        var matrix = Matrix4x4.CreateTranslation(1, 2, 3);
        var writer = new PacketWriter();
        writer.Write(matrix);
        writer.Write(new Vector3(1, 2, 3));
        writer.Write(new BitArray([true, false, false, false, false, false, false, true, false, true]));
        string zero = new('0', 8), one = "0000803f", two = "00000040", three = "00004040";
        string Row(int place) => string.Concat(Enumerable.Range(0, 4).Select(i => i == place ? one : zero));
        Assert.Equal(Row(0) + Row(1) + Row(2) + one + two + three + one + one + two + three + "02008102", Convert.ToHexStringLower(writer.Written));

        var reader = new PacketReader(writer.Written);
        Assert.Equal(matrix, reader.ReadMatrix4x4());
        Assert.Equal(new Vector3(1, 2, 3), reader.ReadVector3());
        Assert.Equal([0, 7, 9], reader.ReadBitArray().Cast<bool>().Index().Where(bit => bit.Item).Select(bit => bit.Index));
    }
}
