/*
 * Queues delegates on the given scheduler; passing it explicitly keeps StartNew from falling back
 * to TaskScheduler.Current.
 */
namespace Shared.Threading;

public static class TaskSchedulerExtension
{
    public static Task Start(this TaskScheduler scheduler, Action action) =>
        Task.Factory.StartNew(action, default, TaskCreationOptions.None, scheduler);

    public static Task<T> Start<T>(this TaskScheduler scheduler, Func<T> function) =>
        Task.Factory.StartNew(function, default, TaskCreationOptions.None, scheduler);
}
