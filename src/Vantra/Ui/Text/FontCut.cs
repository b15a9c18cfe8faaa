using System.Globalization;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// One weight and width of the interface's typeface, a file of its own: of a variable font Windows, macOS and Linux make
/// different letters. tools/scripts/cut-fonts makes them.
/// </summary>
internal sealed class FontCut(string file, int weight, int width)
{
    private readonly Lazy<(SKTypeface Typeface, Face Face)> _font = new(() => Read(file));

    public int Weight => weight;
    public int Width => width;

    /// <summary>From names like <c>Roboto-800-75.ttf</c>.</summary>
    public static FontCut[] AllIn(string folder) =>
        !Directory.Exists(folder) ? [] :
        [.. from file in Directory.GetFiles(folder, "*-*-*.ttf")
            let numbers = Path.GetFileNameWithoutExtension(file).Split('-')
            select new FontCut(file, Number(numbers[1]), Number(numbers[2]))];

    public FontFace Open()
    {
        var (typeface, face) = _font.Value;
        var shaper = new Font(face);
        shaper.SetScale(FontFace.Precision, FontFace.Precision);
        shaper.SetFunctionsOpenType();
        return new(typeface, shaper);
    }

    /// <summary>Under Windows HarfBuzz itself opens no file whose path has letters that the system's old code page lacks.</summary>
    private static (SKTypeface Typeface, Face Face) Read(string file)
    {
        var font = SKData.CreateCopy(File.ReadAllBytes(file));
        return (SKTypeface.FromData(font), new(new Blob(font.Data, (int)font.Size, MemoryMode.ReadOnly, font.Dispose), 0));
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
