using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Serialization;
using QVX.Tests.Logging;

namespace QVX.Tests.Extensions;

[Collection(nameof(LogTests))]
public class ExtensionTests
{
    [Fact]
    public void AFailingHandlerDoesNotStopTheOthers()
    {
        using var log = new RecordedLog();
        var calls = new List<int>();
        Action<int, int> handlers = (a, _) => calls.Add(a);
        handlers += (_, _) => throw new InvalidOperationException("broken");
        handlers += (_, b) => calls.Add(b);

        handlers.TryInvoke(1, 2);
        ((Action?)null).TryInvoke();

        Assert.Equal([1, 2], calls);
        Assert.Equal(["broken", "broken"], log.Errors.Select(e => (e.InnerException ?? e).Message));
    }

    [Theory]
    [InlineData("1.2.3", 66051, "1.2.3")]
    [InlineData("1.300.0", 142336, "2.44.0")]
    public void VersionsAreConvertedToNumbersAndBack(string version, int number, string back)
    {
        Assert.Equal(number, new Version(version).ToInt());
        Assert.Equal(back, number.ToVersion().ToFullString());
    }

    [Fact]
    public void ProductsOfTimesAreTruncatedToWholeTicks() =>
        Assert.Equal(2, TimeSpanExtensions.Multiply(new TimeSpan(3), 0.9).Ticks);

    [Fact]
    public void ClassesAreFoundByTheirAttribute()
    {
        Assert.Contains(typeof(Derived), MarkedTypesLocator<IBinarySerializable>.Types);
        Assert.DoesNotContain(typeof(Base), MarkedTypesLocator<IBinarySerializable>.Types);
    }

    private abstract class Base : IBinarySerializable;

    private sealed class Derived : Base;
}
