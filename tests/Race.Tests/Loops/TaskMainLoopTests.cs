using QVX.Race;

namespace QVX.Tests.Loops;

public class TaskMainLoopTests
{
    private readonly ManualTime _time = new();
    private readonly Recorder _updater = new();
    private readonly TaskMainLoop _loop;

    public TaskMainLoopTests()
    {
        _loop = new TaskMainLoop(_time);
        _loop.Prepare(null, _updater);
        Assert.True(_loop.RunOnce());
    }

    [Fact]
    public void ATickIsDueOnceItsTimeHasPassed()
    {
        Pass(20);
        Assert.Empty(_updater.Ticks);
        Pass(1);
        Assert.Equal([1], _updater.Ticks);
        Pass(0.5);
        Assert.Equal(2, _updater.Updates); // less than a millisecond causes no update
    }

    [Fact]
    public void AfterAStallTheLoopCatchesUpTwentyTicksPerPass()
    {
        Pass(1000);
        Assert.Equal(20, _updater.Ticks.Count);
        Pass(0);
        Pass(0);
        Assert.Equal(Enumerable.Range(1, 49).Select(i => (long)i), _updater.Ticks);
    }

    [Theory]
    [InlineData(0.5f, 24)]
    [InlineData(2, 99)]
    [InlineData(0, 0)]
    [InlineData(-1, 0)]
    [InlineData(30, 0)] // less than a millisecond per tick
    public void TheTimeScaleStretchesTicks(float scale, int ticksInASecond)
    {
        _loop.TimeScale = scale;
        for (int i = 0; i < 100; i++) Pass(10);
        Assert.Equal(ticksInASecond, _updater.Ticks.Count);
        Assert.Equal(100, _updater.Updates);
    }

    [Fact]
    public void AChangedStartTimeShiftsTheTickCountWithoutRunningTheSkippedTicks()
    {
        Pass(101);
        Assert.Equal(5, _loop.FixedTick);
        _loop.SetStartTime(_loop.StartTime.AddMilliseconds(-500));
        Pass(0);
        Assert.Equal(30, _loop.FixedTick);
        Pass(20);
        Assert.Equal(31, _updater.Ticks[^1]);
        Assert.Equal(6, _updater.Ticks.Count);
    }

    [Fact]
    public void AStartTimeSetBeforeTheFirstPassIsKept()
    {
        var loop = new TaskMainLoop(_time);
        loop.Prepare(null, _updater);
        var start = loop.StartTime.AddSeconds(-1);
        loop.SetStartTime(start);
        Assert.True(loop.RunOnce());
        Assert.Equal((start, 50), (loop.StartTime, loop.FixedTick));
    }

    [Fact]
    public async Task AnUpdaterThatFailsDoesNotStopTheLoop()
    {
        _updater.Fails = true;
        Pass(61);
        Assert.Equal([1, 2, 3], _updater.Ticks);
        await _loop.Stop();
        Assert.False(_loop.RunOnce());
    }

    private void Pass(double milliseconds)
    {
        _time.Advance(milliseconds);
        Assert.True(_loop.RunOnce());
    }

    private sealed class Recorder : IUpdateMainLoop
    {
        public List<long> Ticks { get; } = [];
        public int Updates { get; private set; }
        public bool Fails { get; set; }

        public void Update(float deltaTime, long elapsedMilliseconds)
        {
            Updates++;
            if (Fails) throw new InvalidOperationException();
        }

        public void FixedUpdate(long tick)
        {
            Ticks.Add(tick);
            if (Fails) throw new InvalidOperationException();
        }
    }
}
