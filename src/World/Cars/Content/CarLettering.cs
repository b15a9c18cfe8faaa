using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.Presentation;

/// <summary>
/// What is written on a car: above, its number plate, with a number of every model's own; below, the name on its tyres,
/// white on black.
/// </summary>
internal static class CarLettering
{
    // A plate has 52 by 11 cm.
    private const int Width = 512, Height = 108;

    private static readonly TextStyle Letters = new(86, 700, 75, Spacing: .06f), TyreLetters = new(104, 800, 100, Spacing: .02f);

    public static Texture2D Paint(string car)
    {
        var texture = Texture2D.Paint(Width, 2 * Height, canvas =>
        {
            PaintPlate(canvas, NumberOf(car));
            PaintTyre(canvas);
        }, mipmaps: true);
        texture.Name = "lettering";
        texture.Anisotropy = 8;
        return texture;
    }

    /// <summary>Two consonants of the model and one of the maker, so no word comes out; then three digits.</summary>
    private static string NumberOf(string car)
    {
        var names = car.Split('_');
        var digits = 0;
        foreach (var letter in car) digits = (digits * 31 + letter) % 900;
        return $"{Consonants(names[^1], 2)}{Consonants(names[0], 1)} {100 + digits}";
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
