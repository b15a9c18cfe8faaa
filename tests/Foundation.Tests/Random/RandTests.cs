using QVX.Cloud.Shared.Utilities;
using QVX.Serialization;

namespace QVX.Tests.Random;

public class RandTests
{
    public static TheoryData<Rand, uint[]> Sequences => new()
    {
        { new Rand(0), [3308539156, 2446277621, 2609120922, 608551482] },
        { new Rand(5), [2768277797, 4147453912] },
        { new Rand(0, 0), [0, 1613493245, 3894649422, 2055130073] },
        { new Rand(5, 0), [0, 4147145305, 1741538180] },
        { new Rand(42, 54), [0, 210066564, 199112357, 1239240105] },
    };

    [Theory, MemberData(nameof(Sequences))]
    public void EqualSeedsGiveEqualNumbers(Rand rand, uint[] expected) =>
        Assert.Equal(expected, expected.Select(_ => rand.Sample()));

    [Fact]
    public void BoundedNumbersStayWithinTheirBounds()
    {
        var rand = new Rand(1);
        Assert.Equal([26, 19, 68, 1, 9, 18], Enumerable.Range(0, 6).Select(_ => rand.Next(100)));

        var state = rand.State;
        Assert.Equal((0, 5), (rand.Next(0), rand.Next(5, 5)));
        Assert.Equal(state, rand.State);

        Assert.Contains(Enumerable.Range(0, 100).Select(_ => rand.Next(int.MinValue, int.MaxValue)), value => value < 0);
        Assert.Throws<ArgumentOutOfRangeException>("maxValue", () => rand.Next(-1));
        Assert.Throws<ArgumentOutOfRangeException>("minValue", () => rand.Next(3, 2));
    }

    [Fact]
    public void TheLargestSampleOnlyGivesOneAsASingle()
    {
        Assert.Equal(0.9999999997671709, LargestSample().NextDouble());
        Assert.Equal(1f, LargestSample().NextFloat());
        Assert.Equal(0.99999999976717095018165m, LargestSample().NextDecimal());
    }

    [Fact]
    public void FourBytesTakeOneSample()
    {
        var (rand, twin) = (new Rand(5), new Rand(5));
        var bytes = new byte[5];
        rand.NextBytes(bytes);

        Assert.Equal([.. BitConverter.GetBytes(twin.Sample()), (byte)twin.Sample()], bytes);
        Assert.Equal(twin.State, rand.State);
    }

    [Fact]
    public void TheStateIsStoredAsSignedNumbersAndContinuesAfterLoading()
    {
        var rand = new Rand(0);
        var json = Serializer.SerializeToJson(rand);

        Assert.Equal("""{"$id":"1","$type":"QVX.Cloud.Shared.Utilities.Rand, QVX.Cloud.Shared.Vantra","_state":-9049835345590740197,"_sequence":0}""", json);
        Assert.Equal(rand.Clone().Sample(), Serializer.DeserializeFromJson<Rand>(json)!.Sample());
        Assert.Equal("State: 0, Increment: 1442695040888963407", new Rand(0, 0).ToString());
    }

    /// <summary>Returns a generator whose next sample has all bits set, by inverting the output function from its top bit down.</summary>
    private static Rand LargestSample()
    {
        ulong state = 0;
        for (var bit = 58; bit >= 27; bit--)
            state |= (~(state >> 18) & (1UL << bit));
        return new Rand(state, 0UL);
    }
}
