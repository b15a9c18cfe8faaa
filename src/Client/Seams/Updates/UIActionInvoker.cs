using Vantra;

namespace QVX;

/// <summary>For other threads: runs on the thread of the game that made it what they ask for, in their order, in the next frame.</summary>
public sealed class UIActionInvoker
{
    private readonly GameLoop _loop = GameLoop.Current;

    /// <summary>The task completes when the action has run, and fails with it.</summary>
    public Task Invoke(Action act)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _loop.Post(() =>
        {
            try
            {
                act();
                done.SetResult();
            }
            catch (Exception e)
            {
                done.SetException(e);
            }
        });
        return done.Task;
    }

    /// <summary>For callers that do not wait. An error is in the log.</summary>
    public void InvokeAsync(Action act) => _loop.Post(act);
}
