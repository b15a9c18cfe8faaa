using Plugins.Vyro.Server.Packets;

namespace QVX.Tests;

public class InputPacketTests
{
    [Fact]
    public void An_input_takes_three_bytes()
    {
        var sent = new InputPacket(258, InputKeys.Accelerate | InputKeys.Nitro);
        var stream = new MemoryStream();
        sent.Serialize(new BinaryWriter(stream));
        Assert.Equal([2, 1, 0x14], stream.ToArray());

        stream.Position = 0;
        var received = new InputPacket();
        received.Deserialize(new BinaryReader(stream));
        Assert.Equal(sent, received);
    }
}
