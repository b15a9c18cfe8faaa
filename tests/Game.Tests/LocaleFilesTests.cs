using System.Text.RegularExpressions;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests;

public partial class LocaleFilesTests
{
    private static readonly StringTable English = Read("en");

    public static TheoryData<string> Others => [.. Locales.All.Skip(1).Select(locale => locale.Code)];

    [Theory]
    [MemberData(nameof(Others))]
    public void EveryTextIsTranslatedWithItsArguments(string code)
    {
        var table = Read(code);
        Assert.Empty(table.Keys.Except(English.Keys));
        // A text that equals its key is a name, which is the same in all languages.
        Assert.Empty(English.Keys.Where(key => English.Find(key) != key).Except(table.Keys));
        Assert.DoesNotContain(table.Keys, key => Arguments(English, key) != Arguments(table, key));
    }

    /// <summary>Includes keys that templates bind to labels, and those that code requests by name.</summary>
    [Fact]
    public void EveryUsedKeyHasAText()
    {
        GameApp.Register();
        using var loop = new GameLoop();
        var keys = Catalogue.Entries.Where(entry => entry.IsTemplate).Select(entry => (SceneObject)entry.Make())
            .SelectMany(template => template.GetAllBelow<Localized>(includeInactive: true).Select(text => text.Key))
            .Concat(typeof(LocalizationKey).GetFields().Where(field => field.IsLiteral).Select(field => (string)field.GetRawConstantValue()!))
            .Concat(((SceneObject)Catalogue.Find("Screens/MsgPopup")!.Make()).Get<MsgPopup>()!.TemplateMessages.SelectMany(m => new[] { m.Title, m.Description }));
        Assert.Empty(keys.Where(key => key.Length > 0 && !key.Contains('{')).Except(English.Keys));
    }

    /// <summary>The lengths of all tracks. Shorter distances are only announced during the race.</summary>
    [Theory]
    [InlineData(Distance.Distance18)]
    [InlineData(Distance.Distance1000Ft)]
    [InlineData(Distance.Distance14)]
    [InlineData(Distance.Distance12)]
    [InlineData(Distance.Distance1)]
    public void TheLengthOfATrackIsTranslated(Distance length) =>
        Assert.NotNull(Read("de").Find(DistanceToTextSo.Default.Names.Single(name => name.Distance == length).Text));

    /// <summary>The game must not depend on fonts of the player's machine. tools/scripts/cut-fonts adds missing characters.</summary>
    [Theory]
    [InlineData("zh")]
    [InlineData("ja")]
    [InlineData("ko")]
    public void TheGamesFontsContainEveryCharacter(string code)
    {
        var table = Read(code);
        var signs = table.Keys.SelectMany(key => table.Find(key)!.EnumerateRunes()).Where(sign => sign.Value > ' ').Distinct();
        foreach (var weight in new[] { "Regular", "Bold" })
        {
            SKFont[] fonts = [Open("Roboto-450-88.ttf"), Open($"{code}-{weight}.otf")];
            Assert.DoesNotContain(signs, sign => !fonts.Any(font => font.ContainsGlyph(sign.Value)));
        }

        static SKFont Open(string name) => new(SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", name)));
    }

    private static StringTable Read(string code) =>
        StringTable.Read(Path.Combine(AppContext.BaseDirectory, "content", "locales", code));

    private static string Arguments(StringTable table, string key) =>
        string.Join(' ', Argument().Matches(table.Find(key)!).Select(match => match.Value).Order());

    [GeneratedRegex(@"\{\d+[^}]*\}|</?\w+")]
    private static partial Regex Argument();
}
