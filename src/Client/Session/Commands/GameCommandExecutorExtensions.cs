using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX;

/// <summary>Executes commands of the current player.</summary>
public static class GameCommandExecutorExtensions
{
    /// <inheritdoc cref="CommandsExecutor.Execute"/>
    public static Task Execute<TCommand>(this ICommandsExecutor executor, TCommand command) where TCommand : IAggregateCommand<GameAggregate> =>
        executor.Execute(Services.User.CreateEnvelop(command), CancellationToken.None);

    /// <summary>Queues a command that the caller does not await. It is executed after those before it.</summary>
    public static void ExecuteAsync<TCommand>(this ICommandsExecutor executor, TCommand command) where TCommand : IAggregateCommand<GameAggregate> =>
        Services.User.AsyncExecutionQueue.Enqueue(command);
}
