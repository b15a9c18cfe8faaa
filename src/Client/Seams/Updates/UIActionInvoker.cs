using System.Collections.Concurrent;
using QVX.Cloud.Shared.Logger;

namespace QVX;

/// <summary>
/// Runs on the game's thread what other threads ask for, in their order, among the updates of a frame. What an action asks for
/// meanwhile runs in the same frame.
/// </summary>
public sealed class UIActionInvoker : IUpdater
{
    private readonly ConcurrentQueue<(Action Action, TaskCompletionSource Done)> _actions = new();

    /// <summary>Any thread may call it. The task completes when the action has run, and fails with it.</summary>
    public Task Invoke(Action act)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _actions.Enqueue((act, done));
        return done.Task;
    }

    /// <summary>For callers that do not wait. An error is in the log.</summary>
    public void InvokeAsync(Action act) => _ = Invoke(act).ContinueWith(static done => done.Exception, TaskScheduler.Default);

    public void Update()
    {
        while (_actions.TryDequeue(out var entry))
        {
            try
            {
                entry.Action();
                entry.Done.SetResult();
            }
            catch (Exception e)
            {
                Log.Error(e);
                entry.Done.SetException(e);
            }
        }
    }
}
