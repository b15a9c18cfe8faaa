namespace Vantra;

public static class TaskErrors
{
    /// <summary>Starts work that nobody waits for. Its error goes to the log; a cancellation is none.</summary>
    public static async void Forget(this Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>Has the errors of tasks that code dropped without a word logged, too, once the collector finds them.</summary>
    internal static void LogUnobserved() => TaskScheduler.UnobservedTaskException += static (_, dropped) =>
    {
        dropped.SetObserved();
        foreach (var error in dropped.Exception.Flatten().InnerExceptions)
            if (error is not OperationCanceledException) Log.Error(error);
    };
}
