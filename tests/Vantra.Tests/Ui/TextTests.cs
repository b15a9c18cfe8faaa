using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

public class TextTests
{
    private static readonly SKRect Wide = new(0, 0, 10_000, 100);

    [Theory]
    [InlineData("<color=red>a</color>b", "ab")]
    [InlineData("<color=#12345678>unclosed", "unclosed")]
    [InlineData("a<b>b<color=#FF0000>c</color>d</b>e", "abcde")]
    [InlineData("a < b and c > d", "a < b and c > d")]
    [InlineData("<blink>a</blink>", "<blink>a</blink>")]
    [InlineData("<b>a</u>", "a</u>")]
    [InlineData("<color=reddish>a", "<color=reddish>a")]
    [InlineData("<size=999999%>a", "<size=999999%>a")]
    [InlineData("<link=>a", "<link=>a")]
    [InlineData("<s>900</s> 600 <unit>kg", "900 600 kg")]
    [InlineData("<color=second>a", "a")]
    public void TagsAreAppliedAndAnythingElseIsKept(string text, string shown)
    {
        using var block = new TextBlock { Text = text };
        Assert.Equal(shown, block.ShownText);
        block.Text = Markup.Escape(text);
        Assert.Equal(text, block.ShownText);
        block.HasMarkup = false;
        block.Text = text + "\u0007";
        Assert.Equal(text, block.ShownText);
    }

    [Fact]
    public void AStyleEndsWithItsTag()
    {
        Assert.True(Width("<b>Torque</b>") > Width("Torque"));
        Assert.Equal(Width("<b>T</b>") + Width("orque"), Width("<b>T</b>orque"), 2f);
        Assert.Equal(2 * Width("Torque"), Width("<size=200%>Torque"), 2f);

        static float Width(string text)
        {
            using var block = new TextBlock { Text = text, Style = Style.Title };
            return block.PreferredWidth;
        }
    }

    /// <param name="signs">The available width, in characters as wide as the font size.</param>
    [Theory]
    [InlineData("车间。您也可以", 2.5f, "车|间。|您也|可以")] // a full stop never begins a line
    [InlineData("は「今」と", 3.2f, "は|「今」|と")] // an opening quotation mark never ends one
    [InlineData("완료할까요 지금", 6, "완료할까요 |지금")] // Korean breaks at spaces
    [InlineData("one  two", 2.5f, "one  |two")]
    [InlineData("\na\n\nb", 9, "\n|a\n|\n|b")]
    [InlineData("Fertigstellen", 3, "Fertig|stellen")]
    [InlineData("次の車を選んでください。", 8.5f, "次の車を|選んでください。")] // Japanese breaks between phrases
    [InlineData("もう一度お試しください。", 8.5f, "もう一度|お試しください。")]
    [InlineData("加入别的俱乐部。", 6.9f, "加入别的俱|乐部。")] // the last line never has only one character
    [InlineData("On y va ?", 3.4f, "On y |va ?")]
    public void LinesBreakWhereTheScriptAllows(string text, float signs, string lines)
    {
        using var block = new TextBlock { Text = text, Wraps = true, Fit = TextFit.Spill, Style = new(100, 400, 100) };
        var box = new SKRect(0, 0, signs * 100, 10_000);
        var broken = "";
        for (var i = 0; i < text.Length; i++)
        {
            if (i > 0 && block.CaretAt(i, box, Align.TopLeft).Y > block.CaretAt(i - 1, box, Align.TopLeft).Y) broken += '|';
            broken += text[i];
        }
        Assert.Equal(lines, broken);
        Assert.Equal((lines.Count('|') + 1) * block.LineHeight, block.HeightFor(box.Width));
    }

    [Fact]
    public void CapitalisingKeepsLetters()
    {
        using var block = new TextBlock { Text = "Weißer Rauch, Élan", Style = Style.Caption };
        Assert.Equal("WEIẞER RAUCH, ÉLAN", block.ShownText);
    }

    [Fact]
    public void ATextThatIsTooLongShrinksAndThenEndsInAnEllipsis()
    {
        using var block = new TextBlock { Text = "Fertigstellen", Style = Style.Action };
        var full = block.PreferredWidth;
        Assert.Equal(full * .9f, InkedWidth(full * .9f), full * .05f);
        Assert.InRange(InkedWidth(full * .4f), full * .2f, full * .4f);

        float InkedWidth(float room) => block.CaretAt(int.MaxValue, new SKRect(0, 0, room, 60), Align.MiddleLeft).X;
    }

    [Theory]
    [InlineData("Fertigstellen")]
    [InlineData("真夜中のレーサー")]
    [InlineData("한밤의레이서민준")]
    public void ATruncatedTextEndsInDotsOnTheBaseline(string text)
    {
        using var block = new TextBlock { Text = text, Fit = TextFit.Cut, Style = new(100, 400, 100) };
        var box = new SKRect(0, 0, 360, 120);
        using SKBitmap picture = new(360, 120);
        using SKCanvas canvas = new(picture);
        using SKPaint paint = new() { Color = SKColors.White };
        block.Draw(canvas, box, Align.MiddleLeft, paint);
        var lastSign = (int)block.CaretAt(int.MaxValue, box, Align.MiddleLeft).X;
        var inked = Enumerable.Range(0, 120).Where(y => Enumerable.Range(lastSign + 2, 358 - lastSign).Any(x => picture.GetPixel(x, y).Alpha > 128)).ToArray();
        Assert.NotEmpty(inked);
        Assert.InRange(inked[0], 70, 100);
    }

