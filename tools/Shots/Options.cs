using System.Globalization;
using QVX;
using Vantra.Ui;

namespace Shots;

internal sealed class Options
{
    public double[] Moments = [];
    public (int Width, int Height) Size = (1920, 1080);
    public string Folder = "shots";
    public InputScript Script = InputScript.Parse("");
    public bool IsReal;
    public string[] Languages = [];
    public bool ChecksTexts;
    public bool ChecksStillness;
    public bool ChecksCross;
    public QualityLevel Tier = QualityLevel.Medium;

    public static double Number(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out var value) && value >= 0
            ? value : throw new FormatException($"\"{text}\" is not a time in seconds.");

    public static (int, int) ParseSize(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, out var width) && int.TryParse(h, out var height) &&
        width is > 0 and <= 8192 && height is > 0 and <= 8192
            ? (width, height) : throw new FormatException($"\"{text}\" is not a size such as 1920x1080, with sides of up to 8192 pixels.");

    public static string[] ParseLanguages(string text) =>
        text.Split(',') is var codes && codes.All(code => Locales.All.Any(locale => locale.Code == code))
            ? codes : throw new FormatException($"\"{text}\" is not a list of languages such as de,fr. There are {string.Join(", ", Locales.All.Select(locale => locale.Code))}.");
}
