using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

public sealed class LayoutTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    private static SceneObject Box(string name, float width, float height, params ReadOnlySpan<Component> more)
    {
        var box = new SceneObject(name) { Place.Size(width, height), new Image() };
        foreach (var component in more) box.Add(component);
        return box;
    }

    private string Boxes(SceneObject parent)
    {
        _stage.Step();
        return string.Join(" ", parent.Transform.Children.Where(child => child.Object.ActiveSelf).Select(child =>
        {
            var (left, top, width, height) = Stage.BoxOf(child.Get<Image>()!);
            return $"{child.Name}:{left},{top},{width},{height}";
        }));
    }

    [Fact]
    public void ARowPositionsItsChildrenAndSkipsHiddenOnes()
    {
        var hidden = Box("hidden", 100, 10);
        hidden.SetActive(false);
        var free = new LayoutElement();
        var row = new SceneObject("row")
        {
            Place.At(0, 0, 500, 100),
            new Row { Padding = new(10, 0), Spacing = 20 },
            Box("a", 50, 40),
            hidden,
            Box("b", 0, 60, new LayoutElement { Grows = 1, MinWidth = 30 }),
            Box("c", 70, 100, free),
        };
        _stage.Root.Add(row);
        Assert.Equal("a:10,30,50,40 b:80,20,320,60 c:420,0,70,100", Boxes(row));

        free.IgnoresLayout = true;
        free.Rect.AnchoredPosition = new(35, -350);
        Assert.Equal("a:10,30,50,40 b:80,20,410,60 c:0,300,70,100", Boxes(row));

        free.IgnoresLayout = false;
        hidden.SetActive(true);
        Assert.Equal("a:10,30,50,40 hidden:80,45,100,10 b:200,20,200,60 c:420,0,70,100", Boxes(row));

        row.Get<Row>()!.Enabled = false;
        hidden.SetActive(false);
        Assert.Equal("a:10,30,50,40 b:200,20,200,60 c:420,0,70,100", Boxes(row));
    }

    [Fact]
    public void TextsInARowShareABaseline()
    {
        Label number = new() { Text = "187", Role = Style.Figure }, unit = new() { Text = "kW", Role = Style.Figure with { Size = 20 } };
        var row = new SceneObject("row")
        {
            Place.At(0, 0, 500, 100),
            new Row { SharesBaseline = true },
            new SceneObject("number") { number },
            new SceneObject("unit") { unit },
            Box("icon", 10, 10),
        };
        _stage.Root.Add(row);
        _stage.Step();

        Assert.Equal(LineOf(number), LineOf(unit), tolerance: .6f);
        Assert.InRange(LineOf(number), 50, 50 + Style.Figure.Size / 2); // the row is centred
        Assert.Equal(45, Stage.BoxOf(row.Transform.Children[2].Get<Image>()!).Top, tolerance: .6f);

        static float LineOf(Label label)
        {
            var (_, top, width, height) = Stage.BoxOf(label);
            return top + label.BaselineIn(width, height);
        }
    }

    [Fact]
    public void AColumnAdaptsToItsTextAndGrowsDownwards()
    {
        var label = new Label { Text = "One line", Role = Style.Body, Wraps = true };
        var column = new SceneObject("column")
        {
            Place.At(100, 200, 300, 0),
            new Column { Padding = new(20), Spacing = 10, Stretches = true },
            new FitContent(),
            new SceneObject("text") { label },
            Box("bar", 0, 8),
        };
        _stage.Root.Add(column);
        _stage.Step();
        var line = label.Rect.Size.Y;
        Assert.Equal((100f, 200f, 300f, 58 + line), Stage.BoxOf(column.Get<Column>()!));

        label.Text = "Now there is far more to say than a single line of this narrow column can hold";
        column.GetAbove<Canvas>()!.Rect.LayOutNow();
        var (_, top, _, height) = Stage.BoxOf(column.Get<Column>()!);
        Assert.True(label.Rect.Size.Y >= 3 * line, $"{label.Rect.Size.Y} of {line}");
        Assert.Equal((200f, 58 + label.Rect.Size.Y), (top, height));
    }

    [Fact]
    public void AGridFillsRowsAndReportsItsHeight()
    {
        var grid = new SceneObject("grid") { Place.At(0, 0, 330, 0), new Grid { CellSize = new(100, 50), Spacing = 15 }, new FitContent() };
        for (var i = 0; i < 5; i++) grid.Add(Box($"{i}", 0, 0));
        _stage.Root.Add(grid);
        Assert.Equal("0:0,0,100,50 1:115,0,100,50 2:230,0,100,50 3:0,65,100,50 4:115,65,100,50", Boxes(grid));
        Assert.Equal(115, grid.Get<Grid>()!.Rect.Size.Y);
    }

    [Fact]
    public void ACopyOfALaidOutRowStillAdaptsToItsContent()
    {
        var row = new SceneObject("row") { Place.At(0, 0, 900, 50), new Row(), new SceneObject("text") { new Label { Text = "Short" } } };
        _stage.Root.Add(row);
        _stage.Step();

        var label = _stage.Add<Label>(row.Copy());
        label.Text = "Considerably longer";
        _stage.Step();

        Assert.Equal(label.ContentWidth, label.Rect.Size.X);
    }
}
