/*
 * Verifies that CarsFile.Load rejects a broken car file with a message naming both the car and the
 * faulty member. Each case writes two cars to a temporary file, loads them, spoils one member of
 * the second and loads again. The file belongs to the test instance, which xUnit creates per case
 * and disposes afterwards.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using QVX.Race;

namespace QVX.Tests;

public sealed class CarsFileTests : IDisposable
{
    private readonly string _file = Path.GetTempFileName();

    public void Dispose() => File.Delete(_file);

    [Theory]
    [InlineData("", "null", "missing")]
    [InlineData("CarDesc", "null", "CarDesc")]
    [InlineData("Wheels", "null", "Wheels")]
    [InlineData("Wheels", "[]", "Wheels")]
    [InlineData("CarDesc.engine", "null", "engine")]
    [InlineData("CarDesc.engine", "5", "engine")]
    [InlineData("CarDesc.engine.torqueCurveSamples", "[null]", "engine.torqueCurveSamples")]
    [InlineData("CarDesc.gearBox.gears", "null", "gearBox.gears")]
    [InlineData("CarDesc.gearBox.gears", "[3, 0]", "gearBox.gears[1]")]
    [InlineData("CarDesc.weight.mass", "\"heavy\"", "weight.mass")]
    [InlineData("CarDesc.weight.bounds", "null", "weight.bounds")]
    [InlineData("CarDesc.transmission.gearType", "\"GEAR_6WD\"", "transmission.gearType")]
    public void AnErrorIsReportedWithItsCarAndMember(string member, string mistake, string named)
    {
        var cars = new JObject { ["good"] = JObject.FromObject(TestCars.Describe()), ["bad"] = JObject.FromObject(TestCars.Describe()) };
        // The intact file must load first, so that the later exception can only come from the
        // single replaced member.
        Assert.Equal(2, Load(cars).Count);
        // An empty member gives "bad.", which is trimmed to "bad", so that row replaces the whole
        // car with null.
        cars.SelectToken($"bad.{member}".TrimEnd('.'))!.Replace(JToken.Parse(mistake));
        var message = Assert.ThrowsAny<Exception>(() => Load(cars)).Message;
        Assert.Contains("bad", message);
        Assert.Contains(named, message);
    }

    private Dictionary<string, Q2X.RaceServer.Common.FullCarDesc> Load(JObject cars)
    {
        File.WriteAllText(_file, cars.ToString(Formatting.None));
        return CarsFile.Load(_file);
    }
}
