using System.Globalization;
using HarfBuzzSharp;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// One weight and width of the interface's typeface, in a file of its own: Windows, macOS and Linux draw variable fonts
/// differently. tools/scripts/cut-fonts creates these files.
/// </summary>
internal sealed class FontCut(string file, int weight, int width)
{
    private readonly Lazy<(SKTypeface Typeface, Face Face)> _font = new(() => Read(file));

    public int Weight => weight;
    public int Width => width;

    /// <summary>Returns all cuts in a folder, by file names like <c>Roboto-800-75.ttf</c>.</summary>
    public static FontCut[] AllIn(string folder) =>
        !Directory.Exists(folder) ? [] :
        [.. from file in Directory.GetFiles(folder, "*-*-*.ttf")
            let numbers = Path.GetFileNameWithoutExtension(file).Split('-')
            select new FontCut(file, Number(numbers[1]), Number(numbers[2]))];

    public FontFace Open()
    {
        var (typeface, face) = _font.Value;
        return new(typeface, ShaperOf(face));
    }

    /// <summary>Reads only the tables that shaping needs: some system fonts are larger than the game.</summary>
    public static Font ShaperOf(SKTypeface typeface)
    {
        var shaper = ShaperOf(new Face((_, tag) =>
        {
            if (!typeface.TryGetTableData(tag, out var table)) return Blob.Empty;
            var blob = Hold(SKData.CreateCopy(table));
            GC.SuppressFinalize(blob); // the face releases it
            return blob;
        }));
        shaper.SetVariations([.. typeface.VariationDesignPosition.Select(axis => new Variation { Tag = axis.Axis, Value = axis.Value })]);
        return shaper;
    }

    private static Font ShaperOf(Face face)
    {
        var shaper = new Font(face);
        shaper.SetScale(FontFace.Precision, FontFace.Precision);
        shaper.SetFunctionsOpenType();
        return shaper;
    }

    /// <summary>Reads the file here, since HarfBuzz on Windows cannot open paths with letters that the system's old code page lacks.</summary>
    private static (SKTypeface Typeface, Face Face) Read(string file)
    {
        var font = SKData.CreateCopy(File.ReadAllBytes(file));
        return (SKTypeface.FromData(font), new(Hold(font), 0));
    }

    private static Blob Hold(SKData data) => new(data.Data, (int)data.Size, MemoryMode.ReadOnly, data.Dispose);

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
