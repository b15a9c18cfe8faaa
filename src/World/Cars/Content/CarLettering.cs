using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Presentation;

/// <summary>Paints the texture of a car's lettering: the number plate above, and the name on the tyres below, white on black.</summary>
internal static class CarLettering
{
    /// <summary>Name of the texture.</summary>
    public const string Name = "lettering";

    // A plate measures 52 by 11 cm.
    private const int Width = 512, Height = 108;

    /// <summary>Without vowels and the letters of rude abbreviations; a plate never has three of them in a row.</summary>
    private const string PlateLetters = "BKLMNRTV";

    private static readonly TextStyle Letters = new(86, 700, 75, Spacing: .06f), TyreLetters = new(104, 800, 100, Spacing: .02f);

    public static Texture2D Paint(string number)
    {
        var texture = Texture2D.Paint(Width, 2 * Height, canvas =>
        {
            PaintPlate(canvas, number);
            PaintTyre(canvas);
        }, mipmaps: true);
        texture.Name = Name;
        texture.Anisotropy = 8;
        return texture;
    }

    /// <summary>
    /// Returns the plate of a car without an owner: two consonants of the model and one of the maker, which cannot form a word, and three
    /// digits.
    /// </summary>
    public static string GetModelPlate(string car)
    {
        var names = car.Split('_');
        var digits = 0;
        foreach (var letter in car) digits = (digits * 31 + letter) % 900;
        return $"{Consonants(names[^1], 2)}{Consonants(names[0], 1)} {100 + digits}";
    }

    /// <summary>Returns the plate of an owner: a car's id or a driver's name. The same owner always gets the same plate.</summary>
    public static string GetOwnerPlate(string owner)
    {
        var hash = 2166136261;
        foreach (var letter in owner) hash = unchecked((hash ^ letter) * 16777619);
        return $"{Letter()}{Letter()} {100 + Draw(900)} {Letter()}";

        char Letter() => PlateLetters[(int)Draw((uint)PlateLetters.Length)];

        uint Draw(uint count)
        {
            (hash, var drawn) = Math.DivRem(hash, count);
            return drawn;
        }
    }

    private static string Consonants(string name, int count) =>
        string.Concat(name.Where(letter => !"aeiou".Contains(letter)).Take(count)).ToUpperInvariant();

    private static void PaintPlate(SKCanvas canvas, string number)
    {
        canvas.Clear(new(0xE9, 0xEA, 0xE4));
        using var ink = new SKPaint { Color = new(0x12, 0x14, 0x1C), IsAntialias = true };
        using var text = new TextBlock { Text = number, Style = Letters };
        text.Draw(canvas, new(0, 0, Width, Height), Align.Center, ink);
        ink.Style = SKPaintStyle.Stroke;
        ink.StrokeWidth = 3;
        canvas.DrawRoundRect(5, 5, Width - 10, Height - 10, 9, 9, ink);
    }

    private static void PaintTyre(SKCanvas canvas)
    {
        using var ink = new SKPaint { Color = SKColors.Black };
        canvas.DrawRect(0, Height, Width, Height, ink);
        ink.Color = SKColors.White;
        ink.IsAntialias = true;
        using var text = new TextBlock { Text = "VANTREAD", Style = TyreLetters };
        text.Draw(canvas, new(0, Height, Width, 2 * Height), Align.Center, ink);
    }
}