    [Theory]
    [InlineData("Gear", 1f, false, false)]
    [InlineData("Getriebeölung", .7f, false, false)]
    [InlineData("Getriebeölwechselanzeige", .7f, true, false)]
    [InlineData("Gear\uE000", 1f, false, true)]
    public void MeasuringTextsReportsTheResultForEach(string text, float least, bool isCut, bool lacksSign)
    {
        using var stage = new Stage();
        stage.Add<Label>(new("text") { Place.At(0, 0, 130, 60), new Label { Text = text, Role = Style.TileTitle, Fit = TextFit.Shrink } });
        var heard = new List<DrawnText>();
        stage.Interface.MeasureTexts((drawn, _) => heard.Add(drawn));
        Assert.Equal((isCut, lacksSign), (heard.Single().IsCut, heard.Single().LacksSign));
        Assert.InRange(heard[0].Scale, least - .01f, least == 1 ? 1 : .99f);
    }

    [Theory]
    [InlineData("Torque 07.246")]
    [InlineData("two\nlines")]
    [InlineData("换挡 Shift 変速")]
    [InlineData("שלום 12")]
    public void EveryCaretPositionIsFoundAgainUnderThePointer(string text)
    {
        using var block = new TextBlock { Text = text, Style = Style.Body };
        for (var i = 0; i <= text.Length; i++)
        {
            var caret = block.CaretAt(i, Wide, Align.Center);
            Assert.Equal(i, block.CharacterAt(new(caret.X + .01f, caret.Y + 2), Wide, Align.Center));
        }
    }

    [Fact]
    public void LinksReportTheirNumberAndId()
    {
        using var block = new TextBlock { Text = "See <link=rules>rules</link> or <link=help>help</link>", Style = Style.Body };
        var place = block.CaretAt("See rules or he".Length, Wide, Align.MiddleLeft);
        Assert.Equal(new TextLink(1, "help"), block.LinkAt(new(place.X, place.Y + 5), Wide, Align.MiddleLeft));
        Assert.Null(block.LinkAt(new(1, place.Y + 5), Wide, Align.MiddleLeft));
    }

    /// <summary>Makes each character a link, which shows its position. Capital letters stand for Hebrew letters; brackets are written as typed.</summary>
    [Theory]
    [InlineData("AB CD", "DC BA")]
    [InlineData("hi AB CD! you", "hi DC BA! you")]
    [InlineData("AB (CD) 12:30", "12:30 )DC( BA")]
    [InlineData("5 AB, (CD)?", "?)DC( ,BA 5")]
    [InlineData("AB (cd) 5", "5 )cd( BA")]
    [InlineData("AB vs CD, e 50%!", "!e 50% ,DC vs BA")] // a text runs as its first letter does
    [InlineData("a AB (cd) 5", "a BA (cd) 5")]
    [InlineData("a 1 AB 50% C", "a 1 C 50% BA")]
    [InlineData("a (AB) b", "a (BA) b")]
    public void HebrewRunsFromRightToLeft(string text, string seen)
    {
        var signs = text.Select(sign => $"<link={sign}>{(char.IsAsciiLetterUpper(sign) ? (char)(sign - 'A' + 'א') : sign)}</link>");
        using var block = new TextBlock { Text = string.Concat(signs), Style = new(100, 400, 100) };
        var found = Enumerable.Range(0, (int)block.PreferredWidth).Select(x => block.LinkAt(new(x, 50), Wide, Align.MiddleLeft)).OfType<TextLink>().Distinct();
        Assert.Equal(seen, string.Concat(found.Select(link => link.Id)));
    }

    [Fact]
    public void ASentenceOfTheGameIsNotTurnedByTheNameThatItBeginsWith()
    {
        using var loop = new GameLoop();
        using var block = new TextBlock { Text = Locales.Localize("{0} decides", "<link=name>אב</link>"), Style = new(100, 400, 100) };
        Assert.NotNull(block.LinkAt(new(9, 50), Wide, Align.MiddleLeft));
    }

    [Fact]
    public void ACharacterThatNoFontContainsIsStillVisible()
    {
        using var block = new TextBlock { Text = "\uE000", Style = new(100, 400, 100) };
        using SKBitmap picture = new(100, 120);
        using SKCanvas canvas = new(picture);
        using SKPaint paint = new() { Color = SKColors.White };
        block.Draw(canvas, new SKRect(0, 0, 100, 120), Align.MiddleLeft, paint);
        Assert.Contains(picture.Pixels, pixel => pixel.Alpha > 128);
    }

    [Fact]
    public void NumbersDrawnDigitByDigitAreAsWideAsShapedText()
    {
        var label = new Label { Role = Style.Figure, Text = "07.246" };
        var shaped = label.ContentWidth;
        label.SetText("07.246");
        Assert.Equal(shaped, label.ContentWidth, 1f);
        Assert.Equal("07.246", label.Text);
    }
}
