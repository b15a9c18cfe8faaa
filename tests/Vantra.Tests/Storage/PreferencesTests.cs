namespace Vantra.Tests;

public sealed class PreferencesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string File => Path.Combine(_folder, "preferences.json");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ValuesAreRestoredExactlyAfterARestart()
    {
        var first = new Preferences(File);
        first.Set("name", "2024-05-01T10:00:00Z");
        first.Set("laps", -7);
        first.Set("volume", .1f);
        first.Set("gone", 1);
        first.Delete("gone");
        first.Delete("never there");
        first.Flush();

        var second = new Preferences(File);
        Assert.Equal(("2024-05-01T10:00:00Z", -7, .1f), (second.GetText("name"), second.GetInt("laps"), second.GetFloat("volume")));
        Assert.False(second.Has("gone"));
        Assert.Equal(("", 5, "none"), (second.GetText("laps"), second.GetInt("name", 5), second.GetText("gone", "none")));
    }

    [Theory]
    [InlineData("{ \"half\": ")]
    [InlineData("[1, 2]")]
    public void ADamagedFileIsSetAsideAndReplacedByANewOne(string damage)
    {
        System.IO.File.WriteAllText(File, damage);
        var preferences = new Preferences(File);
        preferences.Set("new", 1);
        preferences.Flush();

        Assert.Equal(damage, System.IO.File.ReadAllText(File + ".broken"));
        Assert.Equal(1, new Preferences(File).GetInt("new"));
    }

    [Theory]
    [InlineData("\"laps\": 2", "\"laps\": 3")]
    [InlineData("\n}", "\n")]
    public void DamageLosesNoMoreThanTheLastSave(string whole, string damaged)
    {
        var preferences = new Preferences(File);
        for (var laps = 1; laps <= 2; laps++)
        {
            preferences.Set("laps", laps);
            preferences.Flush();
        }
        System.IO.File.WriteAllText(File, System.IO.File.ReadAllText(File).Replace(whole, damaged));

        for (var start = 0; start < 2; start++) Assert.Equal(1, new Preferences(File).GetInt("laps"));
    }
}
