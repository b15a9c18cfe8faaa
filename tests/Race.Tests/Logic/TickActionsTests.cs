using QVX.Race;

namespace QVX.Tests.Logic;

public class TickActionsTests
{
    [Fact]
    public void DueActionsRunOnceStartingWithTheNewest()
    {
        var order = new List<string>();
        var actions = new TickActions();
        actions.AddOnceTickAction(3, tick => order.Add($"first at {tick}"));
        actions.AddOnceTickAction(2, tick =>
        {
            order.Add($"second at {tick}");
            actions.AddOnceTickAction(0, later => order.Add($"added at {later}"));
        });

        for (int tick = 1; tick < 8; tick += 3) actions.ProcessOnceActions(tick);

        Assert.Equal(["second at 4", "first at 4", "added at 7"], order);
    }

    [Fact]
    public void AnActionThatFailsIsNotRepeated()
    {
        var actions = new TickActions();
        actions.AddOnceTickAction(1, _ => throw new InvalidOperationException());

        Assert.Throws<InvalidOperationException>(() => actions.ProcessOnceActions(1));
        actions.ProcessOnceActions(2);
    }

    [Fact]
    public void ACarActionOnlyRunsAtItsExactTick()
    {
        var ticks = new List<long>();
        var actions = new TickActions();
        actions.AddCarTickAction(2, (_, tick) => ticks.Add(tick));

        foreach (long tick in new long[] { 1, 3, 2, 2 }) actions.ProcessCarActions(null!, tick);

        Assert.Equal([2, 2], ticks);
    }
}
