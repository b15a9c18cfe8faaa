using System.Text.RegularExpressions;
using Vantra.Ui;

namespace QVX.Tests;

public partial class LocaleFilesTests
{
    private static readonly StringTable English = Read("en");

    public static TheoryData<string> Others => [.. Locales.All.Skip(1).Select(locale => locale.Code)];

    [Theory]
    [MemberData(nameof(Others))]
    public void TranslationsHaveAnOriginalAndItsArguments(string code)
    {
        var table = Read(code);
        Assert.Empty(table.Keys.Except(English.Keys));
        Assert.DoesNotContain(table.Keys, key => Arguments(English, key) != Arguments(table, key));
    }

    private static StringTable Read(string code) =>
        StringTable.Parse(code, File.ReadLines(Path.Combine(AppContext.BaseDirectory, "content", "locales", $"{code}.txt")));

    private static string Arguments(StringTable table, string key) =>
        string.Join(' ', Argument().Matches(table.Find(key)!).Select(match => match.Value).Order());

    [GeneratedRegex(@"\{\d+[^}]*\}|</?\w+")]
    private static partial Regex Argument();
}
