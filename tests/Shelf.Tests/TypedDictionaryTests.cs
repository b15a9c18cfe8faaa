using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Platform.Base;
using QVX.Serialization;

namespace QVX.Tests;

public sealed class TypedDictionaryTests
{
    [Fact]
    public void ItemsAreFoundByAllTypesOfTheirKey()
    {
        var items = new TypedDictionary<string>();
        items.Add<IBinarySerializable>("marker");
        items.Add<Base>("base");
        items.Add<Derived>("derived");
        items.Add<Base>("base");

        Assert.Equal(["derived", "marker", "base"], items.Get<Derived>());
        items.Remove<Base>("base");
        Assert.Equal(["marker"], items.Get<Base>());
    }

    private abstract class Base : IBinarySerializable;

    private sealed class Derived : Base;
}
