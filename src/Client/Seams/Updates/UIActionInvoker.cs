using System.Collections.Concurrent;
using Vantra;

namespace QVX;

/// <summary>
/// Lets other threads run actions on the thread of the game that created it, in order, in the next frame. Actions queued by an
/// action run in the same frame. Exceptions are logged.
/// </summary>
public sealed class UIActionInvoker
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly ConcurrentQueue<Action> _actions = new();

    /// <summary>Returns a task that completes when the action has run, or fails with its exception.</summary>
    public Task Invoke(Action act)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        InvokeAsync(() =>
        {
            try
            {
                act();
                done.SetResult();
            }
            catch (Exception e)
            {
                done.SetException(e);
                throw;
            }
        });
        return done.Task;
    }

    /// <summary>Queues an action without a way to wait for it.</summary>
    public void InvokeAsync(Action act)
    {
        _actions.Enqueue(act);
        _loop.Post(Update);
    }

    private void Update()
    {
        while (_actions.TryDequeue(out var act))
        {
            try { act(); }
            catch (Exception e) { Log.Error(e); }
        }
    }
}
