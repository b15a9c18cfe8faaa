namespace Vantra;

/// <summary>Resumes awaited work on the game's thread. Any thread may post; the callbacks run in the routines stage.</summary>
internal sealed class GameThreadContext : SynchronizationContext
{
    private readonly Lock _lock = new();
    private readonly Thread _thread = Thread.CurrentThread;
    private List<(SendOrPostCallback Callback, object? State)> _posted = [], _running = [];

    public override void Post(SendOrPostCallback callback, object? state)
    {
        lock (_lock) _posted.Add((callback, state));
    }

    public override void Send(SendOrPostCallback callback, object? state)
    {
        if (Thread.CurrentThread == _thread)
        {
            callback(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Exception? error = null;
        Post(_ =>
        {
            try { callback(state); }
            catch (Exception e) { error = e; }
            finally { done.Set(); }
        }, null);
        done.Wait();
        if (error != null) throw new InvalidOperationException("A callback on the game's thread failed.", error);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>
    /// Runs the callbacks that were posted before this call. Running until the queue is empty might never end: many
    /// loops yield once and check again.
    /// </summary>
    public void RunPosted()
    {
        lock (_lock) (_posted, _running) = (_running, _posted);
        foreach (var (callback, state) in _running)
        {
            try { callback(state); }
            catch (OperationCanceledException) { } // the owner of a wait was destroyed
            catch (Exception e) { Log.Error(e); }
        }
        _running.Clear();
    }
}
