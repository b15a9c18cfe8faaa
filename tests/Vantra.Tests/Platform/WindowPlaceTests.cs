namespace Vantra.Tests.Platform;

public sealed class WindowPlaceTests
{
    /// <summary>The main display has a panel along its top edge. The other display is to its right, slightly lower.</summary>
    private static readonly Area Main = new(0, 30, 1920, 1050), Right = new(1920, 200, 1280, 720);

    [Theory]
    [InlineData("where it was", "300 200 1000 600 20 0", "300 200 1000 600 20 0")]
    [InlineData("on the other screen", "2000 300 1000 600 20 1", "2000 300 1000 600 20 1")]
    [InlineData("over both", "1500 300 1000 600 20 0", "1500 300 1000 600 20 0")]
    [InlineData("title under the panel", "300 30 1000 600 20 0", "300 50 1000 600 20 0")]
    [InlineData("over the right and lower edges", "2900 700 1000 600 20 0", "2200 320 1000 600 20 0")]
    [InlineData("larger than its screen", "1930 240 2560 1440 20 0", "1920 220 1280 700 20 0")]
    [InlineData("its screen is gone", "-1500 100 1000 600 20 1", "460 265 1000 600 20 1")]
    [InlineData("and was larger", "9000 9000 3840 2160 20 0", "0 50 1920 1030 20 0")]
    public void AWindowIsRestoredUnlessItNoLongerFitsOnADisplay(string _, string left, string shown) =>
        Assert.Equal(WindowPlace.Read(shown), WindowPlace.Read(left)!.Value.FitInto([Main, Right]));

    [Fact]
    public void MirroredDisplaysCountAsOne() =>
        Assert.Equal(new Area(920, 200, 1000, 600), new WindowPlace(new(1420, 200, 1000, 600), 20).FitInto([Main, Main]).Inside);

    [Theory]
    [InlineData("")]
    [InlineData("300 200 1000 600")]
    [InlineData("300 200 1000 a 20 0")]
    [InlineData("300 200 0 -600 20 0")]
    [InlineData("300 200 99999999999 600 20 0")]
    [InlineData("300 200 1000 600 5000 0")]
    public void InvalidPositionsAreIgnored(string stored) => Assert.Null(WindowPlace.Read(stored));

    [Fact]
    public void APositionIsReadAsItWasWritten()
    {
        var place = new WindowPlace(new(-1280, 45, 1000, 600), 20, IsLargest: true);
        Assert.Equal(place, WindowPlace.Read(place.ToString()));
    }
}
