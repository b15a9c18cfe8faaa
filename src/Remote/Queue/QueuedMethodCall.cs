namespace QVX.Cloud.Shared.Remote;

/// <summary>A call that waits for its turn.</summary>
internal abstract class QueuedMethodCall
{
    /// <summary>Never fails: how the call ended is for whoever waits for it.</summary>
    public abstract Task Invoke();
}

internal sealed class QueuedMethodCall<T>(Func<Task<T>> call) : QueuedMethodCall
{
    // The queue does not run what its callers do with the result.
    private readonly TaskCompletionSource<T> _result = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task<T> Result => _result.Task;

    public override async Task Invoke()
    {
        try
        {
            _result.SetResult(await call());
        }
        catch (Exception e)
        {
            _result.SetException(e);
        }
    }
}
