using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class LocalesTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly string _folder = Directory.CreateTempSubdirectory("locales").FullName;

    public LocalesTests()
    {
        foreach (var locale in Locales.All) Directory.CreateDirectory(Path.Combine(_folder, locale.Code));
        File.WriteAllText(Path.Combine(_folder, "en", "general.txt"), """
            # comment
            lbl_left = {0} left
            lbl_1/4 = 1/4 mile = 402 m
            lbl_timer = {0}d {1}h
            lbl_lines = a\nb
            no text
            lbl_left = twice
            """);
        File.WriteAllText(Path.Combine(_folder, "en", "race.txt"), "lbl_race = Race\nlbl_left = twice");
        File.WriteAllText(Path.Combine(_folder, "de", "race.txt"), "lbl_left = noch {0}\nlbl_race = Rennen");
        Locales.Selected = Locales.All[0];
        Locales.Load(_folder);
    }

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData("5 left", "lbl_left", "5")]
    [InlineData("1/4 mile = 402 m", "lbl_1/4")]
    [InlineData("{0:dd}d {0:hh}h", "lbl_timer", "{0:dd}", "{0:hh}")] // a result that is a format string itself
    [InlineData("a\nb", "lbl_lines")]
    [InlineData("{0}d {1}h", "lbl_timer", "1")] // too few arguments: logged, the text stays
    [InlineData("plain text", "plain text")]
    public void KeysAndArgumentsGiveTexts(string text, string key, params string[] arguments) =>
        Assert.Equal(text, Locales.Localize(key, [.. arguments]));

    [Fact]
    public void BoundTextsFollowTheLanguageEvenAfterBeingInactive()
    {
        var binding = new Localized();
        var label = _stage.Add<Label>(new("time") { new Label(), binding });
        var sleeper = new SceneObject("race", active: false) { new Button(), new Localized("lbl_race") };
        _stage.Root.Add(sleeper);

        binding.Set("lbl_left", "5");
        Assert.Equal("5 left", label.Text);
        binding.Set("lbl_left", "6");
        Assert.Equal("6 left", label.Text);

        Locales.Selected = Locales.All.First(locale => locale.Code == "de");
        sleeper.SetActive(true);
        Assert.Equal(("noch 6", "Rennen"), (label.Text, sleeper.Get<Button>()!.Text));

        Assert.Equal("a\nb", Locales.Localize("lbl_lines")); // not translated yet

        binding.Set("");
        Assert.Equal("", label.Text);
        label.Text = "Nova Vale"; // a name has no key
        Locales.Selected = Locales.All[0];
        Assert.Equal("Nova Vale", label.Text);
    }

    [Fact]
    public void ALanguageSelectedInAsynchronousCodeAppliesToTheWholeGame()
    {
        async Task Choose()
        {
            await Frame.Next();
            Locales.Selected = Locales.All.First(locale => locale.Code == "de");
        }
        async Task<string> WriteLater()
        {
            await Wait.Until(() => Frame.Number > 5);
            return $"{1.5}";
        }
        var (older, choice) = (WriteLater(), Choose());
        for (var i = 0; i < 8; i++) _stage.Step();

        Assert.True(choice.IsCompletedSuccessfully);
        Assert.Equal(("1,5", "1,5"), ($"{1.5}", older.Result));
    }
}
