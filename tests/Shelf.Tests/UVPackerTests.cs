using QVX.Packing;
using static QVX.Packing.UVPacker;

namespace QVX.Tests.Packing;

public class UVPackerTests
{
    [Theory]
    [InlineData(FreeRectChoiceHeuristic.RectBestShortSideFit)]
    [InlineData(FreeRectChoiceHeuristic.RectBestLongSideFit)]
    [InlineData(FreeRectChoiceHeuristic.RectBestAreaFit)]
    [InlineData(FreeRectChoiceHeuristic.RectBottomLeftRule)]
    [InlineData(FreeRectChoiceHeuristic.RectContactPointRule)]
    public void RectanglesNeverOverlapAndFillTheBinWell(FreeRectChoiceHeuristic method)
    {
        var random = new System.Random(1);
        var packer = new UVPacker(256, 256);
        while (packer.Insert(random.Next(8, 40), random.Next(8, 40), method).Height > 0) { }

        var used = packer.usedRectangles;
        Assert.All(used, a => Assert.True(a.IsContainedIn(new UVRect(0, 0, 256, 256))));
        Assert.DoesNotContain(used, a => used.Any(b => a != b && a.X < b.Right && b.X < a.Right && a.Y < b.Top && b.Y < a.Top));
        Assert.InRange(packer.Occupancy(), 0.7f, 1);
    }

    [Fact]
    public void ARectangleIsRotatedIfItOnlyFitsThatWay() =>
        Assert.Equal(new UVRect(0, 0, 30, 10), new UVPacker(30, 10).Insert(10, 30, FreeRectChoiceHeuristic.RectBestAreaFit));

    [Fact]
    public void AFullBinGrowsAndCanShrinkAgain()
    {
        var packer = new UVPacker(64, 64);
        packer.Insert(64, 64, FreeRectChoiceHeuristic.RectBestAreaFit);
        Assert.Empty(packer.freeRectangles);

        var node = packer.InsertWGrow(10, 10, FreeRectChoiceHeuristic.RectBottomLeftRule, 2);

        Assert.Equal((64, 0, 10, 10), (node.X, node.Y, node.Width, node.Height));
        Assert.Equal(12, packer.usedRectangles[^1].Width);
        packer.ShrinkToFit(square: true);
        Assert.Equal((76, 76), (packer.binWidth, packer.binHeight));
    }

    [Fact]
    public void RectanglesThatDoNotFitAreLeftOut()
    {
        List<UVRect> rects = [new(0, 0, 20, 20), new(0, 0, 32, 32), new(0, 0, 64, 1)], placed = [];
        new UVPacker(32, 32).Insert(rects, placed, FreeRectChoiceHeuristic.RectBestShortSideFit);

        Assert.Equal([new UVRect(0, 0, 32, 32)], placed);
        Assert.Equal([20, 64], rects.Select(rect => rect.Width));
    }

    [Theory]
    [InlineData(false, "1122 1122 3344 3344")]
    [InlineData(true, "4343 2121 4343 2121")]
    public void TilesArePaddedWithTheirOwnColours(bool repeats, string expected)
    {
        var picture = new Picture("0000 0120 0340 0000");
        EdgeBleeding.BleedEdges(picture, 2, [new UVRect(.25f, .25f, .5f, .5f)], repeats);
        Assert.Equal(expected, picture.ToString());
        Assert.True(picture.IsApplied);
    }

    /// <summary>A picture of four by four pixels, starting with the bottom row.</summary>
    private sealed class Picture(string rows) : IPixelBlocks<char>
    {
        private readonly char[][] _rows = [.. rows.Split(' ').Select(row => row.ToCharArray())];

        public int Width => 4;
        public int Height => 4;
        public bool IsApplied { get; private set; }

        public char[] GetPixels(int x, int y, int blockWidth, int blockHeight) => [.. _rows[y..(y + blockHeight)].SelectMany(row => row[x..(x + blockWidth)])];

        public void SetPixels(int x, int y, int blockWidth, int blockHeight, char[] colors)
        {
            for (var i = 0; i < colors.Length; i++) _rows[y + i / blockWidth][x + i % blockWidth] = colors[i];
        }

        public void Apply() => IsApplied = true;
        public override string ToString() => string.Join(' ', _rows.Select(row => new string(row)));
    }
}
