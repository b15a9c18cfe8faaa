using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// The interface's typeface in the available weights and widths. Characters that it lacks come from the game's fonts for
/// Chinese, Japanese and Korean, and otherwise from the system's fonts.
/// </summary>
public static class Fonts
{
    /// <summary>At this share of the size, characters of other scripts look as large as those of the interface's typeface.</summary>
    private const float SubstituteScale = .94f;

    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "fonts");

    // A Chinese name in a Japanese text uses the first font that has its characters.
    private static readonly string[] OtherScripts = ["zh", "ja", "ko"];

    private static readonly FontCut[] Cuts = FontCut.AllIn(Folder);

    // Each thread that draws has its own: that of the game, and those of tests that run in parallel.
    [ThreadStatic] private static Cache? _cache;

    private static Cache Known => _cache ??= new();

    private sealed class Cache
    {
        public readonly Dictionary<(int Weight, int Width), FontFace> Faces = [];
        public readonly Dictionary<(string Language, bool Bold), List<FontFace>> Substitutes = [];
        public readonly HashSet<(string Language, int Codepoint)> Missing = [];
    }

    /// <summary>
    /// Language of the text on the screen, as <c>ja</c> or <c>zh-Hans</c>: the same character is drawn
    /// differently in Chinese and Japanese.
    /// </summary>
    public static string Language { get; set; } = "en";

    internal static FontFace Get(int weight, int width)
    {
        ref var face = ref CollectionsMarshal.GetValueRefOrAddDefault(Known.Faces, (weight, width), out _);
        return face ??= Make(weight, width);
    }

    /// <summary>Returns the face itself, or another font that has the character; null when none has it.</summary>
    internal static FontFace? For(int codepoint, FontFace wanted, int weight) =>
        codepoint < 0x180 || wanted.Contains(codepoint)
            ? wanted
            : FindSubstitute(codepoint, weight, Language);

    private static FontFace Make(int weight, int width)
    {
        if (Cuts.MinBy(cut => 10 * Math.Abs(cut.Width - width) + Math.Abs(cut.Weight - weight)) is { } nearest) return nearest.Open();
        Log.Error($"The interface's fonts do not exist in {Folder}");
        return new(SKFontManager.Default.MatchFamily(null, SKFontStyle.Normal) ?? SKTypeface.Default, null);
    }

    /// <summary>Opens the fonts for other scripts, that of the language first.</summary>
    private static List<FontFace> OpenOtherScripts(string language, bool bold) =>
    [
        .. OtherScripts.OrderByDescending(language.StartsWith)
            .Select(script => SKTypeface.FromFile(Path.Combine(Folder, $"{script}-{(bold ? "Bold" : "Regular")}.otf")))
            .OfType<SKTypeface>()
            .Select(typeface => new FontFace(typeface, null, SubstituteScale)),
    ];

    private static FontFace? FindSubstitute(int codepoint, int weight, string language)
    {
        if (Known.Missing.Contains((language, codepoint))) return null;

        // A font that has one missing character usually has the next one, and asking the system takes milliseconds.
        var bold = weight >= 600;
        ref var known = ref CollectionsMarshal.GetValueRefOrAddDefault(Known.Substitutes, (language, bold), out _);
        known ??= OpenOtherScripts(language, bold);
        foreach (var face in known)
            if (face.Contains(codepoint)) return face;

        var style = new SKFontStyle(bold ? 700 : 400, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        if (SKFontManager.Default.MatchCharacter(null, style, [language], codepoint) is { } typeface)
        {
            known.Add(new FontFace(typeface, FontCut.ShaperOf(typeface), SubstituteScale) { Joins = true });
            return known[^1];
        }
        Known.Missing.Add((language, codepoint));
        return null;
    }
}
