using System.Globalization;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class TextTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public TextTests()
    {
        Locales.Load(Path.Combine(AppContext.BaseDirectory, "content", "locales"));
        Locales.Selected = Locales.All[0];
    }

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData("", "", "512", "512.0")]
    [InlineData("", "", "2.5", "2.5")]
    [InlineData("", "", "-0.25", "-0.25")]
    [InlineData("00", "000", "5.25", "05.250")]
    [InlineData("00", "000", "2.3", "02.300")]
    [InlineData("00", "000", "0.58", "00.580")]
    [InlineData("00", "000", "123.3759", "123.375")]
    [InlineData("00", "000", "9.999999999999998", "10.000")]
    [InlineData("#,##0", "0", "12", ",12.0")]
    public void PatternsDetermineTheDigits(string integral, string fractional, string value, string text)
    {
        var format = new NumericString(integral, fractional);
        format.SetValue(double.Parse(value, CultureInfo.InvariantCulture));
        Assert.Equal(text, format.ToString());
    }

    [Fact]
    public void WholeNumbersAndRaceTicksAreNotReformatted()
    {
        var format = new NumericString("+0");
        foreach (var (value, text) in ((long, string)[])[(15, "+15"), (0, "+0"), (long.MaxValue, "+9223372036854775807")])
        {
            format.SetValue(value);
            Assert.Equal(text, format.ToString());
        }
        var time = new NumericString("00", "000");
        for (var tick = 0; tick < 3000; tick++)
        {
            time.SetValue(tick * .02);
            Assert.Equal($"{tick / 50:00}.{tick % 50 * 20:000}", time.ToString());
        }
        time.SetValue(double.NaN);
        Assert.Equal("", time.ToString());
    }

    [Fact]
    public void TimersShowTheirTwoLargestUnitsInTheSelectedLanguage()
    {
        Assert.Equal("1d 3h", new TimeSpan(1, 3, 20, 0).Format());
        Assert.Equal("2h 5m", new TimeSpan(2, 5, 59).Format());
        Assert.Equal("59:59", new TimeSpan(0, 59, 59).Format());
        Locales.Selected = Locales.All[5];
        Assert.Equal("1 T 3 Std.", new TimeSpan(1, 3, 20, 0).Format());
    }

    [Fact]
    public void TextAppearsWordByWordAndCanBeSkipped()
    {
        Label label = new();
        var typing = new TypingTextAnimation { Label = label, PlayOnAwake = false };
        var target = new SceneObject("text") { new Canvas(), label, typing };
        typing.Localize("lbl_popup_changeorservice"); // set before the object is active: the text must appear, not its key
        Scenes.Active.Add(target);
        var shown = new List<string>();
        for (var i = 0; i < 20; i++)
        {
            _loop.Step(.02);
            if (shown.Count == 0 || shown[^1] != label.Text) shown.Add(label.Text);
        }
        Assert.Contains("Pick another", shown);
        Assert.Contains(shown, text => text.StartsWith("Pick another <color=#"));
        typing.Skip();
        Assert.Equal(("Pick another car, or service this one.", true), (label.Text, typing.IsFinished));
    }

    [Theory]
    [InlineData(-100, 150f, 150f)]
    [InlineData(100, 150f, 150f)]
    [InlineData(-100, 720f, 40f, 40f)] // one text that is longer than the window
    public void ATickerNeverShowsAGap(float speed, params float[] widths)
    {
        var content = new RectTransform { AnchorMin = new(0, 0), AnchorMax = new(0, 1), Pivot = new(0, .5f) };
        var (row, window) = (new Row { Spacing = 10 }, Place.At(0, 0, 400, 50));
        var items = new SceneObject("items") { content, row, new FitContent { Width = true, Height = false } };
        foreach (var width in widths) items.Add(new SceneObject("item") { Place.Size(width, 50) });
        var line = new RunningLine { TargetPanel = row, Mask = window, DistancePerSecond = new(speed, 0), RunOnStart = true };
        var box = new SceneObject("window") { window, line, items };
        Scenes.Active.Add(new SceneObject("canvas") { new Canvas(), box });
        for (var i = 0; i < 600; i++)
        {
            box.SetActive(i is < 100 or > 200); // it continues from where it was hidden
            _loop.Step(box.ActiveSelf ? 1 / 60.0 : .3);
            var (left, right) = (content.OffsetMin.X, content.OffsetMin.X + content.Size.X);
            Assert.True(left <= 10.01f && right >= 389.99f, $"{left} to {right}"); // the normal spacing is no gap
        }
    }

    [Fact]
    public void ACountdownFollowsTheClockAndEndsOnce()
    {
        var clock = new ManualClock();
        var timer = new UITimer { TimeLabel = new Label(), Clock = clock };
        var target = new SceneObject("timer") { new Canvas(), timer, timer.TimeLabel };
        Scenes.Active.Add(target);
        int ends = 0, ticks = 0;
        timer.Setup(TimeSpan.FromSeconds(90), null, () => ends++, () => ticks++);
        Assert.Equal("01:30", timer.TimeLabel.Text);
        clock.Now += TimeSpan.FromSeconds(31);
        _loop.Step(.01);
        Assert.Equal("00:59", timer.TimeLabel.Text);
        target.SetActive(false);
        clock.Now += TimeSpan.FromHours(1);
        _loop.Step(.01);
        target.SetActive(true);
        _loop.Step(.01);
        _loop.Step(.01);
        Assert.Equal(("00:00", 1, 2), (timer.TimeLabel.Text, ends, ticks));
    }

    /// <summary>Frame times and the clock never match to the millisecond.</summary>
    [Fact]
    public void AStopwatchSkipsNoSecond()
    {
        var clock = new ManualClock();
        var watch = new UIStopWatch { TimeLabel = new Label(), Clock = clock };
        Scenes.Active.Add(new SceneObject("watch") { new Canvas(), watch, watch.TimeLabel });
        var begun = clock.Now;
        watch.UpdateStartFrom(begun - new TimeSpan(0, 61, 5));
        List<string> shown = [watch.TimeLabel.Text];
        for (var frame = 1; frame < 65; frame++)
        {
            clock.Now = begun + TimeSpan.FromSeconds(frame * .05 + (frame < 30 ? -.004 : .004));
            _loop.Step(.05);
            if (shown[^1] != watch.TimeLabel.Text) shown.Add(watch.TimeLabel.Text);
        }
        Assert.Equal(["01:05", "01:06", "01:07", "01:08"], shown);
    }

    private sealed class ManualClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = DateTimeOffset.UnixEpoch;
        public override DateTimeOffset GetUtcNow() => Now;
    }
}
