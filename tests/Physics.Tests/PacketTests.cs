/*
 * Checks the ring distance between sequence numbers and the byte layout of an input packet, by
 * writing one and reading it back.
 */
using Plugins.Vyro.Server.Packets;
using Vyro.Server.Packets;

namespace Physics.Tests;

public class PacketTests
{
    /// <summary>
    /// The ring has 1024 numbers: 5 - 1020 + 1024 = 9. Exactly half a ring counts as negative.
    /// </summary>
    [Theory]
    [InlineData(5, 1020, 9)]
    [InlineData(1020, 5, -9)]
    [InlineData(7, 7, 0)]
    [InlineData(512, 0, -512)]
    public void Sequence_numbers_run_in_a_ring(int a, int b, int distance) =>
        Assert.Equal(distance, NetworkGeneral.SeqDiff(a, b));

    [Fact]
    public void An_input_takes_three_bytes()
    {
        var sent = new InputPacket(258, InputKeys.Accelerate | InputKeys.Nitro);
        var stream = new MemoryStream();
        sent.Serialize(new BinaryWriter(stream));
        // 258 is 0x0102, written low byte first; the key flags take the third byte.
        Assert.Equal([2, 1, 0x14], stream.ToArray());

        stream.Position = 0;
        var received = new InputPacket();
        received.Deserialize(new BinaryReader(stream));
        Assert.Equal(sent, received);
    }
}
