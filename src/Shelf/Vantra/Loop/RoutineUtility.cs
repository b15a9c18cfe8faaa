using QVX.Cloud.Shared.Extensions;

namespace Vantra;

/// <summary>Runs routines for whoever is no component. It stays when scenes change.</summary>
public sealed class RoutineUtility : Component
{
    private static RoutineUtility Instance
    {
        get
        {
            var own = GameLoop.Current.Part<Living>();
            if (own.Host is not null) return own.Host;
            own.Host = new();
            Scenes.Kept.Add(new SceneObject("Routines") { own.Host });
            return own.Host;
        }
    }

    /// <summary>The game ends: nothing begins any more.</summary>
    public static bool WasDestroyed => Instance.IsDestroyed;

    private sealed class Living
    {
        public RoutineUtility? Host { get; set; }
    }

    /// <returns>Null when the game ends.</returns>
    public static Routine? Start(IEnumerator<Wait> routine, Action? onComplete = null) =>
        WasDestroyed ? null : Instance.StartRoutine(StartRoutineWithCallback(routine, onComplete));

    /// <summary>Also ends what the routine waits for; nobody is called back.</summary>
    public static void Stop(Routine? handle) => handle?.Stop();

    /// <summary>Calls it in a later frame, also after no delay at all.</summary>
    /// <param name="isRealTime">Else the delay stands still with the game.</param>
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

/// <summary>Routines of an owner, or of nobody; and tasks among them.</summary>
public static class RoutineExtension
{
    /// <summary>It ends with its owner.</summary>
    public static Routine? Start(this IEnumerator<Wait> routine, Component? owner) =>
        owner.Exists() ? owner.StartRoutine(routine) : RoutineUtility.Start(routine);

    /// <returns>False when there is none.</returns>
    public static bool Stop(this Routine? handle, Component? owner)
    {
        RoutineUtility.Stop(handle);
        return handle is not null;
    }

    /// <summary>Waits for a task and fails with it; a cancelled one simply ends.</summary>
    public static IEnumerator<Wait> Routine(this Task task)
    {
        while (!task.IsCompleted) yield return Frame.Next();
        if (task.IsFaulted) task.GetAwaiter().GetResult();
    }

    /// <summary>Goes on with <paramref name="onComplete"/> on a thread of the pool.</summary>
    public static Task Execute(this Task task, Action? onComplete) => Task.Run(async () =>
    {
        await task;
        onComplete.SafetyInvoke();
    });

    /// <inheritdoc cref="Execute(Task,Action?)"/>
    public static Task Execute<T>(this Task<T> task, Action<T> onComplete) => Task.Run(async () => onComplete(await task));
}
