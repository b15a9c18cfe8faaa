namespace Vantra;

public static class TaskErrors
{
    /// <summary>Lets a task run without awaiting it. Its exception is logged, a cancellation ignored.</summary>
    public static async void Forget(this Task task)
    {
        try { await task; }
        catch (OperationCanceledException) { }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>Also logs the exceptions of tasks that were never awaited, once the garbage collector finds them.</summary>
    internal static void LogUnobserved() => TaskScheduler.UnobservedTaskException += static (_, dropped) =>
    {
        dropped.SetObserved();
        foreach (var error in dropped.Exception.Flatten().InnerExceptions)
            if (error is not OperationCanceledException) Log.Error(error);
    };
}
