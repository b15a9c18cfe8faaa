using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// A person of the strip, cut out of flat shapes: dark against the night, lit from the left by a cyan lamp and from
/// the right by a pink one.
/// </summary>
public sealed class CharacterPortrait : Graphic
{
    /// <summary>Shapes are drawn on a field of this size, with the head's middle at 180, 150.</summary>
    private const float Width = 360, Height = 400;

    private const string
        Neck = "M150 190h60v70q-30 26-60 0z",
        Head = "M180 82c40 0 62 28 62 68 0 44-26 82-62 82s-62-38-62-82c0-40 22-68 62-68z",
        Shoulders = "M180 246c26 0 40-10 56-14 62 10 96 44 106 168H18c10-124 44-158 106-168 16 4 30 14 56 14z";

    private readonly record struct Look(Color Skin, Color Jacket, Color Accent, string Collar, string Hair, Color HairColor, string Extra = "", string Behind = "");

    private static readonly Dictionary<string, Look> Looks = new()
    {
        ["CharacterLo"] = new(Tone("#C98B62"), Tone("#27324A"), Style.Nitro,
            "M124 232 180 330 236 232 256 238 186 372h-12L104 238z",
            "M180 62c56 0 84 36 80 96-2 26-8 44-18 56 4-40-4-70-22-92-34 14-72 12-98-8-10 20-12 50-6 98-12-12-18-32-18-58 0-56 28-92 82-92z", Tone("#141018")),
        ["CharacterMara"] = new(Tone("#E0B08C"), Tone("#4A1F33"), Style.Rival,
            "M132 234 180 300 228 234 246 240 180 344 114 240z",
            "M180 66c46 0 72 28 74 66-24-6-46-20-60-40-16 24-42 40-88 46 0-42 28-72 74-72z", Tone("#7A2E1E"),
            Behind: "M180 66c66 0 92 44 88 108-3 54 10 92 28 120-36 16-70 10-92-8h-48c-22 18-56 24-92 8 18-28 31-66 28-120C88 110 114 66 180 66z"),
        ["CharacterDJKite"] = new(Tone("#8A5A3C"), Tone("#1D2A24"), Style.Go,
            "M118 234q62 44 124 0l14 8q-76 60-152 0z",
            "M112 128c0-46 28-72 68-72s68 26 68 72c-42-14-94-14-136 0z", Tone("#3B4A5E"),
            Extra: "M96 132c0-64 36-98 84-98s84 34 84 98v14h-14v-14c0-54-30-82-70-82s-70 28-70 82v14H96zM88 136h26v56H88zM246 136h26v56h-26z"),
        ["CharacterLittleRemo"] = new(Tone("#D9A27C"), Tone("#5A3B14"), Style.Wait,
            "M126 232 180 288 234 232 250 240 180 316 110 240z",
            "M112 122c2-40 30-64 68-64 40 0 66 24 68 64z", Tone("#B5402F"),
            Extra: "M176 108h92c12 0 20 8 20 16H176z"),
        ["CharacterBigRemo"] = new(Tone("#D9A27C"), Tone("#20242E"), Tone("#FF7A45"),
            "M112 236q68 30 136 0l16 8q-84 46-168 0z",
            "M118 158c6 10 12 18 20 20 24-12 60-12 84 0 8-2 14-10 20-20 2 54-22 92-62 92s-64-38-62-92z", Tone("#2A1D18")),
        ["CharacterSol"] = new(Tone("#5E3B2A"), Tone("#33254F"), Tone("#B98CFF"),
            "M130 234 180 312 230 234 248 240 180 356 112 240z",
            "M180 34c66 0 104 40 102 92-2 30-16 50-38 56 0-30-8-54-22-68-28 8-56 8-84 0-14 14-22 38-22 68-22-6-36-26-38-56C76 74 114 34 180 34z", Tone("#17121A"),
            Extra: "M122 140h50v20q-8 14-25 14t-25-14zM188 140h50v20q-8 14-25 14t-25-14zM170 144h20v5h-20z"),
    };

    /// <summary>Name of the person, as dialogues use it.</summary>
    [Authored] public string Character { get; set => SetPaint(ref field, value); } = "";

    protected override void Draw(Painter painter, SKRect box)
    {
        if (!Looks.TryGetValue(Character, out var look)) return;
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        Fill(canvas, look.Behind, look.HairColor, painter.Opacity);
        Fill(canvas, Neck, Shade(look.Skin, .6f), painter.Opacity);
        Fill(canvas, Shoulders, look.Jacket, painter.Opacity);
        Fill(canvas, look.Collar, look.Accent, painter.Opacity, light: false);
        Fill(canvas, Head, look.Skin, painter.Opacity);
        Fill(canvas, look.Hair, look.HairColor, painter.Opacity);
        Fill(canvas, look.Extra, Shade(look.Accent, .75f), painter.Opacity, light: false);
        canvas.Restore();
    }

    private static Color Tone(string hex) => Color.Parse(hex);
    private static Color Shade(Color color, float factor) => (color * factor).WithAlpha(1);

    private static void Fill(SKCanvas canvas, string shape, Color color, float opacity, bool light = true)
    {
        if (shape.Length == 0) return;
        using var path = SKPath.ParseSvgPathData(shape);
        using var paint = new SKPaint { IsAntialias = true, Color = color.ToSkia(opacity) };
        canvas.DrawPath(path, paint);
        if (!light) return;

        // Night down the middle, and a rim of each lamp's light.
        var box = path.TightBounds;
        using var lamps = SKShader.CreateLinearGradient(
            new(box.Left, 0), new(box.Right, 0),
            [
                Style.Nitro.ToSkia(.8f * opacity), Style.Nitro.ToSkia(.2f * opacity), Style.Night.ToSkia(.25f * opacity),
                Style.Night.ToSkia(.6f * opacity), Style.Rival.ToSkia(.25f * opacity), Style.Rival.ToSkia(.85f * opacity),
            ],
            [0, .07f, .2f, .8f, .93f, 1], SKShaderTileMode.Clamp);
        paint.Shader = lamps;
        canvas.DrawPath(path, paint);
    }

    [AddressFamily("Characters/")]
    private static SceneObject? Template(string address)
    {
        var name = address["Characters/".Length..];
        return Looks.ContainsKey(name) ? new(name) { Place.Middle(Width, Height), new CharacterPortrait { Character = name } } : null;
    }
}
