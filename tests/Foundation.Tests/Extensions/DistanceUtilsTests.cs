using QVX.Cloud.Shared.Utilities;

namespace QVX.Tests.Extensions;

public class DistanceUtilsTests
{
    [Theory]
    [InlineData(402.3f, Distance.Distance1000Ft, Distance.Distance14)]
    [InlineData(304.8f, Distance.Distance18, Distance.Distance1000Ft)]
    [InlineData(1609.344f, Distance.Distance1, Distance.Distance1)]
    [InlineData(10, Distance.Distance60Ft, Distance.Distance60Ft)]
    [InlineData(-1, Distance.Distance60Ft, Distance.Distance60Ft)]
    public void MeasuredLengthsAreRoundedToDistances(float meters, Distance down, Distance up) =>
        Assert.Equal((down, up), (DistanceUtils.RoundDown(meters), DistanceUtils.RoundUp(meters)));

    [Fact]
    public void EveryRaceHasIntermediateTimes()
    {
        foreach (var distance in new[] { Distance.Distance1, Distance.Distance12, Distance.Distance14, Distance.Distance18 })
        {
            var stations = DistanceUtils.GetSubDistancesByDistance(distance).Select(d => d.ToValue()).ToArray();
            Assert.Equal(stations.Order(), stations);
            Assert.InRange(stations[^1], 1, distance.ToValue() - 1);
        }
    }
}
