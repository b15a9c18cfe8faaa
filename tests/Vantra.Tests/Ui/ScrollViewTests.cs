using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class ScrollViewTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly RectTransform _content = Place.Across(0, 0);
    private readonly SceneObject _rows;
    private readonly ScrollView _view;

    public ScrollViewTests()
    {
        _view = new ScrollView { Content = _content };
        _rows = new SceneObject("rows") { _content, new Column { Stretches = true }, new FitContent() };
        _stage.Root.Add(new SceneObject("view") { Place.At(0, 0, 300, 400), new Mask(), _view, _rows });
    }

    public void Dispose() => _stage.Dispose();

    private SceneObject Add(int count, float height = 100)
    {
        SceneObject? last = null;
        for (var i = 0; i < count; i++) _rows.Add(last = new SceneObject($"{i}") { Place.Size(height: height), new Image() });
        _stage.Step();
        return last!;
    }

    private float TopOf(SceneObject row) => Stage.BoxOf(row.Get<Image>()!).Top;

    private void Pull(float from, float to)
    {
        _stage.Down(150, from);
        _stage.Move(150, from + 20 * MathF.Sign(to - from)); // starts the drag
        _stage.Move(150, to);
    }

    private void Settle()
    {
        for (var i = 0; i < 100; i++) _stage.Step();
    }

    [Fact]
    public void ThePositionRunsFromBottomToTopAndBeyondWhileDragged()
    {
        var last = Add(10);
        Assert.Equal(1, _view.Position.Y, .001f);
        _view.Position = new(0, 0);
        Assert.Equal((300f, true), (TopOf(last), _view.IsAtBottom));

        Pull(300, 100);
        Assert.InRange(_view.Position.Y, -.4f, -.01f);
        _stage.Up(150, 100);
        Settle();
        Assert.Equal(0, _view.Position.Y, .001f);
    }

    /// <summary>A text contains nothing that keys could select.</summary>
    [Fact]
    public void ALongTextIsScrolledByArrowKeysAndTheRightStick()
    {
        var last = Add(10);
        _stage.Root.Add(new SceneObject("close") { Place.At(400, 0, 100, 50), new Button() });
        _stage.Press(Key.Down); // selects the button
        _stage.Press(Key.Down);
        Settle();
        Assert.InRange(_view.Position.Y, .5f, .99f);

        Input.Feed(new(InputKind.PadAxis) { PadAxis = PadAxis.RightY, Value = -1 });
        Settle();
        Input.Feed(new(InputKind.PadAxis) { PadAxis = PadAxis.RightY });
        Settle();
        Assert.Equal(300, TopOf(last), 1f);
    }

    /// <summary>For example completed missions, which are at the end of the list and have no button.</summary>
    [Fact]
    public void TheRightStickReachesRowsBeyondTheLastButton()
    {
        Add(10);
        _rows.Find("0")!.Add(new SceneObject("claim") { Place.At(0, 0, 100, 40), new Button() });
        _stage.Step();
        _stage.Press(Key.Down);
        foreach (var (push, position) in (ReadOnlySpan<(float, float)>)[(-1, 0), (1, 1)])
        {
            Input.Feed(new(InputKind.PadAxis) { PadAxis = PadAxis.RightY, Value = push });
            Settle();
            Assert.Equal(position, _view.Position.Y, .01f);
        }
    }

    [Fact]
    public void SelectingAButtonOnACardShowsTheWholeCard()
    {
        var last = Add(4, height: 150);
        foreach (var row in (ReadOnlySpan<SceneObject>)[_rows.Find("0")!, last]) row.Add(new SceneObject("buy") { Place.At(0, 60, 100, 40), new Button() });
        _stage.Step();
        _stage.Press(Key.Down);
        _stage.Press(Key.Down);
        Settle();
        Assert.Equal(last, _stage.Interface.Selected!.Object.Parent);
        Assert.Equal(250, TopOf(last), 1f);
    }

    [Fact]
    public void ShortContentStaysAtZeroButCanStillBeDragged()
    {
        var row = Add(1);
        Assert.Equal((0f, 0f, true), (_view.Position.Y, TopOf(row), _view.IsAtBottom));
        Pull(50, 250);
        Assert.True(_view.Position.Y > 1, $"{_view.Position.Y}"); // in a chat, this loads older messages
        _stage.Up(150, 250);
        Settle();
        Assert.Equal((0f, 0f), (_view.Position.Y, TopOf(row)));
    }

    [Fact]
    public void APositionSetTogetherWithNewRowsIsKeptAfterTheirLayout()
    {
        Add(10);
        for (var i = 0; i < 10; i++) _rows.Add(new SceneObject("new") { Place.Size(height: 100), new Image() });
        _view.Position = new(0, 0);
        _stage.Step();
        Assert.Equal(0, _view.Position.Y, .001f);
    }

    [Fact]
    public void VisibleRowsStayInPlaceWhenOthersAreAddedAboveAndBelow()
    {
        Add(10);
        _view.Position = new(0, .5f);
        _stage.Step();
        var read = _rows.Transform.Children[5].Object;
        var top = TopOf(read);

        var older = Add(1, height: 70);
        older.Transform.MoveToFirst();
        _stage.Step();
        Add(3);
        Assert.Equal(top, TopOf(read));
    }

    [Fact]
    public void AChatStaysAtItsEnd()
    {
        _view.StaysAtBottom = true;
        Add(10);
        var last = Add(2);
        Assert.Equal(300, TopOf(last));
        last.Get<Image>()!.Rect.SizeDelta = new(0, 180); // its height is only known later
        _stage.Step();
        Assert.Equal(220, TopOf(last));
    }

    [Fact]
    public void TheContentMovesExactlyAtItsSpeed()
    {
        Add(30);
        _view.Deceleration = 1;
        var first = _rows.Transform.Children[0].Object;
        _view.Velocity = new(0, 500);
        for (var i = 0; i < 10; i++) _stage.Step(.02);
        Assert.Equal(-100, TopOf(first), .1f);
    }

    [Fact]
    public void TheWheelScrollsAndStopsAtTheEnds()
    {
        Add(10);
        _stage.Move(150, 200);
        _stage.Feed(InputEvent.Wheel(new(0, -1)));
        Settle();
        Assert.Equal(-140, TopOf(_rows.Transform.Children[0].Object), 1f);
        _stage.Feed(InputEvent.Wheel(new(0, 9)));
        Settle();
        Assert.Equal(1, _view.Position.Y, .001f);
    }
}
