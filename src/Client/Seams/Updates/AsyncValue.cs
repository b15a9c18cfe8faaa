namespace QVX;

/// <summary>A value that is fetched once for all who ask. Any thread may use it.</summary>
public sealed class AsyncValue<T>
{
    private readonly Lock _lock = new();
    private readonly TaskCompletionSource _hasRequest = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Func<Task<T>>? _callTask;
    private Task<T>? _task;

    /// <summary>How to fetch it. That begins when somebody asks for the value; who asked before waits for this call.</summary>
    public void From(Func<Task<T>> request)
    {
        lock (_lock) _callTask = request;
        _hasRequest.TrySetResult();
    }

    /// <param name="update">Fetches it anew, unless that is just being done. Otherwise a failure stays a failure.</param>
    public async Task<T> Get(bool update = false)
    {
        await _hasRequest.Task;
        Task<T> task;
        lock (_lock) task = _task is null || update && _task.IsCompleted ? _task = _callTask!() : _task;
        return await task;
    }
}
