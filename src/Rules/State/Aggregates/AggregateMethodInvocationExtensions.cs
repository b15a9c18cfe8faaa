using System.Reflection;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>
/// The two steps of every change. What an aggregate's own operation throws arrives as the cause of a
/// <see cref="TargetInvocationException"/>.
/// </summary>
public static class AggregateMethodInvocationExtensions
{
    /// <summary>
    /// Changes nothing. Null when the aggregate leaves the command to the back end. Unless the executor waits for
    /// something, the task is complete when it is returned.
    /// </summary>
    public static async Task<IAggregateEvent<TAggregate>?> Execute<TAggregate>(this TAggregate aggregate, IAggregateCommand<TAggregate> command)
        where TAggregate : IAggregateMethods<TAggregate>
    {
        if (!TAggregate.Methods.Executors.TryGetValue(command.GetType(), out var execute)) return null;

        Log.Debug($"Executor for command '{command.GetType().Name}' found");
        try
        {
            return await execute(aggregate, command);
        }
        catch (Exception e)
        {
            throw new TargetInvocationException(e);
        }
    }

    /// <summary>Does nothing for an event that the aggregate takes no notice of.</summary>
    public static void Apply<TAggregate>(this TAggregate aggregate, IAggregateEvent<TAggregate> evt)
        where TAggregate : IAggregateMethods<TAggregate>
    {
        if (!TAggregate.Methods.Applicators.TryGetValue(evt.GetType(), out var apply)) return;

        try
        {
            apply(aggregate, evt);
        }
        catch (Exception e)
        {
            throw new TargetInvocationException(e);
        }
    }
}
