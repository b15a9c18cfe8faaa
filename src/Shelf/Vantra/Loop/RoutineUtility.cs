using QVX.Cloud.Shared.Extensions;

namespace Vantra;

/// <summary>Runs routines for code that is not a component. Survives scene changes.</summary>
public sealed class RoutineUtility : Component
{
    private static RoutineUtility Instance
    {
        get
        {
            var own = GameLoop.Current.Part<Shared>();
            if (own.Host is not null) return own.Host;
            own.Host = new();
            Scenes.Persistent.Add(new SceneObject("Routines") { own.Host });
            return own.Host;
        }
    }

    /// <summary>Whether the game is ending; no routine can be started then.</summary>
    public static bool WasDestroyed => Instance.IsDestroyed;

    private sealed class Shared
    {
        public RoutineUtility? Host { get; set; }
    }

    /// <returns>Null when the game is ending.</returns>
    public static Routine? Start(IEnumerator<Wait> routine, Action? onComplete = null) =>
        WasDestroyed ? null : Instance.StartRoutine(StartRoutineWithCallback(routine, onComplete));

    /// <summary>Stops a routine and everything it waits for, without calling its callback.</summary>
    public static void Stop(Routine? handle) => handle?.Stop();

    /// <summary>Calls an action after a delay, but never in the current frame.</summary>
    /// <param name="isRealTime">Whether the delay continues while game time is paused.</param>
    public static Routine? InvokeAfterDelay(Action? action, float delay, bool isRealTime) =>
        WasDestroyed ? null : Instance.StartRoutine(InvokeAfterDelayRoutine(action, delay, isRealTime));

    private static IEnumerator<Wait> StartRoutineWithCallback(IEnumerator<Wait> routine, Action? onComplete)
    {
        yield return Instance.StartRoutine(routine);
        onComplete.SafetyInvoke();
    }

    private static IEnumerator<Wait> InvokeAfterDelayRoutine(Action? action, float delay, bool isRealTime)
    {
        yield return isRealTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action.SafetyInvoke();
    }
}

/// <summary>Runs routines with or without an owner, and converts between routines and tasks.</summary>
public static class RoutineExtension
{
    /// <summary>Starts a routine that ends together with its owner.</summary>
    public static Routine? Start(this IEnumerator<Wait> routine, Component? owner) =>
        owner.Exists() ? owner.StartRoutine(routine) : RoutineUtility.Start(routine);

    /// <returns>False when the handle is null.</returns>
    public static bool Stop(this Routine? handle, Component? owner)
    {
        RoutineUtility.Stop(handle);
        return handle is not null;
    }

    /// <summary>Waits for a task and throws if it failed. A cancelled task counts as completed.</summary>
    public static IEnumerator<Wait> Routine(this Task task)
    {
        while (!task.IsCompleted) yield return Frame.Next();
        if (task.IsFaulted) task.GetAwaiter().GetResult();
    }

    /// <summary>Calls <paramref name="onComplete"/> on the thread pool after the task has completed.</summary>
    public static Task Execute(this Task task, Action? onComplete) => Task.Run(async () =>
    {
        await task;
        onComplete.SafetyInvoke();
    });

    /// <inheritdoc cref="Execute(Task,Action?)"/>
    public static Task Execute<T>(this Task<T> task, Action<T> onComplete) => Task.Run(async () => onComplete(await task));
}
