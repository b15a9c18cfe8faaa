using System.Numerics;
using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class DrawingTests : IDisposable
{
    private readonly Stage _stage = new(480, 270);

    public void Dispose() => _stage.Dispose();

    private Counter Screen(out SceneObject screen, float x = 0, bool isLive = false)
    {
        var counter = new Counter();
        screen = new SceneObject("screen") { new ScreenLayer { IsLive = isLive }, new UiGroup(), new SceneObject("box") { Place.At(x, 0, 400, 400), counter } };
        _stage.Root.Add(screen);
        Frame();
        return counter;
    }

    private SKBitmap Frame()
    {
        _stage.Step();
        return _stage.Draw();
    }

    [Fact]
    public void AScreenIsOnlyRedrawnWhenItHasChanged()
    {
        var counter = Screen(out var screen);
        var live = Screen(out _, x: 800, isLive: true);
        (counter.Drawn, live.Drawn) = (0, 0);

        for (var i = 0; i < 3; i++) Frame().Dispose();
        screen.Get<UiGroup>()!.Opacity = .5f; // the cached picture is faded without redrawing it
        using (var faded = Frame()) Assert.Equal(new SKColor(0x63, 0x80, 0x1F), faded.GetPixel(20, 20), Near);
        Assert.Equal((0, 4), (counter.Drawn, live.Drawn));

        Action[] changes =
        [
            () => counter.Color = Style.News,
            () => counter.Transform.LocalScale = new(.5f),
            () => counter.Rect.AnchoredPosition += new Vector2(5, 0),
            () => counter.Object.SetActive(false),
            () => counter.Object.SetActive(true),
            () => screen.Add(new SceneObject("more") { new Image() }),
            () => counter.Transform.MoveToLast(),
            () => Input.Feed(InputEvent.Resize(960, 540)),
        ];
        for (var i = 0; i < changes.Length; i++)
        {
            counter.Drawn = 0;
            changes[i]();
            Frame().Dispose();
            Assert.True(counter.Drawn == (counter.Object.ActiveSelf ? 1 : 0), $"change {i}: drawn {counter.Drawn} times");
        }
    }

    /// <summary>For screens that close: their data may change meanwhile, and pictures and parts may be gone.</summary>
    [Fact]
    public void AFrozenScreenKeepsItsContentsWhileItsPartsMoveAndFade()
    {
        var box = Screen(out var screen);
        SceneObject part = new("part") { Place.At(400, 0, 400, 400), new UiGroup(), new SceneObject("inside") { Place.At(0, 0, 200, 400), new Image { Color = Color.White } } };
        screen.Add(part);
        Frame().Dispose();

        screen.Find("part/inside")!.DestroyNow(); // in the same frame, and not drawn yet
        box.Color = Style.News;
        screen.Get<ScreenLayer>()!.IsFrozen = true;
        box.Object.SetActive(false);
        screen.Add(new SceneObject("late") { Place.At(1200, 0, 400, 400), new Image { Color = Color.White } });
        part.Get<UiGroup>()!.Opacity = .5f;
        ((RectTransform)part.Transform).AnchoredPosition += new Vector2(400, 0);
        using (var frozen = Frame())
        {
            Assert.Equal(Style.Go.ToSkia(), frozen.GetPixel(20, 20), Near);
            Assert.Equal([0, 128, 0, 0], ((int[])[120, 220, 270, 320]).Select(x => (int)frozen.GetPixel(x, 20).Red));
        }

        screen.SetActive(false);
        screen.SetActive(true);
        using var current = Frame();
        Assert.Equal([0, 0, 255], ((int[])[20, 220, 320]).Select(x => (int)current.GetPixel(x, 20).Red));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void AnUnchangedScreenAllocatesNothing(bool isLive)
    {
        _stage.Root.Add(new SceneObject("screen")
        {
            new ScreenLayer { IsLive = isLive },
            new SceneObject("row")
            {
                Place.At(0, 0, 900, 88), new Row(),
                new SceneObject("wait") { Place.Size(300, 88), new Button { Text = "Wait", Icon = Icon.Clock } },
                new SceneObject("finish") { Place.Size(300, 88), new Button { Text = "A rather long answer", Role = Style.Primary, HasNews = true } },
            },
            new SceneObject("figure") { Place.At(0, 100, 300, 80), new NumberLabel { Number = "187", Unit = "kW", Gain = "+6", Caption = "Power" } },
            new SceneObject("glow") { Place.At(300, 100, 80, 80), new Glow { Color = Style.Go } },
            new SceneObject("hues") { Place.At(400, 100, 300, 24), new Gradient { Stops = Gradient.Hues, Radius = 12 } },
            new SceneObject("slider") { Place.At(400, 140, 300, 40), new Slider { ResetValue = .5f, Value = .2f } },
            new SceneObject("chart") { Place.At(0, 200, 560, 330), new LineChart { Lines = [new([new(0, 0), new(1, 1)])], Dots = [new(new(1, 1))], Limit = new(.9f, "9") } },
            new SceneObject("locked") { Place.At(800, 200, 210, 168), new LockDisc() },
        });
        Frame().Dispose();
        using var picture = new SKBitmap(480, 270);
        using var canvas = new SKCanvas(picture);
        for (var i = 0; i < 30; i++) Once();

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Once();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Once()
        {
            _stage.Step();
            _stage.Interface.Draw(canvas);
        }
    }

    [Fact]
    public void AnErrorInOneGraphicDoesNotAffectTheOthers()
    {
        Screen(out var screen);
        screen.Add(new SceneObject("broken") { new Broken() });
        screen.Add(new SceneObject("bar") { Place.At(0, 0, 400, 400), new Image { Color = Style.News } });
        using var picture = Frame();
        Assert.Equal(Style.News.ToSkia(), picture.GetPixel(20, 20));
    }

    [Fact]
    public void TheMainButtonIsLimeWithDarkTextAndSlanted()
    {
        _stage.Root.Add(new SceneObject("race") { Place.At(100, 100, 1000, 500), new Button { Role = Style.Primary, Text = "Race", TextRole = Style.MainAction } });
        using var picture = Frame();
        var scale = _stage.Canvas.Scale;
        SKColor At(float x, float y) => picture.GetPixel((int)(x * scale), (int)(y * scale));

        Assert.Equal(Style.Go.ToSkia(), At(180, 100 + 500 * .45f), Near);
        Assert.True(At(105, 590).Green > 200 && At(105, 110).Green < 120, "the top of the shape must lean to the right");
        var inked = Enumerable.Range(300, 600).Count(x => At(x, 350).Green < 60);
        Assert.InRange(inked, 40, 400); // letters, not a solid area
    }

    [Fact]
    public void DarkDetailsOnAShapeStayVisibleInASingleColour()
    {
        var emblem = new Icon("emblem", new("M0 0h24v24H0z", Fill: Style.News), new IconShape("M8 8h8v8H8z", Fill: Style.Ink));
        _stage.Root.Add(new SceneObject("emblem") { Place.At(0, 0, 400, 400), new Image { Sprite = emblem, Color = Style.Go } });
        using var picture = Frame();
        Assert.Equal(Style.Go.ToSkia(), picture.GetPixel(10, 50));
        Assert.Equal(SKColors.Black, picture.GetPixel(50, 50));
    }

    [Fact]
    public void APanelClipsItsChildrenAtItsCorners()
    {
        var panel = new Panel { Role = Style.Panel with { Radius = 40 } };
        _stage.Root.Add(new SceneObject("panel") { Place.At(0, 0, 400, 400), panel, new SceneObject("edge") { new Image { Color = Color.White } } });
        using (var open = Frame()) Assert.Equal(SKColors.White, open.GetPixel(1, 1));
        panel.ClipsContent = true;
        using var clipped = Frame();
        Assert.NotEqual(SKColors.White, clipped.GetPixel(1, 1));
        Assert.Equal(SKColors.White, clipped.GetPixel(50, 1));
    }

    [Fact]
    public void APictureIsMultipliedByItsColour()
    {
        var ball = Picture.Paint("ball", 8, 8, canvas => canvas.Clear(new(200, 200, 200)));
        var image = _stage.Add<Image>(new("ball") { Place.At(0, 0, 400, 400), new Image { Sprite = ball, Color = new(1, .5f, 0) } });
        using (var tinted = Frame()) Assert.Equal(new SKColor(200, 100, 0), tinted.GetPixel(20, 20), Near);
        image.OwnColor = null;
        using var plain = Frame();
        Assert.Equal(new SKColor(200, 200, 200), plain.GetPixel(20, 20), Near);
    }

    [Fact]
    public void AListFadesWhereItContinuesAndDoesNotClipGlowsWhereItEnds()
    {
        var content = Place.Along(0, 1200);
        var view = new SceneObject("view")
        {
            Place.At(400, 400, 800, 200),
            new Mask { Room = 40, FadeLength = 100 },
            new ScrollView { Content = content, IsHorizontal = true, IsVertical = false },
            new SceneObject("content") { content, new SceneObject("bar") { Place.Fill(-20, 0, -20, 0), new Image { Color = Color.White } } },
        };
        _stage.Root.Add(view);
        Assert.Equal("##+.", Ends()); // at the left end, 20 units outside are visible and the inside is fully opaque; at the right it fades out, with nothing outside
        view.Get<ScrollView>()!.Position = new(1, 0);
        Assert.Equal(".+##", Ends());

        string Ends()
        {
            using var picture = Frame();
            return string.Concat(((int[])[388, 430, 1170, 1212]).Select(x => picture.GetPixel(x / 4, 125).Red switch { > 240 => '#', > 20 => '+', _ => '.' }));
        }
    }

    [Fact]
    public void BrightDetailsOfADisabledControlStayBright()
    {
        var tile = new Button { Role = Style.Tile, IsInteractable = false };
        _stage.Root.Add(new SceneObject("tile")
        {
            Place.At(0, 0, 800, 400),
            tile,
            new SceneObject("name") { Place.At(0, 0, 400, 400), new Image { Color = Color.White } },
            new SceneObject("time") { Place.At(400, 0, 400, 400), new UiGroup { StaysBright = true }, new Image { Color = Color.White } },
        });
        using var picture = Frame();
        Assert.InRange(picture.GetPixel(50, 50).Red, 90, 160);
        Assert.Equal(255, picture.GetPixel(150, 50).Red);
    }

    [Fact]
    public void ButtonsInARowShrinkTheirTextsTogether()
    {
        Button wait = new() { Text = "HHHH" }, finish = new() { Text = "H" };
        _stage.Root.Add(new SceneObject("row")
        {
            Place.At(0, 0, 1900, 400),
            new Row(),
            new SceneObject("wait") { Place.Size(900, 400), wait },
            new SceneObject("finish") { Place.Size(900, 400), finish },
        });
        wait.TextRole = finish.TextRole = Style.MainAction with { Size = 300 };
        var alone = LetterHeight();
        finish.Text = "HHHHHH";
        Assert.InRange(LetterHeight(), alone * .6f, alone * .95f);

        int LetterHeight()
        {
            using var picture = Frame();
            return Enumerable.Range(0, 100).Count(y => Enumerable.Range(20, 180).Any(x => picture.GetPixel(x, y).Red > 200));
        }
    }

    private static bool Near(SKColor a, SKColor b) =>
        Math.Abs(a.Red - b.Red) < 4 && Math.Abs(a.Green - b.Green) < 4 && Math.Abs(a.Blue - b.Blue) < 4;

    private sealed class Counter : Graphic
    {
        public int Drawn;

        protected override void Draw(Painter painter, SKRect box)
        {
            Drawn++;
            painter.Fill(box, OwnColor ?? Style.Go);
        }
    }

    private sealed class Broken : Graphic
    {
        protected override void Draw(Painter painter, SKRect box)
        {
            painter.Canvas.Save();
            painter.Opacity = 0;
            throw new InvalidDataException("no picture");
        }
    }
}
