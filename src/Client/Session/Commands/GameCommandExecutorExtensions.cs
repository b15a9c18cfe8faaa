using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX;

/// <summary>Commands of the one who plays.</summary>
public static class GameCommandExecutorExtensions
{
    /// <inheritdoc cref="CommandsExecutor.Execute"/>
    public static Task Execute<TCommand>(this ICommandsExecutor executor, TCommand command) where TCommand : IAggregateCommand<GameAggregate> =>
        executor.Execute(Services.User.CreateEnvelop(command), CancellationToken.None);

    /// <summary>For callers that do not wait: the command is executed when those before it are done.</summary>
    public static void ExecuteAsync<TCommand>(this ICommandsExecutor executor, TCommand command) where TCommand : IAggregateCommand<GameAggregate> =>
        Services.User.AsyncExecutionQueue.Enqueue(command);
}
