using QVX.Cloud.Shared;
using Shared.Platform.Threading;

namespace QVX.Tests;

public class TaskTests
{
    private static readonly Exception Error = new("failed");
    private static readonly Task Failed = Task.FromException(Error);
    private static readonly Task Cancelled = Task.FromCanceled(new CancellationToken(true));

    [Fact]
    public async Task ContinuationsPassFailuresOn()
    {
        var called = false;

        Assert.True(Task.CompletedTask.ContinueCatch(_ => called = true).IsCanceled);
        Assert.False(called);
        Assert.Same(Error, Task.CompletedTask.ThrowException(Error).Exception!.InnerException);
        Assert.Same(Error, Failed.ThrowException(new Exception("other")).Exception!.InnerException);
        Assert.True(Cancelled.SetResult().IsCompletedSuccessfully);
        Assert.True(Failed.SetResult(() => called = true).IsFaulted);
        Assert.False(called);
        Assert.Equal(5, await Cancelled.SetResult(5));
    }

    [Fact]
    public async Task AScheduledJobRunsUntilItFails()
    {
        var runs = 0;
        Func<Task> job = () => ++runs < 3 ? Task.CompletedTask : Failed;

        Assert.Same(Error, (await job.Schedule(TimeSpan.Zero, CancellationToken.None).TryExecute()).Exception);
        Assert.True(job.Schedule(TimeSpan.Zero, new CancellationToken(true)).IsCanceled);
        Assert.Equal(3, runs);
    }

    [Fact]
    public void AnUnstartedTaskRunsOnThisThread() =>
        Assert.Equal(Environment.CurrentManagedThreadId, new Task<int>(() => Environment.CurrentManagedThreadId).GetResultSynchronously());
}
