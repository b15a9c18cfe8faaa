using System.Reflection;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Aggregates;

/// <summary>
/// The two steps of every change: executing a command and applying its event. An exception of the
/// aggregate's own method is wrapped in a <see cref="TargetInvocationException"/>.
/// </summary>
public static class AggregateMethodInvocationExtensions
{
    /// <summary>
    /// Converts a command into an event without changing the state. Returns null if the aggregate leaves the command to the
    /// back end. The returned task is already complete, unless the executor has to wait for something.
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

    /// <summary>Applies an event to the state. Does nothing if the aggregate ignores events of this type.</summary>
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
