using LiteNetLib.Utils;
using QVX.Race;

namespace QVX.Tests;

public class RaceDataTests
{
    [Fact]
    public void ACarSnapshotIsAlsoReadFromShorterRecords()
    {
        var written = new RaceData { Version = 3, StartTime = -5, Velocity = 51.5f, Gear = 4, RPM = 7100, SmileType = SmileType.EngineCrashed, Smoke = true, Acceleration = .5f };
        var writer = new NetDataWriter();
        written.ToBytes(writer);
        var bytes = writer.CopyData();
        Assert.Equal((49, 7), (bytes.Length, bytes[43]));

        var whole = new RaceData();
        whole.FromBytes(new NetDataReader(bytes));
        Assert.Equivalent(written, whole);

        var old = new RaceData { Smoke = true, Acceleration = 1 };
        old.FromBytes(new NetDataReader(bytes[..44]));
        Assert.Equal((true, 0f), (old.Smoke, old.Acceleration));
    }
}
