using FixMath;
using QVX.Net;
using QVX.Net.Packets;

namespace QVX.Tests.Transport;

/// <summary>Other versions of the game depend on the exact bytes: any change breaks races with them.</summary>
public class PacketTests
{
    private static readonly DateTime Noon = new(638712864000000000, DateTimeKind.Utc);

    [Fact]
    public void TheBytesOfEveryMessageStayTheSame()
    {
        Check(new SyncTimePacket(Noon, Noon.AddTicks(1), default), "f433cb71a8c78be50040313cf729dd080140313cf729dd080000000000000000");
        Check(new AuthPacket("ä1", true), "1c8d01fff30c98f10400c3a43101");
        Check(new ServerReadyPacket(), "68ce0c93c603eddd");
        Check(new ReadyPacket(), "69fa9b993480c1fa");
        Check(new LaunchPacket(650, 1650, 1150, 1400, 1651),
            "5521bdd2b905b56b8a0200000000000072060000000000007e0400000000000078050000000000007306000000000000");
        Check(new ServerTick(0), "c0629b579ba2aead0000000000000000");
        Check(new ServerStateForFirstCar(new CarServerState(700, 690, new CarState([1, -2]))),
            "d9f6728ab0dcd7edbc02000000000000b20200000000000002000100000000000000feffffffffffffff");
        Check(new ServerStateForSecondCar(new CarServerState(700, 0, new CarState([]))), "950d8960dfb4e347bc0200000000000000000000000000000000");
        Check(new CarControlPacket(1700, 1, CarControl.Start), "a1bfdf67f5db62eca4060000000000000100000005000000");
        Check(new CarBurnoutPacket(0, Fix64.One / new Fix64(2)), "d3c4dbe70b0e54cb000000000000008000000000");
        Check(new CarAccelPacket(1, Fix64.FromRaw(-1)), "1071c4f30c6d3ee901000000ffffffffffffffff");
        Check(new StartRpmReceived(3), "bc37ceefd14e582503000000");
        Check(new FinishPacket(1, 2400, 12.5f), "05fad89d4848f1b001000000600900000000000000004841");
        Check(new RaceFinishedPacket(), "498e8a148e114b73");

        static void Check<T>(T packet, string expected) where T : IPacket<T>, new()
        {
            Assert.Equal(expected, Convert.ToHexStringLower(Encode(packet)));
            Assert.Equal(packet, Receive<T>(Encode(packet)));
        }
    }

    [Fact]
    public void TheBytesOfRaceParametersStayTheSame()
    {
        RaceParametersPacket.RaceCar[] cars = [new("comet", "c-7", true, false, 0), new("ember", null, false, true, ulong.MaxValue - 1)];
        var packet = new RaceParametersPacket(402.336f, false, true, cars, 1);

        Assert.Equal("a7c931e8229746ce022bc9430001020000000600636f6d65740400632d37010000000000000000000600656d62657200000001feffffffffffffff01000000",
            Convert.ToHexStringLower(Encode(packet)));
        var received = Receive<RaceParametersPacket>(Encode(packet));
        Assert.Equal(packet with { Cars = received.Cars }, received);
        // A missing text is received as an empty one.
        Assert.Equal([cars[0], cars[1] with { CarObjectId = "" }], received.Cars);
    }

    [Fact]
    public void StartSamplesAreSentInPartsAndMergedByTheirIndex()
    {
        var sent = new StartRpmSynchronizer(250) { Tick = 1402 };
        for (int i = 0; i < 3; i++) sent.SetAccel(i, i == 0 ? 0 : 2 * i + 5);
        Assert.Equal("436db1a09157d4457a050000000000000000000003000000000000000000000007000000000000000900000000000000",
            Convert.ToHexStringLower(Encode(sent)));

        for (int i = 0; i <= 250; i++) sent.SetAccel(i, 1000 + i);
        Assert.Equal(250, sent.EndIndex);

        var server = new StartRpmSynchronizer(250);
        server.Merge(Receive<StartRpmSynchronizer>(Encode(sent)));
        Assert.Equal((1402, 128, 1127L, 0L), (server.Tick, server.EndIndex, server.GetAccel(127), server.GetAccel(128)));

        sent.ReceivedIndex(server.EndIndex);
        server.Merge(Receive<StartRpmSynchronizer>(Encode(sent)));
        Assert.Equal(0, server.GetAccel(128)); // a late duplicate for the same tick is ignored
        sent.Tick++;
        server.Merge(Receive<StartRpmSynchronizer>(Encode(sent)));
        Assert.Equal((250, 250, 1249L, null), (server.EndIndex, server.CountActive, server.GetAccel(249), server.GetAccel(250)));
    }

