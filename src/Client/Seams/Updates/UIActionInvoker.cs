using System.Collections.Concurrent;
using Vantra;

namespace QVX;

/// <summary>
/// For other threads: runs on the thread of the game that made it what they ask for, in their order, in the next frame. What that
/// asks for itself runs in the same frame. Errors are in the log.
/// </summary>
public sealed class UIActionInvoker
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly ConcurrentQueue<Action> _actions = new();

    /// <summary>The task completes when the action has run, and fails with it.</summary>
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

    /// <summary>For callers that do not wait.</summary>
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
