using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using Vantra;

namespace QVX;

/// <summary>Executes commands that no caller awaits, each once the back end has answered the one before it.</summary>
/// <param name="execute">Executes a command. It finds what the command needs when its turn has come, not when it is queued.</param>
public sealed class GameCommandExecutionQueue(Func<IAggregateCommand<GameAggregate>, Task> execute)
{
    private readonly Queue<IAggregateCommand<GameAggregate>> _queue = [];
    private bool _isRunning;

    /// <summary>Completes when the queue is empty.</summary>
    public Task Emptied { get; private set; } = Task.CompletedTask;

    public void Enqueue<TCommand>(TCommand command) where TCommand : IAggregateCommand<GameAggregate>
    {
        _queue.Enqueue(command);
        TriggerFflush();
    }

    /// <summary>Executes all queued commands at once, because the game ends or another player signs in.</summary>
    public void Flush()
    {
        while (_queue.TryDequeue(out var command)) Run(command).Forget();
    }

    private void TriggerFflush()
    {
        if (!_isRunning) Emptied = Drain();
    }

    private async Task Drain()
    {
        _isRunning = true; // a command may enqueue others
        while (_queue.TryDequeue(out var command)) await Run(command);
        _isRunning = false;
    }

    private async Task Run(IAggregateCommand<GameAggregate> command)
    {
        try
        {
            await execute(command);
        }
        catch (Exception e)
        {
            Log.Error(e); // the next commands are still executed
        }
    }
}
