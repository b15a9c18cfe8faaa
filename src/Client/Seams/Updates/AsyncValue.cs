namespace QVX;

/// <summary>A value that is fetched once and shared by all callers. Thread-safe.</summary>
public sealed class AsyncValue<T>
{
    private readonly Lock _lock = new();
    private readonly TaskCompletionSource _hasRequest = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Func<Task<T>>? _callTask;
    private Task<T>? _task;

    /// <summary>Sets how to fetch the value. It is fetched on the first <see cref="Get"/>; calls made before wait for this method.</summary>
    public void From(Func<Task<T>> request)
    {
        lock (_lock) _callTask = request;
        _hasRequest.TrySetResult();
    }

    /// <param name="update">Whether to fetch again, unless a fetch is running. Without it, a failed fetch stays failed.</param>
    public async Task<T> Get(bool update = false)
    {
        await _hasRequest.Task;
        Task<T> task;
        lock (_lock) task = _task is null || update && _task.IsCompleted ? _task = _callTask!() : _task;
        return await task;
    }
}
