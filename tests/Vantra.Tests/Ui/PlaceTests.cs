using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Ui;

public class PlaceTests
{
    [Theory]
    [InlineData(1920, 1080, 1, 1920, 1080)]
    [InlineData(1280, 720, .6667f, 1920, 1080)]
    [InlineData(3440, 1440, 1.3333f, 2580, 1080)] // wider: by height
    [InlineData(1600, 1200, .8333f, 1920, 1440)] // narrower: by width
    public void TheCanvasScalesToTheWindow(int width, int height, float scale, float unitsWide, float unitsHigh)
    {
        using var stage = new Stage(width, height);
        Assert.Equal(scale, stage.Canvas.Scale, .0001f);
        Assert.Equal(new Vector2(unitsWide, unitsHigh), stage.Canvas.Rect.Size);
    }

    public static TheoryData<string, RectTransform, float, float, float, float> Places => new()
    {
        { "at", Place.At(10, 20, 100, 50), 10, 20, 100, 50 },
        { "from the right", Place.At(10, 20, 100, 50, Align.TopRight), 2470, 20, 100, 50 },
        { "below the middle", Place.At(0, 30, 100, 50, Align.Center), 1240, 545, 100, 50 },
        { "fill", Place.Fill(10, 20, 30, 40), 10, 20, 2540, 1020 },
        { "across", Place.Across(20, 50, left: 10, right: 30), 10, 20, 2540, 50 },
        { "design, left", Place.OnScreen(64, 144, 436, 488), 394, 144, 436, 488 },
        { "design, middle", Place.OnScreen(840, 762, 240, 112), 1170, 762, 240, 112 },
        { "design, right", Place.OnScreen(1433, 888, 410, 128), 1763, 888, 410, 128 },
        { "design, held low", Place.OnScreen(508, 822, 176, 176, Align.BottomCenter), 838, 822, 176, 176 },
    };

    [Theory]
    [MemberData(nameof(Places))]
    public void ElementsStayAtTheirSideInAWideWindow(string what, RectTransform place, float left, float top, float width, float height)
    {
        using var stage = new Stage(3440, 1440); // 2580×1080 units
        var image = stage.Add<Image>(new(what) { place, new Image() });
        Assert.Equal((left, top, width, height), Stage.BoxOf(image));
    }

    /// <summary>Elements that begin at the same height move together, even if some of them extend further down.</summary>
    [Theory]
    [InlineData(144, 488, 0)]
    [InlineData(576, 88, 0)]
    [InlineData(640, 376, 0)]
    [InlineData(848, 168, 360)]
    [InlineData(888, 128, 360)]
    public void InAHighWindowADesignIsSplitAtOneHeight(float top, float height, float moved)
    {
        using var stage = new Stage(1600, 1200); // 1920×1440 units
        var image = stage.Add<Image>(new("image") { Place.OnScreen(64, top, 436, height), new Image() });
        Assert.Equal((64f, top + moved, 436f, height), Stage.BoxOf(image));
    }

    [Fact]
    public void ElementsThatReachTheLowestRowsGrowWithTheWindow()
    {
        using var stage = new Stage(1600, 1200);
        var image = stage.Add<Image>(new("image") { Place.Right(144, 872).StretchDown(), new Image() });
        Assert.Equal((1420f, 144f, 436f, 1232f), Stage.BoxOf(image));
    }

    [Fact]
    public void GroupsWithoutAPositionFillTheirParent()
    {
        using var stage = new Stage();
        SceneObject Group(SceneObject content) => new("group") { content };
        var image = stage.Add<Image>(new("panel") { Group(Group(new("image") { new Image() })), Place.At(10, 20, 30, 40) });
        Assert.Equal((10f, 20f, 30f, 40f), Stage.BoxOf(image));
    }

    [Fact]
    public void ChangingTheWorldPositionMovesTheRectangleBetweenItsAnchors()
    {
        using var stage = new Stage();
        var image = stage.Add<Image>(new("parent") { Place.At(100, 100, 400, 400), new SceneObject("child") { Place.At(0, 0, 40, 40), new Image() } });

        image.Transform.Position = new(500, 500, 0);

        Assert.Equal((480f, 560f, 40f, 40f), Stage.BoxOf(image));
        Assert.Equal(new(500, 500, 0), image.Transform.Position);
    }
}
