using System.Collections.Concurrent;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Makes calls one at a time, in the order in which they came.</summary>
/// <param name="start">Runs the calls that wait; on the thread pool if nothing else is said.</param>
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
        if (!_calls.IsEmpty) TriggerFflush(); // a call that came in between has started nothing
    }
}