    [Fact]
    public void TextsAndFlagsWorkAtTheirLimits()
    {
        Assert.Equal("", Receive<AuthPacket>(Encode(new AuthPacket(null, false))).Id);
        Assert.Equal("", Receive<AuthPacket>(Encode(new AuthPacket(new string('x', 65535), false))).Id);
        Assert.Equal(65534, Receive<AuthPacket>(Encode(new AuthPacket(new string('x', 65534), false))).Id!.Length);

        byte[] bytes = Encode(new AuthPacket("a", true));
        bytes[^1] = 2;
        Assert.False(Receive<AuthPacket>(bytes).Result);
    }

    [Fact]
    public void TwoMessagesInOneDatagramAreHandledInOrder()
    {
        var order = new List<string>();
        var dispatcher = new PacketDispatcher();
        dispatcher.Subscribe<ServerTick>((packet, _) => order.Add($"tick {packet.Tick}"));
        dispatcher.Subscribe<ReadyPacket>((_, _) => order.Add("ready"));

        dispatcher.Dispatch([.. Encode(new ReadyPacket()), .. Encode(new ServerTick(7))], null!);

        Assert.Equal(["ready", "tick 7"], order);
    }

    public static TheoryData<string, string> Forged => new()
    {
        { "no known message", "0000000000000000" },
        { "half a name", "f433cb71" },
        { "fields missing", "c0629b579ba2aead000000" },
        { "text longer than the rest", "1c8d01fff30c98f1ffff41" },
        { "date before the calendar", "f433cb71a8c78be5" + "ffffffffffffffff" + new string('0', 32) },
        { "negative number of cars", "a7c931e8229746ce022bc9430001ffffffff" },
        { "two thousand million cars", "a7c931e8229746ce022bc9430001ffffff7f" },
        { "snapshot longer than the rest", "d9f6728ab0dcd7ed" + new string('0', 32) + "ffff" },
        { "two thousand million samples", "436db1a09157d445" + "7a05000000000000" + "00000000" + "ffffff7f" },
        { "samples before the first", "436db1a09157d445" + "7a05000000000000" + "ffffffff" + "00000000" },
    };

    [Theory, MemberData(nameof(Forged))]
    public void ForgedBytesAreRefusedImmediately(string what, string hex) =>
        Assert.True(Record.Exception(() => Everything().Dispatch(Convert.FromHexString(hex), null!)) is MalformedPacketException, what);

    [Fact]
    public void TruncatedOrRandomBytesCanOnlyFail()
    {
        var random = new Random(5);
        byte[] whole = Encode(new RaceParametersPacket(402.336f, false, true, [new("comet", "c-7", true, false, 3)], 0));
        for (int i = 0; i < 20_000; i++)
        {
            byte[] bytes = whole[..random.Next(1, whole.Length)];
            if (i % 2 == 0) random.NextBytes(bytes.AsSpan(Math.Min(8, bytes.Length)));
            var error = Record.Exception(() => Everything().Dispatch(bytes, null!));
            Assert.True(error is null or MalformedPacketException, error?.ToString());
        }
    }

    private static PacketDispatcher Everything()
    {
        var dispatcher = new PacketDispatcher();
        dispatcher.Subscribe<SyncTimePacket>((_, _) => { });
        dispatcher.Subscribe<AuthPacket>((_, _) => { });
        dispatcher.Subscribe<RaceParametersPacket>((_, _) => { });
        dispatcher.Subscribe<ServerTick>((_, _) => { });
        dispatcher.Subscribe<ServerStateForFirstCar>((_, _) => { });
        dispatcher.Subscribe<StartRpmSynchronizer>((_, _) => { });
        return dispatcher;
    }

    private static byte[] Encode<T>(T packet) where T : IPacket<T>, new()
    {
        var writer = new PacketWriter();
        writer.WritePacket(packet);
        return writer.Written.ToArray();
    }

    private static T Receive<T>(byte[] bytes) where T : IPacket<T>, new()
    {
        var received = new List<T>();
        var dispatcher = new PacketDispatcher();
        dispatcher.Subscribe<T>((packet, _) => received.Add(packet));
        dispatcher.Dispatch(bytes, null!);
        return Assert.Single(received);
    }
}
