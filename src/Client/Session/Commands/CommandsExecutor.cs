using System.Reflection;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.UI;

namespace QVX;

/// <summary>The back end has refused a command. Its effects here have been rolled back.</summary>
public sealed class CommandRefusedException(string reason) : Exception(reason);

/// <summary>Executes the player's commands: here at once, then at the back end.</summary>
public sealed class CommandsExecutor(AggregateJournalRegistry journals) : ICommandsExecutor
{
    private readonly AggregateCommandsExecutor _game = new(journals);

    /// <summary>
    /// Executes a command. Its effects here are complete when this returns. The task completes with the back end's answer, and fails
    /// when either side refuses.
    /// </summary>
    public async Task Execute(AggregateCommandEnvelop envelop, CancellationToken cancellationToken = default) =>
        await GetForCommand(envelop.Command).Execute(envelop);

    /// <exception cref="InvalidOperationException">The client does not keep the aggregate that the command changes.</exception>
    public AggregateCommandsExecutor GetForCommand(object? command) =>
        command is IAggregateCommand<GameAggregate> ? _game : throw new InvalidOperationException("Unable to get aggregate type from the command");
}

/// <summary>Executes commands that change the player's game.</summary>
public sealed class AggregateCommandsExecutor(AggregateJournalRegistry journals)
{
    /// <inheritdoc cref="CommandsExecutor.Execute"/>
    public async Task Execute(AggregateCommandEnvelop envelop)
    {
        var command = (IAggregateCommand<GameAggregate>)envelop.Command!;
        var journal = (GameAggregateJournal)journals.GetRegistered<GameAggregate>(envelop.AggregateAddress!);
        var answer = ExecuteLocally(journal, envelop, command);
        if (await answer is { IsSuccess: false, Error: var error })
        {
            Log.Error($"{command.GetType().Name} was refused: {error}");
            await journal.RollBack(envelop.CommandId);
            throw new CommandRefusedException(error?.Split('\n')[0].Trim() ?? "");
        }
    }

    private static Task<CommandExecutionResult> ExecuteLocally(
        GameAggregateJournal journal, AggregateCommandEnvelop envelop, IAggregateCommand<GameAggregate> command)
    {
        var game = journal.Aggregate!;
        game.State?.TimeManager.Update();
        var evt = Check(game, command);
        journal.Save(game.Address!, envelop.CommandId, evt);
        // Serialized before the command changes anything here, itself included, so that both sides start from the same data.
        var answer = journal.RemoteClient.Execute(envelop);
        try
        {
            game.Apply(evt);
        }
        catch (TargetInvocationException e)
        {
            Log.Error(e);
            journal.RollBack(envelop.CommandId).TryExecute();
        }
        Screens.ReportChange();
        return answer;
    }

    private static IAggregateEvent<GameAggregate> Check(GameAggregate game, IAggregateCommand<GameAggregate> command)
    {
        try
        {
            return game.Execute(command).GetAwaiter().GetResult() ?? throw new NotSupportedException($"Only the back end can execute {command.GetType().Name}.");
        }
        catch (TargetInvocationException e) when (e.InnerException is { } refusal)
        {
            throw refusal;
        }
    }
}
