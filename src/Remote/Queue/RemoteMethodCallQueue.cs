using System.Collections.Concurrent;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Makes calls one at a time, in the order in which they came.</summary>
/// <param name="start">Runs the queued calls; on the thread pool by default.</param>
public sealed class RemoteMethodCallQueue(Action<Func<Task>>? start = null)
{
    private readonly Action<Func<Task>> _start = start ?? (static drain => Task.Run(drain));
    private readonly ConcurrentQueue<QueuedMethodCall> _calls = [];
    private bool _isRunning;

    public Task<T> Enqueue<T>(Func<Task<T>> call)
    {
        var queued = new QueuedMethodCall<T>(call);
        _calls.Enqueue(queued);
        TriggerFflush();
        return queued.Result;
    }

    private void TriggerFflush()
    {
        if (!Interlocked.Exchange(ref _isRunning, true)) _start(Drain);
    }

    private async Task Drain()
    {
        while (_calls.TryDequeue(out var call)) await call.Invoke();
        Interlocked.Exchange(ref _isRunning, false);
        if (!_calls.IsEmpty) TriggerFflush(); // a call that was queued in between has started nothing
    }
}

/// <summary>A call that waits for its turn.</summary>
internal abstract class QueuedMethodCall
{
    /// <summary>Makes the call. Never throws: its result or error goes to the caller who awaits it.</summary>
    public abstract Task Invoke();
}

internal sealed class QueuedMethodCall<T>(Func<Task<T>> call) : QueuedMethodCall
{
    // Callers' continuations must not run on the queue.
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
