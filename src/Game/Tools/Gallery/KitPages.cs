using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The pieces that screens are made of, in all their states.</summary>
internal static class KitPages
{
    [Address("Gallery/Kit")]
    private static SceneObject[] Build() => Page("kit", [.. Figures(), .. Light(), .. Buttons()]);

    private static IEnumerable<SceneObject> Figures()
    {
        yield return Heading(64, 46, "Figures");
        yield return new("power") { Place.At(64, 88, 200, 80), new Figure { Number = "187", Unit = "kW", Gain = "+6", Caption = "Power" } };
        yield return new("time") { Place.At(284, 88, 200, 80), new Figure { Number = "14.50", Unit = "s", Caption = "Quarter mile" } };
        yield return new("weight") { Place.At(504, 88, 200, 80), new Figure { Number = "1 420", Unit = "kg", Gain = "+35", GainColor = Style.BadText, Caption = "Weight" } };
        yield return new("small") { Place.At(724, 88, 200, 40), new Figure { Number = "314", Unit = "Nm", Gain = "+9", Role = Style.SmallAmount, Align = Align.MiddleRight } };
        yield return new("row")
        {
            Place.At(724, 128, 300, 60),
            new Row { SharesBaseline = true, Spacing = 8 },
            new SceneObject("clock") { Place.Size(28, 28), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("now") { new Label { Text = "12:40", Role = Style.Figure, Color = Style.Wait } },
            new SceneObject("unit") { new Label { Text = "until the next bay", Role = Style.Note, Color = Style.SecondText } },
        };
    }

    private static IEnumerable<SceneObject> Light()
    {
        yield return Heading(1100, 46, "Light and colour");
        yield return new("glow") { Place.At(1100, 70, 200, 200), new Glow { Color = Style.Nitro } };
        yield return new("in it") { Place.At(1150, 120, 100, 100), new Image { Sprite = Icon.Trophy } };
        yield return new("hues") { Place.At(1340, 92, 300, 24), new Gradient { Stops = Gradient.Hues, Radius = 12 } };
        yield return new("veil")
        {
            Place.At(1340, 132, 300, 60),
            new Gradient { Stops = [new(0, Style.Text), new(.3f, Style.Text), new(1, Style.Text.WithAlpha(0))] },
        };
        var ball = Picture.Paint("ball", 128, 128, canvas => canvas.DrawCircle(64, 64, 60, new() { Color = SkiaSharp.SKColors.White, IsAntialias = true }));
        Color?[] tints = [null, Style.Bad, Style.Nitro, Style.Go.WithAlpha(.5f)];
        for (var i = 0; i < tints.Length; i++)
            yield return new("tinted") { Place.At(1340 + i * 76, 204, 64, 64), new Image { Sprite = ball, OwnColor = tints[i] } };
    }

    private static IEnumerable<SceneObject> Buttons()
    {
        yield return Heading(64, 300, "Long texts");
        yield return new("price") { Place.At(74, 344, 410, 128), new Button { Text = "Create", EndIcon = Icon.CoinSoft, EndText = "5 000", Role = Style.Primary } };
        yield return new("answers")
        {
            Place.At(520, 364, 800, 88),
            new Row { Spacing = 24 },
            new SceneObject("first") { Place.Size(312, 88), new Button { Text = "Abwarten" } },
            new SceneObject("second") { Place.Size(312, 88), new Button { Text = "Jetzt fertigstellen", Role = Style.Primary } },
        };
        yield return new("own width")
        {
            Place.At(1220, 364, 600, 72),
            new Row(),
            new SceneObject("fits") { Place.Size(height: 72), new Button { Text = "As wide as its text" } },
        };
    }
}
