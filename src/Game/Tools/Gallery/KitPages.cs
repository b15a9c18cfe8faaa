using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>The pieces that screens are made of, in all their states; the last part of an address is a language.</summary>
internal static class KitPages
{
    [Address("Gallery/Kit/Figures")]
    private static SceneObject[] ShowFigures() => Page("figures", [.. Figures(), .. Light(), .. LongTexts(), .. Tiles()]);

    [Address("Gallery/Kit/Rows")]
    private static SceneObject[] ShowRows() => KitRows.Page("en");

    [Address("Gallery/Kit/Rows/de")]
    private static SceneObject[] ShowGermanRows() => KitRows.Page("de");

    [Address("Gallery/Kit/Rows/ja")]
    private static SceneObject[] ShowJapaneseRows() => KitRows.Page("ja");

    private static IEnumerable<SceneObject> Figures()
    {
        yield return Heading(64, 46, "Figures");
        yield return new("power") { Place.At(64, 88, 200, 80), new NumberLabel { Number = "187", Unit = "kW", Gain = "+6", Caption = "Power" } };
        yield return new("time") { Place.At(284, 88, 200, 80), new NumberLabel { Number = "14.50", Unit = "s", Caption = "Quarter mile" } };
        yield return new("weight")
        {
            Place.At(504, 88, 200, 80), new NumberLabel { Number = "1 420", Unit = "kg", Gain = "+35", GainColor = Style.BadText, Caption = "Weight" },
        };
        yield return new("small") { Place.At(724, 88, 200, 40), new NumberLabel { Number = "314", Unit = "Nm", Gain = "+9", Role = Style.SmallAmount, Align = Align.MiddleRight } };
        yield return new("row")
        {
            Place.At(724, 128, 300, 60),
            new Row { SharesBaseline = true, Spacing = 8 },
            new SceneObject("clock") { Place.Size(28, 28), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
            new SceneObject("now") { new Label { Text = "12:40", Role = Style.Figure, Color = Style.Wait } },
            new SceneObject("unit") { new Label { Text = "until the next bay", Role = Style.Note, Color = Style.SecondText } },
        };
        yield return new("marked")
        {
            Place.At(64, 190, 900, 52),
            new Label { Text = "<color=quiet><s>900</s></color> 600   4<unit>/8</unit>   <color=go>+12</color>", Role = Style.Figure },
        };
        yield return new("small gain") { Place.At(504, 214, 400, 8), new ProgressBar { Value = .62f, Gain = .625f } };
    }

    private static IEnumerable<SceneObject> Light()
    {
        yield return Heading(1100, 46, "Light and colour");
        yield return new("glow") { Place.At(1100, 70, 200, 200), new Glow { Color = Style.Nitro } };
        yield return new("in it") { Place.At(1150, 120, 100, 100), new Image { Sprite = Icon.Trophy, LineWidth = 1.2f } };
        yield return new("hues") { Place.At(1340, 92, 300, 24), new Gradient { Stops = Gradient.Hues, Radius = 12 } };
        yield return new("veil")
        {
            Place.At(1340, 132, 300, 60),
            new Gradient { Stops = [new(0, Style.Text), new(.3f, Style.Text), new(1, Style.Text.WithAlpha(0))] },
        };
        Color?[] tints = [null, Style.Bad, Style.Nitro, Style.Go.WithAlpha(.5f)];
        for (var i = 0; i < tints.Length; i++)
            yield return new("tinted") { Place.At(1340 + i * 76, 204, 64, 64), new Image { Sprite = KitWorkshop.Ball, OwnColor = tints[i] } };
        yield return new("looking")
        {
            Place.At(1700, 92, 140, 140),
            new ProgressRing { Value = .25f, Width = 10, TurnSeconds = 1.5f },
            new SceneObject("time") { new Label { Text = "0:07", Role = Style.Figure, Align = Align.Center } },
        };
    }

    private static IEnumerable<SceneObject> LongTexts()
    {
        yield return Heading(64, 300, "Long texts");
        yield return new("price") { Place.At(74, 344, 410, 128), new Button { Text = "Create", EndIcon = Icon.CoinSoft, EndText = "5 000", Role = Style.Primary } };
        yield return new("answers")
        {
            Place.At(520, 364, 800, 88),
            new Row { Spacing = 24 },
            new SceneObject("first") { Place.Size(312, 88), new Button { Text = "Abwarten" } },
            new SceneObject("second") { Place.Size(312, 88), new Button { Text = "Fertigstellen", Role = Style.Primary } },
        };
        yield return new("own width")
        {
            Place.At(1220, 364, 600, 72),
            new Row(),
            new SceneObject("fits") { Place.Size(height: 72), new Button { Text = "As wide as its text" } },
        };
    }

    private static IEnumerable<SceneObject> Tiles()
    {
        yield return Heading(64, 520, "News, locks, a tile that is off");
        yield return new("entry") { Place.At(64, 560, 420, 80), new Button { Role = Style.Entry, Text = "Garage", Icon = Icon.Home, HasNews = true, Align = Align.MiddleLeft } };
        yield return new("missions") { Place.At(520, 560, 400, 60), new Label { Text = "Missions", Role = Style.RowTitle }, new NewsDot() };
        yield return new("off")
        {
            Place.At(760, 560, 210, 128),
            new Button { Role = Style.Tile, IsInteractable = false },
            new SceneObject("icon") { Place.At(20, 20, 40, 40), new Image { Sprite = Icon.Up } },
            new SceneObject("name") { Place.At(20, 68, 170, 40), new Label { Text = "Upgrade", Role = Style.TileTitle } },
            new SceneObject("time")
            {
                Place.At(20, 22, 130, 36, Align.TopRight),
                new UiGroup { StaysBright = true },
                new Row { Align = Align.MiddleRight, Spacing = 8 },
                new SceneObject("clock") { Place.Size(24, 24), new Image { Sprite = Icon.Clock, Color = Style.Wait } },
                new SceneObject("left") { new Label { Text = "12:40", Role = Style.TinyAmount, Color = Style.Wait } },
            },
        };
        yield return new("locked")
        {
            Place.At(1000, 560, 210, 168),
            new Button { Role = Style.Tile },
            new SceneObject("name") { Place.At(16, 98, 180, 40), new Label { Text = "Skarn", Role = Style.TileTitle } },
            new SceneObject("lock") { new LockDisc { Raised = 20 } },
        };

        yield return Heading(64, 750, "A strip that goes on");
        var tiles = Enumerable.Range(1, 9).Select(i => new SceneObject($"{i}")
        {
            Place.Size(210, 168),
            new Button { Role = Style.Tile, IsChosen = i is 1 or 4 },
            new SceneObject("number") { new Label { Text = $"{i}", Role = Style.Figure, Align = Align.Center } },
        });
        yield return ScrollStrip.Build(Place.At(64, 800, 1340, 168), 16, out _, [.. tiles]);
    }
}
