using QVX.Tools;
using Vantra;

namespace QVX.Tests.Widgets;

public sealed class RestTests
{
    /// <summary>Widgets look at clocks and cars in every frame.</summary>
    [Fact]
    public void AScreenFullOfWidgetsAllocatesNothingAtRest()
    {
        using var stage = new WidgetStage("selvane_aurel", "mizara_kado", "ravnik_skarn", "ostrel_vixa", "kettra_boxen");
        Catalogue.Add(typeof(GameApp).Assembly);
        stage.Screens.Finish(MyCarsScreen.Open());
        stage.Screens.Run(8);

        var before = GC.GetAllocatedBytesForCurrentThread();
        stage.Screens.Run(2);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
