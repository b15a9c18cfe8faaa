using Newtonsoft.Json;

namespace Vantra.Tests;

public sealed class VantraTypeConverterTests
{
    private sealed record Place(Box Bounds, Color Light, string Name);

    [Fact]
    public void EngineTypesSurviveSerialization()
    {
        var place = new Place(new(new(1, 2, 3), new(.5f)), new(.25f, .5f, 1, .75f), "strip");
        var converter = new VantraTypeConverter();
        Assert.Equal(place, JsonConvert.DeserializeObject<Place>(JsonConvert.SerializeObject(place, converter), converter));
    }
}
