namespace Vantra.Tests;

public class PlainJsonTests
{
    private enum Level { Low, High }

    private class Base
    {
        public float Volume = .5f;
    }

    private sealed class Settings : Base
    {
        public bool IsMetric = true;
        public Level Quality = Level.High;
        public List<int> Gears = [1, 2];
        public string Ignored => "a property";
    }

    [Fact]
    public void PublicFieldsAreWrittenInTheOrderOfTheirDeclaration() =>
        Assert.Equal("""{"Volume":0.5,"IsMetric":true,"Quality":1,"Gears":[1,2]}""", PlainJson.Write(new Settings()));

    [Fact]
    public void MissingMembersKeepTheirDefaultsAndUnknownOnesAreIgnored()
    {
        var settings = PlainJson.Read<Settings>("""{"Quality":0,"Gears":[5],"Later":{"x":1}}""")!;

        Assert.Equal((.5f, true, Level.Low), (settings.Volume, settings.IsMetric, settings.Quality));
        Assert.Equal([5], settings.Gears);
    }
}
