using QVX.Tools;
using Vantra;

namespace QVX.Tests.Widgets;

public sealed class IdleWidgetTests
{
    /// <summary>Widgets look at clocks and cars in every frame.</summary>
    [Fact]
    public void AScreenFullOfWidgetsAllocatesNothingWhenIdle()
    {
        using var stage = new WidgetStage("selvane_aurel", "mizara_kado", "ravnik_skarn", "ostrel_vixa", "kettra_boxen");
        Catalogue.Add(typeof(GameApp).Assembly);
        stage.Screens.Finish(MyCarsScreen.Open());

        // Images keep loading for a while, and longer on a busy machine.
        var end = DateTime.UtcNow.AddSeconds(20);
        long allocated;
        do
        {
            Thread.Yield();
            var before = GC.GetAllocatedBytesForCurrentThread();
            stage.Screens.Run(1);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        while (allocated > 0 && DateTime.UtcNow < end);
        Assert.Equal(0, allocated);
    }
}
