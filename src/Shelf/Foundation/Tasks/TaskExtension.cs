namespace Shared.Platform.Threading;

/// <summary>
/// Continuations that run synchronously on the thread that completes the preceding task, so they must be safe to run there.
/// </summary>
public static class TaskExtension
{
    /// <summary>Continues only after a failure; otherwise the returned task is cancelled.</summary>
    public static Task ContinueCatch(this Task task, Action<Task> action) =>
        task.ContinueWith(action, default, Sync | TaskContinuationOptions.OnlyOnFaulted, TaskScheduler.Default);

    public static Task ContinueSync(this Task task, Action<Task> action) =>
        task.ContinueWith(action, default, Sync, TaskScheduler.Default);

    public static Task ContinueSync<T>(this Task<T> task, Action<Task<T>> action) =>
        task.ContinueWith(action, default, Sync, TaskScheduler.Default);

    public static Task<TResult> ContinueSync<TResult>(this Task task, Func<Task, TResult> function) =>
        task.ContinueWith(function, default, Sync, TaskScheduler.Default);

    public static Task<TResult> ContinueSync<T, TResult>(this Task<T> task, Func<Task<T>, TResult> function) =>
        task.ContinueWith(function, default, Sync, TaskScheduler.Default);

    /// <summary>Returns a task that always fails: with the target's exception if it has one, otherwise with the given one.</summary>
    public static Task ThrowException(this Task target, Exception exception) =>
        target.ContinueSync(ended => ended.IsFaulted ? ended : Task.FromException(exception)).Unwrap();

    /// <summary>Returns a task that fails if the target failed, and otherwise succeeds, even after a cancellation.</summary>
    public static Task SetResult(this Task target) =>
        target.ContinueSync(ended => ended.IsFaulted ? ended : Task.CompletedTask).Unwrap();

    /// <inheritdoc cref="SetResult(Task)"/>
    public static Task<T> SetResult<T>(this Task target, T value) => target.SetResult(() => value);

    /// <inheritdoc cref="SetResult(Task)"/>
    public static Task<T> SetResult<T>(this Task target, Func<T> valueFactory) => target.ContinueSync(ended =>
        ended.IsFaulted ? Task.FromException<T>(ended.Exception!) : Task.FromResult(valueFactory())).Unwrap();

    /// <summary>
    /// Runs a job repeatedly, with an interval before each run. The returned task ends when the token is cancelled or when the
    /// job fails.
    /// </summary>
    public static async Task Schedule(this Func<Task> job, TimeSpan interval, CancellationToken token)
    {
        while (true)
        {
            await Task.Delay(interval, token);
            if (token.IsCancellationRequested) return;
            await job();
        }
    }

    /// <summary>Runs a task that has not been started on the current thread.</summary>
    public static void WaitSynchronously(this Task task)
    {
        task.RunSynchronously();
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="WaitSynchronously"/>
    public static T GetResultSynchronously<T>(this Task<T> task)
    {
        task.RunSynchronously();
        return task.GetAwaiter().GetResult();
    }

    private const TaskContinuationOptions Sync = TaskContinuationOptions.ExecuteSynchronously;
}
