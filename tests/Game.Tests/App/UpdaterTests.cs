using Vantra;

namespace QVX.Tests;

public sealed class UpdaterTests : IDisposable
{
    private readonly GameStage _game = new();

    public void Dispose() => _game.Dispose();

    private sealed class Service(Action update) : IUpdater, IFixedUpdater
    {
        public int Steps { get; private set; }
        public void Update() => update();
        public void FixedUpdate() => Steps++;
    }

    [Fact]
    public void AnUpdaterThatFailsOrIsRemovedDoesNotStopTheOthers()
    {
        var calls = new List<string>();
        Service leaving = null!;
        leaving = new(() => { calls.Add("leaving"); Services.Updater.Remove((IUpdater)leaving); });
        var last = new Service(() => calls.Add("last"));
        foreach (var service in (Service[])[new(() => throw new InvalidOperationException("broken")), leaving, last])
            Assert.True(Services.Updater.Add((IUpdater)service));
        Assert.False(Services.Updater.Add((IUpdater)last));
        Services.Updater.Add((IFixedUpdater)last);

        _game.Step();
        Scenes.Load("Test/Empty");
        _game.Step();

        Assert.Equal(["leaving", "last", "last"], calls);
        Assert.Equal(2, _game.Errors.Count);
        Assert.Equal(1, last.Steps); // two frames of 1/60 s
    }

    [Fact]
    public void ActionsFromOtherThreadsRunInTheNextFrame()
    {
        var invoker = new UIActionInvoker();
        var order = new List<int>();
        Task failing = null!, later = null!;
        Task.Run(() =>
        {
            failing = invoker.Invoke(() => throw new InvalidOperationException("broken"));
            later = invoker.Invoke(() => { order.Add(GameLoop.IsGameThread ? 1 : -1); invoker.InvokeAsync(() => order.Add(2)); });
        }, TestContext.Current.CancellationToken).GetAwaiter().GetResult();
        Assert.Empty(order);

        _game.Step();

        Assert.Equal([1, 2], order);
        Assert.True(failing.IsFaulted && later.IsCompletedSuccessfully);
        Assert.Single(_game.Errors); // nothing has awaited it
    }

}

public sealed class SharedWorkTests
{
    [Fact]
    public async Task AValueIsFetchedOnceForAllCallersUntilANewOneIsRequested()
    {
        var value = new AsyncValue<int>();
        var (calls, answer) = (0, new TaskCompletionSource<int>());
        var early = value.Get();
        value.From(() => { calls++; return answer.Task; });
        var running = value.Get(update: true);
        answer.SetException(new TimeoutException());

        await Assert.ThrowsAsync<TimeoutException>(() => early);
        await Assert.ThrowsAsync<TimeoutException>(() => running);
        await Assert.ThrowsAsync<TimeoutException>(() => value.Get());
        Assert.Equal(1, calls);
        answer = new();
        answer.SetResult(7);
        Assert.Equal(7, await value.Get(update: true));
    }

    [Fact]
    public async Task SequentialTasksNeverOverlap()
    {
        var (scheduler, running, order) = (new SequentialTaskScheduler(), 0, new List<int>());
        var tasks = Enumerable.Range(0, 100).Select(i => Task.Factory.StartNew(() =>
        {
            Assert.Equal(1, Interlocked.Increment(ref running));
            order.Add(i);
            Interlocked.Decrement(ref running);
            if (i == 50) throw new InvalidOperationException();
        }, CancellationToken.None, TaskCreationOptions.None, scheduler)).ToArray();
        await Assert.ThrowsAsync<InvalidOperationException>(() => Task.WhenAll(tasks));
        Assert.Equal(Enumerable.Range(0, 100), order);
    }
}
